#!/usr/bin/env bash
# Sounds are rendered identically in languages with a decimal comma.
set -euo pipefail
source=$(cd "$(dirname "$0")/../.." && pwd)
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
mkdir "$work/locales"
localedef -i de_DE -f UTF-8 "$work/locales/de_DE.UTF-8"
for language in C de_DE.UTF-8; do
  LOCPATH=$work/locales LC_ALL=$language "$source/tools/bake/sounds.sh" "$source/assets" "$work/$language" PlayButton
done
diff -r "$work/C" "$work/de_DE.UTF-8"
