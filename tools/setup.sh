# Brings the machine and the build up to date. ./play, ./test and ./phone read this file.
set -euo pipefail

say() { printf '\033[1m%s\033[0m\n' "$*"; }

# install_packages [LIST…]: what each of the three needs, and what these lists name besides
install_packages() {
  local wanted missing root=()
  wanted=$(sed 's/#.*//' tools/packages.txt "$@")
  missing=$(comm -23 <(printf '%s\n' $wanted | sort) \
    <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' 2> /dev/null | sed -n 's/^installed //p' | sort -u))
  command -v npm > /dev/null || has_fonts || missing+=" npm"  # it may also come with a Node.js of another source
  [ -n "$missing" ] || return 0
  case $(cat /etc/debian_version 2> /dev/null) in  # Ubuntu and others say there what they are made of: trixie/sid
    "" | [1-9].* | 1[01].* | b*/sid) say "This takes Debian 12 or 13."; exit 1 ;;
  esac
  say "Installing what is missing:" $missing
  if [ "$(id -u)" != 0 ]; then
    command -v sudo > /dev/null && sudo true || {
      say "Without sudo, install it with this line, then start again:"
      echo "su -c 'apt-get update; apt-get install --no-install-recommends" $missing"'"
      exit 1
    }
    root=(sudo)
  fi
  for _ in {1..20}; do  # an update, unlike an installation, can't be told to wait
    stat -c ':%i ' /var/lib/apt/lists/lock 2> /dev/null | grep -qsFf - /proc/locks || break
    echo "Another program is looking for updates. Waiting for it"
    sleep 3
  done
  "${root[@]}" apt-get update -q || [ $? = 100 ]  # a source that fails may be one that nothing is needed from
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends \
    -o DPkg::Lock::Timeout=-1 $missing
  rm -f build*/build.ninja  # what was prepared without them is prepared anew
}

# The bake fetches the fonts with npm, once, and keeps them under the hash of their list.
has_fonts() {
  local list
  list=$(sha256sum assets/fonts/package-lock.json)
  [ -d "${QUILLFIRE_BAKE_CACHE:-${HOME:-}/.cache/quillfire-bake}/typefaces-${list:0:32}" ]
}

# Root only installs: what is built and played belongs to whoever typed "sudo".
leave_root() {
  [ "$(id -u)" = 0 ] && [ "${SUDO_USER:-root}" != root ] || return 0
  exec sudo -u "$SUDO_USER" -H XDG_RUNTIME_DIR="/run/user/$SUDO_UID" "./$(basename "$0")" "$@"
}

# build FOLDER TARGET [CMAKE-OPTION…]
build() {
  local folder=$1 target=$2
  shift 2
  if [ -e "$folder" ] && [ ! -w "$folder" ]; then
    say "$folder/ belongs to $(stat -c %U "$folder"). Remove it, then start again: sudo rm -r $folder"
    return 1
  fi
  # A build knows its place. Moved, it is prepared anew; the caches make that quick.
  [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2> /dev/null)" -ef . ] ||
    rm -rf "$folder/build.ninja" "$folder/CMakeCache.txt" "$folder/CMakeFiles"
  [ -f "$folder/build.ninja" ] || {
    say "Preparing the build in $folder/"
    cmake -G Ninja -B "$folder" "$@" > "$folder.log" || { cat "$folder.log"; return 1; }
    rm "$folder.log"
  }
  say "Building"
  ninja -C "$folder" $target
}

# The game as a web page: it comes to build-web/page/.
build_page() {
  export NODE_PATH=/usr/share/nodejs EMSDK_PYTHON=/usr/bin/python3  # Debian's, as its compiler for pages expects
  build build baked
  build build-web page -DCMAKE_TOOLCHAIN_FILE=/usr/share/emscripten/cmake/Modules/Platform/Emscripten.cmake
}
