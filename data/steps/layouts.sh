#!/usr/bin/env bash
# Layouts of the screens and their common styles: read as they are written.
set -euo pipefail
cp -u "$(dirname "$0")"/../layouts/*.json "$1"/
