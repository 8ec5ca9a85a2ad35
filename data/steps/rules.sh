#!/usr/bin/env bash
# The rules of conduct, which the account screen reads as they are.
set -euo pipefail
cp -u "$(dirname "$0")"/../rules/*.txt "$1/"
