#!/usr/bin/env bash
# Says where the game's libraries for the browser lie. The first time, it fetches their sources from Debian and builds
# them: some minutes.
set -euo pipefail
cd "$(dirname "$0")"
recipe=$(cat build.sh CMakeLists.txt <(emcc --version) | sha256sum)
libraries=${QUILLFIRE_BAKE_CACHE:-$HOME/.cache/quillfire-bake}/web-libraries-${recipe:0:32}
if [ -d "$libraries" ]; then
  touch "$libraries"  # or the bake would tidy them away
  echo "$libraries"
  exit
fi

# The standard library that comes with Debian 12's emscripten knows neither <coroutine> nor std::ranges::find.
standard=
emcc --version | grep -q ' 3\.1\.6 ' && standard=llvm-toolchain-15

echo "Building the libraries for the browser" >&2
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
mkdir -p "$work"/{apt/lists/partial,apt/cache/archives/partial,sources}

# apt with lists of its own: the machine's need not name sources, and nobody needs to be root.
apt=(apt-get -qq -o "Dir::Etc::SourceList=$work/apt/sources.list" -o Dir::Etc::SourceParts=/dev/null
  -o "Dir::State::Lists=$work/apt/lists" -o "Dir::Cache=$work/apt/cache" -o "APT::Sandbox::User=$(id -un)")
fetch() {  # from the parts of Debian that this tells, the most special first
  rm -f "$work"/sources/*
  apt-get indextargets --format 'deb-src $(REPO_URI) $(CODENAME) $(COMPONENT)' 'Created-By: Packages' "$1" |
    sort -urk 3 > "$work/apt/sources.list"
  "${apt[@]}" update
  (cd "$work/sources" && "${apt[@]}" source --download-only box2d pugixml libzstd zlib libpng1.6 freetype harfbuzz \
    fribidi libogg libvorbis libsndfile libsdl2 fmtlib spdlog nlohmann-json3 $standard)
}
(
  # The source of a security update may reach the rest of Debian some days later.
  fetch 'Label: Debian' || fetch 'Origin: Debian' || exit 1
  cd "$work/sources"
  for description in *.dsc; do
    name=${description%%_*}
    [ "$name" = "$standard" ] || dpkg-source --no-check -x "$description" "$name"
  done
  [ -z "$standard" ] || tar xf "$standard"_*.orig.tar.xz --strip-components=1 --wildcards '*/libcxx/include' \
    '*/libcxx/src' '*/libcxxabi/include'  # a small part of a large package
) > "$work/log" 2>&1 || { tail -50 "$work/log" >&2; exit 1; }

draft=$libraries.$$
emcmake cmake -G Ninja -S . -B "$work/build" -DCMAKE_BUILD_TYPE=Release -DCMAKE_INSTALL_PREFIX="$draft" \
  -DSOURCES="$work/sources" > "$work/log" 2>&1 && ninja -C "$work/build" install >> "$work/log" 2>&1 ||
  { tail -50 "$work/log" >&2; exit 1; }
mv -T "$draft" "$libraries" 2> /dev/null || rm -rf "$draft"  # another checkout was quicker
echo "$libraries"
