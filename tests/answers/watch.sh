#!/bin/sh
# watch.sh LIBRARY OUT NM: leads what the answers ask of the screens to the test, which writes it down. OUT.cpp
# gets a stand-in for each function of LIBRARY that the files named here call in others, OUT.flags the linker's
# options that put them in place: with --wrap=NAME a call of NAME goes to __wrap_NAME.
set -eu
real='^(CMainLoop.*|MainScene_PlayerInfo|handleAnswer|Handlers|Readers|ScreenRefresh|lesson|order|.*Answers?|PlayerDataAnswer_.*)\.cpp\.o$'

LC_ALL=C "$3" -P "$1" | awk -v real="$real" '
    /\[.*\]:$/ { member = $0; gsub(/.*\[|\]:$/, "", member); next }
    member ~ real { if ($2 == "U") called[$1]; next }
    $2 == "T" && $1 !~ /[CD][0-9]E/ { defined[$1] }
    END { for (name in called) if (name in defined) print name }' | LC_ALL=C sort >"$2.names"
{
    echo '#include "answers/Watch.h"'
    sed 's/.*/WATCH(&)/' "$2.names"
} >"$2.cpp"
sed 's/.*/-Wl,--wrap=&/' "$2.names" >"$2.flags"
