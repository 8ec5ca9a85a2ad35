#!/usr/bin/env bash
# tools/check.sh [GROUP]: the tests under the address and undefined-behaviour sanitizers, and those of the
# connection, which has threads, under the thread sanitizer as well.
set -euo pipefail
cd "$(dirname "$0")/.."
only=${1:-}
[ "$only" != host ] || { echo "No Java machine loads what a sanitizer built: make test ONLY=host" >&2; exit 1; }

under() { # FOLDER SANITIZERS [GROUP]
    tools/settle.sh "build/$1"
    cmake -S . -B "build/$1" -G Ninja -DCMAKE_BUILD_TYPE=Check -DSANITIZE="$2" >/dev/null
    tools/test.sh "build/$1" "${3:-}"
}

export ASAN_OPTIONS=detect_leaks=0 # singletons live to the end
export UBSAN_OPTIONS=print_stacktrace=1
under check address,undefined "$only"
case $only in '' | net) under tsan thread net ;; esac
