#!/usr/bin/env bash
# test.sh BUILD [GROUP]: builds and runs all tests, or those of one group with no more than they need.
set -euo pipefail
group=${2:-}
[[ -z $group || ( -d tests/$group && $group != support ) ]] ||
    { echo "There are no tests called $group: a group is a folder of tests/." >&2; exit 1; }
cmake --build "$1" -j "${JOBS:-$(nproc)}" --target "${group:+test_}${group:-all}"
ctest --test-dir "$1" --no-tests=error --output-on-failure -j "${JOBS:-$(nproc)}" ${group:+-L "^$group\$"}
