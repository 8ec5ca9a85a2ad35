#!/usr/bin/env bash
# Who lives in a new world of the local server.
set -euo pipefail
mkdir -p "$1/server"
install -C -m 644 "$(dirname "$0")/../world.json" "$1/server/"
