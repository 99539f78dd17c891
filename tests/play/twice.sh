#!/usr/bin/env bash
# twice.sh DRIVE: plays a script twice with the same seed. State and picture must be identical, even after explosions.
set -euo pipefail
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
for run in 1 2; do
  cat > "$work/script" << END
start fresh seed 7 level 3
until aiming yes 8
drag 900 500 540 750 0.4
wait 2.5
drag 900 500 520 640 0.4
wait 2.5
drag 900 500 600 560 0.4     # an explosive barrel explodes
wait 2
expect enemies 0
shot $work/$run.png
state
END
  "$1" "$work/script" | sed 's/,"frames.*//' > "$work/$run.state"
done
cmp "$work/1.state" "$work/2.state"
cmp "$work/1.png" "$work/2.png"
