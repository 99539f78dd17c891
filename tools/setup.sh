# Functions that install packages and build the game, for ./play, ./test, ./phone and web/test/run.
set -euo pipefail

say() { printf '\033[1m%s\033[0m\n' "$*"; }

# install_packages [LIST…]: installs the packages of tools/packages.txt and of these lists
install_packages() {
  local wanted missing root=()
  wanted=$(sed 's/#.*//' tools/packages.txt "$@")
  missing=$(comm -23 <(printf '%s\n' $wanted | sort) \
    <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' 2> /dev/null | sed -n 's/^installed //p' | sort -u))
  command -v npm > /dev/null || has_fonts || missing+=" npm"  # npm may also be installed without a package
  [ -n "$missing" ] || return 0
  case $(cat /etc/debian_version 2> /dev/null) in  # Ubuntu names its Debian version here: trixie/sid
    "" | [1-9].* | 1[01].* | b*/sid) say "Quillfire needs Debian 12 or 13."; exit 1 ;;
  esac
  say "Installing missing packages:" $missing
  if [ "$(id -u)" != 0 ]; then
    command -v sudo > /dev/null && sudo true || {
      say "sudo didn't work. Install the packages with this command, then start again:"
      echo "su -c 'apt-get update; apt-get install --no-install-recommends" $missing"'"
      exit 1
    }
    root=(sudo)
  fi
  for _ in {1..20}; do  # apt-get update can't wait for the lock by itself
    stat -c ':%i ' /var/lib/apt/lists/lock 2> /dev/null | grep -qsFf - /proc/locks || break
    echo "Waiting for another program that is checking for updates"
    sleep 3
  done
  "${root[@]}" apt-get update -q || [ $? = 100 ]  # 100: a package source failed, perhaps one that isn't needed
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends \
    -o DPkg::Lock::Timeout=-1 $missing
  rm -f build*/build.ninja  # configure again with the new packages
}

# Whether the fonts are already in the cache. The bake downloads them once, with npm.
has_fonts() {
  local list
  list=$(sha256sum assets/fonts/package-lock.json)
  [ -d "${QUILLFIRE_BAKE_CACHE:-${HOME:-}/.cache/quillfire-bake}/typefaces-${list:0:32}" ]
}

# Continues as the user who called sudo, so that root doesn't own the build and the save file.
leave_root() {
  [ "$(id -u)" = 0 ] && [ "${SUDO_USER:-root}" != root ] || return 0
  exec sudo -u "$SUDO_USER" -H XDG_RUNTIME_DIR="/run/user/$SUDO_UID" "./$(basename "$0")" "$@"
}

# build FOLDER TARGET [CMAKE-OPTION…]
build() {
  local folder=$1 target=$2
  shift 2
  if [ -e "$folder" ] && [ ! -w "$folder" ]; then
    say "$folder/ belongs to $(stat -c %U "$folder"). Delete it, then start again: sudo rm -r $folder"
    return 1
  fi
  # CMake's files contain absolute paths, so a moved checkout has to be configured again.
  [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2> /dev/null)" -ef . ] ||
    rm -rf "$folder/build.ninja" "$folder/CMakeCache.txt" "$folder/CMakeFiles"
  [ -f "$folder/build.ninja" ] || {
    say "Configuring the build in $folder/"
    cmake -G Ninja -B "$folder" "$@" > "$folder.log" || { cat "$folder.log"; return 1; }
    rm "$folder.log"
  }
  say "Building"
  ninja -C "$folder" $target
}

# Builds the web page in build-web/page/.
build_page() {
  export NODE_PATH=/usr/share/nodejs EMSDK_PYTHON=/usr/bin/python3  # as Debian's emscripten expects
  build build baked
  build build-web page -DCMAKE_TOOLCHAIN_FILE=/usr/share/emscripten/cmake/Modules/Platform/Emscripten.cmake
}
