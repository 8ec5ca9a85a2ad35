#!/usr/bin/env bash
# data/make.sh PACKAGE: makes the folder that the game reads from the sources in this folder.
# Each step looks itself whether its sources changed, so a second run costs next to nothing.
set -euo pipefail
shopt -s nullglob
cd "$(dirname "$0")"
mkdir -p "$1"
for step in steps/*.sh; do "$step" "$1"; done
