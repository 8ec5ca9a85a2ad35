#!/usr/bin/env bash
# Looks for a received line that does harm: fuzz.sh [SECONDS]. Needs clang and a configured build/release.
# What it finds is left in build/fuzz/line.
set -euo pipefail
root=$(cd "$(dirname "$0")/../.." && pwd)
mkdir -p "$root/build/fuzz/line/found"
cd "$root/build/fuzz/line"
clang++ -std=c++20 -g -O1 -DFUZZ -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=undefined \
    -I"$root" -I"$root/Classes" -I"$root/build/release/settings" $(pkg-config --cflags jsoncpp) \
    "$root"/tests/net/received_line.cpp "$root"/Classes/game/net/{BaseResponse,BaseCommand,Encryptor,GameContext}.cpp \
    "$root"/Classes/game/data/{,formulas/}*.cpp "$root"/Classes/base/*.cpp "$root"/engine/core/*.cpp \
    $(pkg-config --libs jsoncpp libsodium zlib) -o fuzz_line
./fuzz_line -max_total_time="${1:-60}" -max_len=4096 -rss_limit_mb=2048 found >log 2>&1 || { tail -40 log; exit 1; }
tail -3 log
