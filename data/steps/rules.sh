#!/usr/bin/env bash
# The rules of conduct, which the account screen reads as they are.
set -euo pipefail
install -C -m 644 "$(dirname "$0")"/../rules/*.txt "$1/"
