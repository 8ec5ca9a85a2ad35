#!/usr/bin/env bash
# A second build, by somebody whose language sorts in another way, removes the layouts that have no source any more,
# and no others.
set -euo pipefail
cd "$(dirname "$0")/../.."
package=$(mktemp -d)
trap 'rm -r "$package"' EXIT
data/steps/layouts.sh "$package"
before=$(ls "$package")
touch "$package/ui_gone.json"
echo ui_gone.json | sort -r - "$package/.layouts" -o "$package/.layouts"
data/steps/layouts.sh "$package"
diff <(echo "$before") <(ls "$package")
