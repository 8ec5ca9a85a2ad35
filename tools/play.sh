#!/usr/bin/env bash
# tools/play.sh BUILD [HOST:PORT]: the game with a server of its own that ends with it, or with the one named.
set -euo pipefail
build=$1 server=${2:-} package=build/package

if [ -z "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then
    echo "The game needs a screen, and there is none here: no DISPLAY or WAYLAND_DISPLAY is set." >&2
    exit 1
fi

if [ -z "$server" ]; then
    home=${XDG_DATA_HOME:-$HOME/.local/share}/qv7
    mkdir -p "$home"
    coproc SERVER { exec "$build/qv7_server" --world "$home/world.json" --package "$package"; }
    pid=$SERVER_PID
    trap 'kill $pid 2>/dev/null && wait $pid || true' EXIT
    until [[ ${line:-} == "Ready on port "* ]]; do
        read -r line <&"${SERVER[0]}" || exit 1 # it has said why
    done
    server=127.0.0.1:${line##* }
fi
"$build/qv7" --server "$server" --package "$package"
