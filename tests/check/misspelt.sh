#!/usr/bin/env bash
# misspelt.sh CHECK: misspells one reference of each kind in a copy of the assets. The checker must report all of them,
# each with file and line.
set -euo pipefail
source=$(cd "$(dirname "$0")/../.." && pwd)
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
ln -s "$source/engine" "$source/game" "$work"
failures=0

# Reads lines "FILE WORD MISSPELT" and replaces the first occurrence of the word in that file.
check() {
  local name word wrong file text before expected=()
  rm -rf "$work/assets"
  cp -r "$source/assets" "$work"
  while read -r name word wrong; do
    file=$(cd "$work" && find assets -path "*/$name")
    text=$(< "$work/$file")
    before=${text%%"$word"*}
    [[ $before != "$text" ]] || { echo "$file doesn't contain $word"; failures=1; }
    printf '%s\n' "$before$wrong${text#*"$word"}" > "$work/$file"
    before=${before//[!$'\n']/}
    expected+=("$file:$((${#before} + 1)): ${wrong//\"/}")
  done
  QUILLFIRE_ASSETS=$work/assets "$1" > "$work/told" 2>&1 && failures=1
  grep -q assets/ "$work/told" || { cat "$work/told"; exit 1; }  # the checker did not run
  for line in "${expected[@]}"; do
    grep -F -- "${line%% *}" "$work/told" | grep -qF -- "${line#* }" || { echo "Not reported: $line"; failures=1; }
  done
}

# This misspelling needs its own call, because the checker stops when a figure can't be read.
check "$@" << 'END'
archer.json                 "Shooting"              "Shootnig"
END

check "$@" << 'END'
gunner.json                 goSquat                 goSqaut
swordsman.json              DamagePlayer            DamagePalyer
crossbowman.json            face.art                fcae.art
StoreQuestion.json          "StoreQuestion"         "StoreQeustion"
ConsentPanel.json           "wrap"                  "warp"
Meteorite.json              Meteor_Explosion        Meteor_Explosoin
Bone.json                   objects/bones/bone      objects/bones/bnoe
Archer.json                 enemies/Swordsman       enemies/Swordsamn
Banner.json                 "banner"                "baner"
Feast.json                  Laugh                   Luagh
Feast.json                  "guest-leftover"        ""
LanguagesPanel.json         Cyrillic                Cyrilic
VipInfoPopup.json           Praetorian              Preatorian
LevelDisplay.json           "TUTORIAL"              "TUTORAIL"
BuyConfirmation.json        Face/Label              Face/Labell
FreeTileVideo.json          Label":                 Caption":
SideButton.json             Face/Label              Face/Lable
AirShip.json                Figure/CenterOfBody     Figure/CentreOfBody
Fan.json                    walkingEnemy            walkingEnmey
Jelly.json                  JellyEnemy              JelyEnemy
MiniGun_Bullet.json         minigun-bullet          minigun-bulet
ZombieWalker.json           Green                   Geren
ShootingRange.json          "DemonArcher"           "DemonAcher"
fonts.json                  Rubik.ttf               Rubic.ttf
products.csv                Volcanic                Volcanik
weapons.csv                 BazookaEquip_2          BazokaEquip_2
offers.csv                  strike_pack_1           strike_pak_1
level_records.json          "ExplosiveBox"          "ExplosiveBxo"
layers.json                 unseenByQueries         unseenByQueris
green.json                  "village"               "vilage"
remote.json                 PlayIntro               PlayIntor
pages.txt                   enemies/ArmoredCar      enemies/ArmouredCar
scenery.txt                 umbrella                umbrela
Localization_de_DE.xml      "SETTINGS"              "SETINGS"
END
exit $failures
