#!/usr/bin/env bash
# bench.sh BUILD [NAME]: one table of all measurements, or of one group. Fails when a row misses its mark.
set -euo pipefail
group=${2:-}
[ -z "$group" ] || [ -f "bench/$group.cpp" ] || { echo "There are no measurements called $group." >&2; exit 1; }
cmake --build "$1" -j "${JOBS:-$(nproc)}" --target "${group:+bench_}${group:-all}"

printf '%-58s %10s %10s %7s %7s\n' "what is done / by the peer" "ours ms" "peer ms" ratio most
status=0
for program in "$1"/bench/bench_${group:-*}; do "$program" 2>"$1/${program##*/}.log" || status=1; done
exit $status
