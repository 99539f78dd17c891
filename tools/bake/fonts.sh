#!/usr/bin/env bash
# Fetches the fonts and cuts them to the characters that the game can show:  fonts.sh ASSETS FOLDER
set -euo pipefail

assets=$(cd "$1" && pwd)
out=$2
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT

cp "$assets/fonts/package.json" "$assets/fonts/package-lock.json" "$work"
(cd "$work" && npm ci --ignore-scripts --no-audit --no-fund --loglevel=error >&2)

# All texts, and whole blocks of letters, since texts are also shown in capitals and players have names.
cat "$assets"/texts/*.xml > "$work/texts"
blocks=20-24F,2000-206F,20A0-20BF,2122,2212,400-45F,490-491

while read -r name source; do
  hb-subset "$work/node_modules/@expo-google-fonts/$source" --text-file="$work/texts" --unicodes+="$blocks" \
    --layout-features='*' --output-file="$out/$name.ttf"
done <<'FONTS'
LilitaOne     lilita-one/400Regular/LilitaOne_400Regular.ttf
Rubik         rubik/900Black/Rubik_900Black.ttf
Lalezar       lalezar/Lalezar_400Regular.ttf
MPlusRounded  m-plus-rounded-1c/900Black/MPLUSRounded1c_900Black.ttf
BlackHanSans  black-han-sans/400Regular/BlackHanSans_400Regular.ttf
ZcoolKuaiLe   zcool-kuaile/400Regular/ZCOOLKuaiLe_400Regular.ttf
FONTS
