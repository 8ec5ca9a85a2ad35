#!/usr/bin/env bash
# The fonts of the game, from Debian's font packages: the three of the common chain and the headings'.
set -euo pipefail
mkdir -p "$1/fonts"
take() { # PACKAGE FILE NAME
    local from; from=$(dpkg -L "$1" | grep "/$2\$")
    cmp -s "$from" "$OUT/$3" || cp "$from" "$OUT/$3"
}
OUT=$1/fonts
take fonts-roboto-unhinted RobotoCondensed-Medium.ttf text.ttf
take fonts-dejavu-core DejaVuSans.ttf signs.ttf
take fonts-droid-fallback DroidSansFallbackFull.ttf han.ttf
take fonts-bebas-neue BebasNeue-Bold.otf head.otf
