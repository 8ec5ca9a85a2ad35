#!/usr/bin/env bash
# `make KEY=...` takes a build folder as it is. A wrong key is refused, and the folder keeps the one that it has.
set -euo pipefail
cd "$(dirname "$0")/../.."
unset MAKEFLAGS KEY # of whoever runs the tests
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
configure() { make -o install configure BUILD="$folder" "$@" >"$folder/said" 2>&1; }
fail() { cat "$folder/said"; echo "$1"; exit 1; }

cmake -S . -B "$folder" -G "Unix Makefiles" >/dev/null
configure KEY=ABCDEFGHIJKLMNOP || fail "The key isn't taken."
cp "$folder/settings/NetSettings.h" "$folder/first"
for wrong in ABCDEFGHIJKLMNO abcdefghijklmnop NO; do
    ! configure KEY=$wrong || fail "$wrong is taken."
done
configure || fail "A wrong key isn't forgotten."
cmp "$folder/settings/NetSettings.h" "$folder/first"
