#!/usr/bin/env bash
# Installs the Debian packages of a list (by default the build's) that are missing; does nothing when all are there.
set -euo pipefail
cd "$(dirname "$0")"
missing=()
while read -r package; do
  [ -z "$package" ] && continue
  dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null | grep -qx installed || missing+=("$package")
done < "${1:-packages.txt}"
[ ${#missing[@]} -eq 0 ] && exit 0
echo "Installing: ${missing[*]}"
as_root=()
[ "$(id -u)" -eq 0 ] || as_root=(sudo)
"${as_root[@]}" apt-get update -q
"${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends "${missing[@]}"
