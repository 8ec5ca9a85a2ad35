#!/usr/bin/env bash
# Map files, tile library, region pictures and the tables that come out of the map.
set -euo pipefail
exec node "$(dirname "$0")/../map/make.mjs" "$1"
