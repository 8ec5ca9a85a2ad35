#!/usr/bin/env bash
# The fonts of the game, from Debian's font packages: the three of the common chain and the headings'. Their licences
# ask for their texts beside them.
set -euo pipefail
mkdir -p "$1/fonts"
take() { # PACKAGE FILE NAME LICENCE
    local from; from=$(dpkg -L "$1" | grep "/$2\$")
    install -C -m 644 "$from" "$OUT/$3"
    install -C -m 644 "$LICENCES/$4.txt" "$OUT/${3%.*}-licence.txt"
}
OUT=$1/fonts LICENCES=$(dirname "$0")/../licences
take fonts-roboto-unhinted RobotoCondensed-Medium.ttf text.ttf Apache-2.0
take fonts-dejavu-core DejaVuSans.ttf signs.ttf DejaVu
take fonts-droid-fallback DroidSansFallbackFull.ttf han.ttf Apache-2.0
take fonts-bebas-neue BebasNeue-Bold.otf head.otf BebasNeue
