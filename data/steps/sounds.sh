#!/usr/bin/env bash
# Sounds and music.
set -euo pipefail
exec node "$(dirname "$0")/../sound/make.mjs" "$1"
