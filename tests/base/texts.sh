#!/usr/bin/env bash
# Names each text that the code asks for and no table has: the player would see a blank.
cd "$(dirname "$0")/../.."
asked() { grep -rhoP '\btext\("\K\w+", "\w+(?="\))' Classes | sed 's/", "/ /'; }
there() { awk '{ table = FILENAME; gsub(".*langtable_|.txt", "", table); print table, $1 }' data/texts/en/langtable_*; }
missing=$(comm -23 <(asked | sort -u) <(there | sort -u))
[ -z "$missing" ] || { sed 's/^/no text for /' <<<"$missing"; exit 1; }
