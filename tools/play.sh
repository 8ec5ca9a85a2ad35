#!/usr/bin/env bash
# tools/play.sh BUILD [HOST:PORT]: the game with a server of its own that ends with it, or with the one named.
# Its own takes things SPEED times faster, and lets other machines in on the port OPEN.
set -euo pipefail
build=$1 server=${2:-} package=build/package

if [ -z "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then
    echo "The game needs a screen, and there is none here: no DISPLAY or WAYLAND_DISPLAY is set." >&2
    exit 1
fi

home=${XDG_DATA_HOME:-$HOME/.local/share}/qv7
umask 077 # the log holds private lines
mkdir -p "$home"
if [ -z "$server" ]; then
    coproc SERVER { exec "$build/qv7_server" --world "$home/world.json" --package "$package" --speed "${SPEED:-1}" \
        ${OPEN:+--port "$OPEN" --listen 0.0.0.0}; }
    pid=$SERVER_PID
    trap 'kill $pid 2>/dev/null && wait $pid || true' EXIT
    until [[ ${line:-} == "Ready on port "* ]]; do
        read -r line <&"${SERVER[0]}" || exit 1 # it has said why
    done
    server=127.0.0.1:${line##* }
    echo "A second player joins this world from another terminal, with settings of his own:"
    echo "    XDG_DATA_HOME=$(printf %q "$home/second") make play SERVER=$server"
    [ -z "${OPEN:-}" ] || echo "A friend joins it from another machine of your network, with your KEY:"
    for address in ${OPEN:+$(hostname -I)}; do
        [[ $address == *:* ]] || echo "    make play KEY=... SERVER=$address:${line##* }" # the game speaks IPv4 only
    done
fi
echo "The game's log is written to $home/game.log."
"$build/qv7" --server "$server" --package "$package" 2>"$home/game.log" || { tail -n 1 "$home/game.log" >&2; exit 1; }
