#!/usr/bin/env bash
# Looks for bytes that harm a reader of the base library: fuzz.sh NAME [SECONDS]; the names are those in Readers.cpp.
# Needs clang. What it finds is left in build/fuzz/NAME; a sample of it belongs into corpus/NAME.
set -euo pipefail
root=$(cd "$(dirname "$0")/../.." && pwd)
name=$1 seconds=${2:-60}
mkdir -p "$root/build/fuzz/$name"
cd "$root/build/fuzz"
clang++ -std=c++20 -g -O1 -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=undefined \
    -I"$root" -I"$root/Classes" $(pkg-config --cflags jsoncpp libsodium) \
    "$root"/tests/base/Readers.cpp "$root"/Classes/base/*.cpp "$root"/engine/core/*.cpp \
    $(pkg-config --libs jsoncpp libsodium zlib) -o "fuzz_$name"
scratch=$(mktemp -d -p "$([ -w /dev/shm ] && echo /dev/shm || echo /tmp)")
trap 'rm -rf "$scratch"' EXIT
cd "$scratch"
out=$root/build/fuzz/$name
READER=$name "$root/build/fuzz/fuzz_$name" -max_total_time="$seconds" -max_len=4096 -rss_limit_mb=2048 \
    -artifact_prefix="$out/" "$out" "$root/tests/base/corpus/$name" >"$root/build/fuzz/$name.log" 2>&1 ||
    { tail -40 "$root/build/fuzz/$name.log"; exit 1; }
tail -1 "$root/build/fuzz/$name.log"
