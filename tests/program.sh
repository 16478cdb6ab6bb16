#!/usr/bin/env bash
# Starts the program without a display, closes it a while later, and expects a clean end without a logged error.
# Meanwhile a second one must refuse to start, but tells how it is started.
set -euo pipefail
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT
export SDL_VIDEODRIVER=offscreen XDG_DATA_HOME=$data XDG_CACHE_HOME=$data/cache

"$@" > "$data/log" 2>&1 &
for _ in $(seq 600); do
  grep -q 'Your device is defined' "$data/log" && break
  sleep 0.1
done
if second=$(timeout 20 "$@" -headless 2>&1) || [[ $second != *"running already"* ]]; then
  echo "A second program on the same data didn't give way: $second"
  kill $!
  exit 1
fi
timeout 20 "$@" --help | grep -q -- '-data FOLDER'
sleep 1
kill -TERM $!
wait $! || { cat "$data/log"; echo "It ended with $?"; exit 1; }
if ! grep -q 'Your device is defined' "$data/log" || grep -E '^(error|exception):' "$data/log"; then
  cat "$data/log"
  exit 1
fi
