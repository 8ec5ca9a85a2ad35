#!/usr/bin/env bash
# Installs the Debian packages of packages.txt that this machine lacks; silent when it has them all.
set -euo pipefail
wanted=$(sed 's/#.*//' "$(dirname "$0")/packages.txt")
missing=()
for package in $wanted; do
    # A program that is there already, from whatever source, needs no package.
    case $package in
    nodejs) command -v node >/dev/null && continue ;;
    default-jdk-headless) command -v javac >/dev/null && continue ;;
    esac
    [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0

echo "Installing: ${missing[*]}"
as_root=()
if [ "$(id -u)" -ne 0 ]; then
    command -v sudo >/dev/null && sudo true ||
        { echo "These packages need root: run tools/install.sh once as root." >&2; exit 1; }
    as_root=(sudo)
fi
# A source of the machine's own that can't be reached needn't hold ours up.
"${as_root[@]}" apt-get update -q || true
# A fresh machine may still be busy with its own updates.
"${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends \
    -o DPkg::Lock::Timeout=300 "${missing[@]}"
