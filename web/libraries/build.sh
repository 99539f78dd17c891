#!/usr/bin/env bash
# Prints the folder of the game's libraries for the browser. The first time, it downloads their sources from Debian
# and builds them, which takes some minutes.
set -euo pipefail
cd "$(dirname "$0")"
recipe=$(cat build.sh CMakeLists.txt <(emcc --version) | sha256sum)
libraries=${QUILLFIRE_BAKE_CACHE:-$HOME/.cache/quillfire-bake}/web-libraries-${recipe:0:32}
if [ -d "$libraries" ]; then
  touch "$libraries"  # so that the bake doesn't delete them as unused
  echo "$libraries"
  exit
fi

# The standard library of Debian 12's emscripten lacks <coroutine> and std::ranges::find, so a newer one is built.
standard=
[[ $(emcc --version) == *' 3.1.6 '* ]] && standard=llvm-toolchain-15

echo "Building the libraries for the browser" >&2
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
mkdir -p "$work"/{apt/lists/partial,apt/cache/archives/partial,sources}

# apt uses its own package lists here, so it needs neither root nor source packages in the machine's configuration.
apt=(apt-get -qq -o "Dir::Etc::SourceList=$work/apt/sources.list" -o Dir::Etc::SourceParts=/dev/null
  -o "Dir::State::Lists=$work/apt/lists" -o "Dir::Cache=$work/apt/cache" -o "APT::Sandbox::User=$(id -un)")
# Downloads the sources from those Debian archives that match $1, such as 'Label: Debian'. Archives with updates are
# listed before the release itself.
fetch() {
  rm -f "$work"/sources/*
  apt-get indextargets --format 'deb-src $(REPO_URI) $(CODENAME) $(COMPONENT)' 'Created-By: Packages' "$1" |
    sort -urk 3 > "$work/apt/sources.list"
  "${apt[@]}" update
  (cd "$work/sources" && "${apt[@]}" source --download-only box2d pugixml libzstd zlib libpng1.6 freetype harfbuzz \
    fribidi libogg libvorbis libsndfile libsdl2 fmtlib spdlog nlohmann-json3 $standard)
}
(
  # The source of a security update may appear in the main archive some days later, so the second try includes the
  # security archive.
  fetch 'Label: Debian' || fetch 'Origin: Debian' || exit 1
  cd "$work/sources"
  for description in *.dsc; do
    name=${description%%_*}
    [ "$name" = "$standard" ] || dpkg-source --no-check -x "$description" "$name"
  done
  [ -z "$standard" ] || tar xf "$standard"_*.orig.tar.xz --strip-components=1 --wildcards '*/libcxx/include' \
    '*/libcxx/src' '*/libcxxabi/include'  # unpacks only the small part that is needed
) > "$work/log" 2>&1 || { tail -50 "$work/log" >&2; exit 1; }

draft=$libraries.$$
emcmake cmake -G Ninja -S . -B "$work/build" -DCMAKE_BUILD_TYPE=Release -DCMAKE_INSTALL_PREFIX="$draft" \
  -DSOURCES="$work/sources" > "$work/log" 2>&1 && ninja -C "$work/build" install >> "$work/log" 2>&1 ||
  { tail -50 "$work/log" >&2; exit 1; }
mv -T "$draft" "$libraries" 2> /dev/null || rm -rf "$draft"  # another checkout has built them in the meantime
echo "$libraries"
