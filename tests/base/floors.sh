#!/usr/bin/env bash
# The README says: a floor uses itself and the floors above it. Names each include that breaks that.
cd "$(dirname "$0")/../.."
grep -ro --include=*.h --include=*.cpp '^#include "[^"]*"' engine Classes | awk -F '[:"]' '
    BEGIN { count = split("engine/ base/ game/data/ game/fight/model/ game/net/", floors, " ") }
    function floor(file) {
        sub("^Classes/", "", file)
        if (file ~ "CMainLoop|LoginPresenter.cpp") return count + 1 # the hub, and the log-in that it holds
        for (i = 1; i <= count && index(file, floors[i]) != 1;) ++i
        return i
    }
    floor($3) > floor($1) { print $1 " uses " $3; broken = 1 }
    END { exit broken }'
