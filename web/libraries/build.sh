#!/usr/bin/env bash
# Fetches the sources of the game's libraries from Debian and builds them for the browser.
#   build.sh FOLDER    libraries and headers come to FOLDER/wasm
# Needs deb-src lines in apt's sources, and: emscripten cmake ninja-build dpkg-dev
set -euo pipefail
here=$(cd "$(dirname "$0")" && pwd)
mkdir -p "$1"/{sources,build}
cd "$1"
folder=$PWD

say() { printf '\033[1m%s\033[0m\n' "$*"; }

say "Fetching sources"
cd sources
for name in box2d pugixml libzstd zlib libpng1.6 freetype harfbuzz fribidi libogg libvorbis libsndfile libsdl2 \
  fmtlib spdlog nlohmann-json3; do
  [ -d "$name" ] && continue
  apt-get source --download-only -qq "$name"
  dpkg-source --no-check -x "$name"_*.dsc "$name" > /dev/null
done
if [ ! -d libcxx ]; then  # a small part of a large package
  apt-get source --download-only -qq llvm-toolchain-15
  tar xf llvm-toolchain-15_*.orig.tar.xz --strip-components=1 --wildcards '*/libcxx/include' '*/libcxx/src' \
    '*/libcxxabi/include'
fi

cd "$folder"
say "Building"
emcmake cmake -G Ninja -S "$here" -B build -DCMAKE_BUILD_TYPE=Release -DCMAKE_INSTALL_PREFIX="$folder/wasm" \
  -DSOURCES="$folder/sources" > build/configure.log
ninja -C build install > build/build.log || { tail -50 build/build.log; exit 1; }
say "Done: $folder/wasm"
