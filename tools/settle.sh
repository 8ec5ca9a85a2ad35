#!/usr/bin/env bash
# settle.sh BUILD: a build folder that was moved or copied with its project is configured anew, and keeps its settings.
set -euo pipefail
settings=$1/CMakeCache.txt
[ -e "$settings" ] || exit 0
project=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$settings")
[ ! "$project" -ef . ] || exit 0
rm -f "$1/build.ninja" "$1/.ninja_log" # by its log ninja would clean up in the old place
sed -i '/^CMAKE_\(HOME_DIRECTORY\|CACHEFILE_DIR\):/d' "$settings"
