#!/usr/bin/env bash
# Layouts of the screens and their common styles: read as they are written, all from one folder. `.layouts` lists
# them, so that one whose source has gone goes too; each language sorts that list in its own way.
set -euo pipefail
from=$(dirname "$0")/../layouts
find "$from" -name '*.json' -exec install -C -m 644 -t "$1" {} +
names=$(find "$from" -name '*.json' -printf '%f\n' | sort)
[ ! -e "$1/.layouts" ] || comm -13 <(echo "$names") <(sort "$1/.layouts") | (cd "$1" && xargs -r rm -f)
echo "$names" >"$1/.layouts"
