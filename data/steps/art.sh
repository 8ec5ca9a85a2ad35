#!/usr/bin/env bash
# Pictures, frames, animations and particles.
set -euo pipefail
exec node "$(dirname "$0")/../art/make.mjs" "$1"
