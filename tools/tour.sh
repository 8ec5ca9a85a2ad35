#!/usr/bin/env bash
# tour.sh BUILD [AREA...]: plays the game by touches, without a screen, and writes build/tour/*.png. Fails when a
# screen didn't open, a layout or a picture was incomplete, or the log held an error.
set -uo pipefail
tour=$1/qv7_tour pictures=build/tour
shift
mkdir -p "$pictures"
areas=$("$tour") || exit
for area; do
    grep -qx "$area" <<<"$areas" || { echo "There is no area called $area, only" $areas >&2; exit 1; }
done
[ $# -gt 0 ] || { rm -f "$pictures"/*.png && set -- $areas; }

status=0
"$(dirname "$tour")/layoutcheck" data/layouts build/package >"$pictures/layouts.txt" ||
    { status=1; grep -v '\.json  ' "$pictures/layouts.txt"; }
play() { "$tour" "$1" "$pictures" >"$pictures/$1.txt" 2>"$pictures/$1.log"; local code=$?; cat "$pictures/$1.txt"; return $code; }
export -f play; export tour pictures
printf '%s\n' "$@" | xargs -P 4 -I{} bash -c 'play {}' || status=1
exit $status
