#!/usr/bin/env bash
# bench.sh BUILD [NAME]: one table of all measurements, or of one group. Fails when a row misses its mark.
set -euo pipefail
shopt -s nullglob
programs=("$1"/bench/bench_${2:-*})
[ -x "${programs[0]:-}" ] || { echo "There are no measurements${2:+ called $2}." >&2; exit 1; }

printf '%-58s %10s %10s %7s %7s\n' "what is done / by the peer" "ours ms" "peer ms" ratio most
status=0
for program in "${programs[@]}"; do "$program" 2>"$1/${program##*/}.log" || status=1; done
exit $status
