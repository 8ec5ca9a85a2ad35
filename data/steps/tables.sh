#!/usr/bin/env bash
# Game tables and texts.
set -euo pipefail
exec node "$(dirname "$0")/../tables/make.mjs" "$1"
