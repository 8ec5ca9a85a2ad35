#!/usr/bin/env bash
# `make KEY=...` takes a build folder as it is. A wrong key is refused, and the folder keeps the one that it has,
# also when it is cleaned, or moved or copied with its project.
set -euo pipefail
cd "$(dirname "$0")/../.."
unset MAKEFLAGS MAKELEVEL KEY # of whoever runs the tests
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
fail() { cat "$folder/said"; echo "$1"; exit 1; }
configure() { make -o install configure "$@" >"$folder/said" 2>&1; }
keeps() { cmp build/release/settings/NetSettings.h "$folder/first" || fail "$1 takes another key."; }

mkdir "$folder/my game"
ln -s "$PWD"/* "$folder/my game/"
cd "$folder/my game"
rm -f build
cmake -S . -B build/release -G "Unix Makefiles" >/dev/null
configure KEY=ABCDEFGHIJKLMNOP || fail "The key isn't taken."
cp build/release/settings/NetSettings.h "$folder/first"
for wrong in ABCDEFGHIJKLMNO abcdefghijklmnop NO; do
    ! configure KEY=$wrong || fail "$wrong is taken."
done
configure || fail "A wrong key isn't forgotten."
keeps "A refused key"

make clean
configure || fail "A clean folder isn't configured."
keeps "A clean folder"
configure && [ ! -s "$folder/said" ] || fail "A folder is configured twice."
touch build/release/notes
cp -r . "$folder/copy"
cd "$folder/copy"
configure || fail "A copy isn't configured."
[ -e build/release/notes ] || fail "A copy loses what somebody has put there."
keeps "A copy"
! grep -q "my game" build/release/build.ninja || fail "A copy builds the original."
