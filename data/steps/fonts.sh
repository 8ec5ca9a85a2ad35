#!/usr/bin/env bash
# The fonts of the game, from Debian's font packages: the three of the common chain and the headings'. Their licences
# ask for their texts beside them.
set -euo pipefail
mkdir -p "$1/fonts"
take() { # PACKAGE NAME LICENCE FILE...: the first of these files that the package has
    local file from=
    for file in "${@:4}"; do from=$(dpkg -L "$1" | grep "/$file\$") && break; done
    [ -n "$from" ] || { echo "The package $1 has no ${*:4}." >&2; exit 1; }
    install -C -m 644 "$from" "$OUT/$2"
    install -C -m 644 "$LICENCES/$3.txt" "$OUT/${2%.*}-licence.txt"
}
OUT=$1/fonts LICENCES=$(dirname "$0")/../licences
take fonts-roboto-unhinted text.ttf Apache-2.0 RobotoCondensed-Medium.ttf
take fonts-dejavu-core signs.ttf DejaVu DejaVuSans.ttf
take fonts-droid-fallback han.ttf Apache-2.0 DroidSansFallbackFull.ttf
take fonts-bebas-neue head.otf BebasNeue BebasNeue-Bold.otf BebasNeue-Regular.otf
