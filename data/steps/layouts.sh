#!/usr/bin/env bash
# Layouts of the screens and their common styles: read as they are written, all from one folder.
set -euo pipefail
find "$(dirname "$0")/../layouts" -name '*.json' -exec cp -u -t "$1" {} +
