#!/usr/bin/env bash
# Downloads the fonts with their licenses, and reduces them to the characters that the game can show:
#   fonts.sh fetch ASSETS FOLDER
#   fonts.sh cut ASSETS FETCHED FOLDER
set -euo pipefail

fonts="
LilitaOne     lilita-one         400Regular/LilitaOne_400Regular.ttf
Rubik         rubik              900Black/Rubik_900Black.ttf
Lalezar       lalezar            Lalezar_400Regular.ttf
MPlusRounded  m-plus-rounded-1c  900Black/MPLUSRounded1c_900Black.ttf
BlackHanSans  black-han-sans     400Regular/BlackHanSans_400Regular.ttf
ZcoolKuaiLe   zcool-kuaile       400Regular/ZCOOLKuaiLe_400Regular.ttf"

fetch() {
  local out=$2 work name package file
  work=$(mktemp -d)
  trap "rm -rf '$work'" EXIT
  cp "$1/fonts/package.json" "$1/fonts/package-lock.json" "$work"
  (cd "$work" && npm ci --cache "$work/cache" --ignore-scripts --no-audit --no-fund --no-update-notifier --loglevel=error >&2) || {
    echo "Six fonts could not be fetched. Everything else is kept: build again once there is a connection." >&2
    return 1
  }
  while read -r name package file; do
    [ -n "$name" ] || continue
    cp "$work/node_modules/@expo-google-fonts/$package/$file" "$out/$name.ttf"
    # The package of Lalezar has no license file. But all these fonts contain their license text themselves.
    cp "$work/node_modules/@expo-google-fonts/$package/LICENSE_FONT" "$out/$name.LICENSE" 2> /dev/null || true
  done <<< "$fonts"
}

cut() {
  local fetched=$2 out=$3 font blocks
  # Keeps the characters that the texts contain, and some complete alphabets, since texts also appear in capitals and
  # players type their names.
  blocks=20-24F,2000-206F,20A0-20BF,2122,2212,400-45F,490-491
  for font in "$fetched"/*.ttf; do
    cat "$1"/texts/*.xml | hb-subset "$font" --text-file=- --unicodes+="$blocks" --layout-features='*' \
      --name-IDs='*' --output-file="$out/$(basename "$font")"
  done
  cp "$fetched"/*.LICENSE "$out"
}

"$@"
