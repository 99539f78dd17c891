#!/usr/bin/env bash
# Renders sound recipes and music into a folder:  sounds.sh ASSETS FOLDER NAME…
# Prints each name when its sound is finished. The format of the recipes is described in assets/sounds/README.md.
# The same recipe always gives exactly the same file.
set -euo pipefail

export LC_ALL=C  # sox needs 0.5, but in some languages awk would write 0,5
export assets=$(cd "$1" && pwd)
export font=${SOUNDFONT:-$(dpkg -L fluid-soundfont-gm | grep "GM.sf2$")}
mkdir -p "$2"
export out=$(cd "$2" && pwd)
export work=$(mktemp -d)
export SOX_OPTS="-R -V1"  # -R: the same random numbers in every build; -V1: no warnings
trap 'rm -rf "$work"' EXIT
mkdir "$work/recipes"  # links to all recipes, so that they are found by name in any folder
find "$assets/sounds" -name "*.txt" -exec ln -s -t "$work/recipes" {} +

# Turns a recipe into shell commands. For each take (variant of the sound): sox commands for every layer, then one
# call of "finish".
commands() {
  awk -v recipe="$1" -v folder="$work/recipes" '
    # The frequencies at which each material rings, as multiples of the lowest one.
    function tables() {
      partials["wood"]  = "1 2.57 4.1 6.3"
      partials["stone"] = "1 1.47 2.09 2.56 3.39"
      partials["metal"] = "1 1.006 2.76 5.40 5.44 8.93"
      partials["glass"] = "1 2.76 5.40"
      partials["skin"]  = "1 1.59 2.14 2.65"
      # The three strongest frequencies of each vowel; q is the one in "quack".
      vowels["a"] = "850 1250 2800"; vowels["e"] = "560 2100 2900"; vowels["i"] = "340 2600 3300"
      vowels["o"] = "520 900 2600";  vowels["u"] = "360 760 2500";  vowels["q"] = "780 1850 2900"
      while ((getline < (folder "/loudness.txt")) > 0) loudness[$1] = $2
    }

    function fail(why) { print recipe ": " why > "/dev/stderr"; print "exit 1"; exit }
    function set(word, other) { return word in settings ? settings[word] : other }

    # Random numbers that are the same in every build: set_seed() starts them, chance() returns a number from 0 to 1.
    function set_seed(text,   i) {
      seed = take
      for (i = 1; i <= length(text); i++)
        seed = (seed * 67 + index("0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz", substr(text, i, 1))) % 2147483647
      chance(); chance()
    }
    function chance() { seed = (seed * 16807) % 2147483647; return seed / 2147483647 }
    function near(x, part) { return x * (1 + set("vary", 1) * part * (2 * chance() - 1)) }

    # Returns the entry for this take from a list such as "G5,B5,D6".
    function entry(list,   each, n) { n = split(list, each, ","); return each[(take - 1) % n + 1] }

    function hertz(x,   step) {
      if (x !~ /^[A-G]/) return x
      step = index("C D EF G A B", substr(x, 1, 1)) - 1 + (x ~ /#/) - (x ~ /b/)
      return 440 * 2 ^ ((step - 9) / 12 + substr(x, length(x)) - 4)
    }

    # Returns a frequency. A sweep such as "200>50" reaches its last frequency when the layer has become inaudible.
    function pitch(x, factor,   ends) {
      if (split(x, ends, ">") == 1) return hertz(x) * factor
      return hertz(ends[1]) * factor "/" hertz(ends[1]) * factor * (hertz(ends[2]) / hertz(ends[1])) ^ (whole / seconds)
    }

    # Sets how long a layer lasts. A layer fades by 60 dB within x seconds, and ends when it is 100 dB quieter than at
    # its start. In a loop, it keeps its volume.
    function set_length(x) {
      seconds = near(x, 0.1)
      whole = set("play") == "loop" ? seconds : option["hold"] + (seconds - option["hold"]) / 0.6
    }
    function fade() {
      return set("play") == "loop" ? "" : sprintf(" fade h %.4f fade l 0 %.4f %.4f", option["rise"], whole, whole - option["hold"])
    }

    function emit(source, effects, dB) {
      count++
      if (option["rough"])  effects = effects " tremolo " option["rough"] " 70"
      if (option["wobble"]) effects = effects " speed 0.5 rate 48k chorus 0.001 0.9 40 0.9 " option["wobble"] / 2 " 3 -t speed 2 rate 48k"
      printf "sox %s -t sox \"$work/%s.%d\" %s gain -n pad %.4f\n", source, output, count, effects, option["at"]
      mix = mix sprintf(" -v %.5f \"$work/%s.%d\"", 0.1 * 10 ^ (dB / 20), output, count)
    }

    # Noise between two frequencies. With the length "0.9>0.1", its lowest octave lasts 0.9 s and its highest 0.1 s.
    function noise(band, lengths, factor, stretch, dB,   edge, ring, octaves, i, low, step) {
      split(band, edge, "-")
      octaves = split(lengths, ring, ">") == 1 ? 1 : int(log(edge[2] / edge[1]) / log(2) + 0.5)
      step = (edge[2] / edge[1]) ^ (1 / octaves)
      for (i = 0; i < octaves; i++) {
        low = factor * edge[1] * step ^ i
        set_length(stretch * ring[1] * (octaves == 1 ? 1 : (ring[2] / ring[1]) ^ (i / (octaves - 1))))
        emit("\"$work/noise.wav\"", sprintf("trim %.3f %.4f highpass %.0f lowpass %.0f", 50 * chance(), whole, low, low * step) fade(), dB)
      }
    }

    # An object that is hit: the higher a partial tone, the quieter and shorter it is.
    function struck(thing, what, length_, factor, dB,   ratio, n, i) {
      n = split(partials[thing], ratio, " ")
      for (i = 1; i <= n; i++) {
        set_length(length_ / ratio[i] ^ 0.7)
        emit("-n", "synth " whole " sine " pitch(what, factor * (i > 1 ? near(ratio[i], 0.01) : 1)) fade(), dB - 2.5 * (i - 1))
      }
    }

    # A voice that says one or two vowels. High voices get the resonances of a small head.
    function voice(what, length_, factor, dB,   vowel, peak, n, i, head, shape) {
      set_length(length_); whole = seconds
      head = (pitch(what, factor) / 300) ^ 0.35
      n = split(entry(option["says"]), vowel, ">")
      for (i = 1; i <= n; i++) {
        split(vowels[vowel[i]], peak, " ")
        shape = sprintf(" fade h %.3f %.4f %.4f", option["rise"] + 0.02, seconds, seconds * 0.4)
        if (n == 2) shape = shape " fade t " (i == 1 ? "0 " seconds " " seconds : seconds)
        emit("-n", sprintf("synth %.4f saw %s highpass 150 highpass 150 equalizer %.0f 6q 22 equalizer %.0f 7q 20 equalizer %.0f 7q 16 lowpass 7000", \
                           seconds, pitch(what, factor), peak[1] * head, peak[2] * head, peak[3] * head) shape, dB)
      }
    }

    # One line of a recipe: KIND WHAT SECONDS DECIBEL [OPTION VALUE]…
    function layer(word, n, tune, stretch,   i, kind, what, factor, dB, at) {
      split("", option); option["rise"] = 0.001; option["says"] = "a"; option["wave"] = "sine"; option["times"] = 1
      for (i = 5; i < n; i += 2) {
        if (word[i] !~ /^(at|rise|hold|times|within|rough|wobble|says|wave)$/) fail("there is no option called " word[i])
        option[word[i]] = word[i + 1]
      }
      option["hold"] *= stretch; at = option["at"] * stretch
      kind = word[1]; what = entry(word[2])
      for (i = 0; i < option["times"]; i++) {
        option["at"] = at + option["within"] * stretch * (i + chance()) / option["times"]
        factor = near(2 ^ (tune / 12), option["times"] > 1 ? 0.3 : 0.04)
        dB = word[4] + set("vary", 1) * (2 * chance() - 1) - 12 * i / option["times"]
        if (kind == "noise")         noise(what, entry(word[3]), factor, stretch, dB)
        else if (kind in partials)   struck(kind, what, entry(word[3]) * stretch, factor, dB)
        else if (kind == "voice")    voice(what, entry(word[3]) * stretch, factor, dB)
        else if (kind ~ /^(tone|pluck)$/) {
          set_length(entry(word[3]) * stretch)
          emit("-n", "synth " whole " " (kind == "tone" ? option["wave"] : kind) " " pitch(what, factor) fade(), dB)
        }
        else fail("there is no layer called " kind)
      }
    }

    # Reads a recipe and those that it builds on ("like"). Called with take 0, it only collects the settings; those of
    # the recipe itself override inherited ones. Called with other takes, it creates the layers.
    function read_recipe(name, tune, stretch, depth,   file, line, word, n, lines) {
      file = folder "/" name ".txt"
      while ((getline line < file) > 0) {
        lines++
        sub(/(^| )#.*/, "", line)
        n = split(line, word, " ")
        if (n == 0) continue
        if (word[1] == "like") read_recipe(word[2], tune + word[3], stretch * (n > 3 ? word[4] : 1), depth + 1)
        else if (word[1] !~ /^(loud|takes|vary|play|length|drive|room|sox)$/) { if (take) layer(word, n, tune, stretch) }
        else if (!take && (!(word[1] in settings) || depth <= set_at[word[1]])) {
          sub(/^ *[a-z]+ +/, "", line)
          settings[word[1]] = line; set_at[word[1]] = depth
        }
      }
      close(file)
      if (!lines) fail("there is no recipe called " name)
    }

    BEGIN {
      tables()
      read_recipe(recipe, 0, 1, 0)
      if (!(set("loud") in loudness)) fail("its loudness is none of those in loudness.txt")
      room = set("room", 12)
      for (take = 1; take <= set("takes", 1); take++) {
        output = recipe "-" take; count = 0; mix = ""
        set_seed(recipe)
        read_recipe(recipe, 0, 1, 0)
        print "sox -m \"$work/silence.wav\"" mix " -t sox \"$work/" output "\""
        print "finish", output, loudness[set("loud")], set("play", "once"), set("length", 0), "highpass 45", set("sox"), \
              "gain -n -3", (set("drive") ? "overdrive " set("drive") " 0" : ""), "pad 0 1 reverb " room " 60 " room " 0"
        clips = clips (take > 1 ? ", " : "") "\"" output ".ogg\""
      }
      printf "echo \047{ \"clips\": [%s], \"volume\": [%s], \"pitch\": [%s] }\047 > \"$out/%s.json\"\n", clips, \
             (set("play", "once") == "once" ? "0.5, 0.75" : "0.62, 0.62"), (set("play", "once") == "once" ? "0.95, 1.05" : "1, 1"), recipe
    }'
}

# Prints how loud a file sounds to people, in dB: its loudest tenth of a second or, with "RMS lev", its average.
measure_loudness() {
  sox "$1" -n gain -12 pad 0.6 0.1 biquad 1.53512 -2.69170 1.19839 1 -1.69066 0.73248 biquad 1 -2 1 1 -1.99005 0.99007 \
    stats -w 0.1 2>&1 | awk -v row="${2:-RMS Pk}" 'index($0, row) { print $4 + 12 }'
}

# Prints the sox effects that change the loudness of a file from $2 to $3. Peaks that would clip are limited.
loudness_effects() {
  sox "$1" -n stats 2>&1 | awk -v from="$2" -v to="$3" '/^Pk lev/ {
    over = $4 + to - from + 1
    if (over > 0) printf "gain -n gain -l %.2f gain -1", over; else printf "gain %.2f", to - from }'
}

# Finishes a take: applies the effects of the whole sound, its length and its loudness.
finish() {
  local name=$1 loudness=$2 play=$3 length=$4 file=$work/$1 end=() rest=0
  sox "$file" -t sox "$file.all" "${@:5}"
  case $play in
    loop)  # the sound after the cut fades out over the beginning, so that the loop has no gap
      sox -m -v 1 "|sox '$file.all' -p trim 0.1 $length fade q 0.2" \
                 -v 1 "|sox '$file.all' -p trim $(awk "BEGIN { print 0.1 + $length }") 0.2 fade q 0 0.2 0.2" -t sox "$file.cut" ;;
    repeat) sox "$file.all" -t sox "$file.cut" trim 0 "$length" fade h 0.003 "$length" 0.02 ;;
    *)      mv "$file.all" "$file.cut"; end=(reverse silence 1 0.001 -60d fade h 0.01 reverse) ;;
  esac
  sox "$file.cut" -t sox "$file.end" $(loudness_effects "$file.cut" "$(measure_loudness "$file.cut")" "$loudness") "${end[@]}"
  # The game may play a clip up to 5 % slower, but removes it after its normal length. Silence at the end keeps the sound
  # itself from being cut off.
  if [[ $play == once ]]; then rest=$(soxi -D "$file.end" | awk '{ print 0.055 * $1 }'); fi
  sox "$file.end" -C 3 "$out/$name.ogg" pad 0 "$rest" rate 32000
}

# Renders a music track from its parts, each of which starts at a given second.
track() {
  local name=$1 class=$2 length=$3 file=$work/$1 parts=()
  shift 3
  while (($#)); do
    if abc2midi "$assets/music/$1.abc" -o "$file.mid" | grep -A1 "^Error\|^Warning" >&2; then return 1; fi
    fluidsynth -niq -g 0.6 -r 48000 -o synth.chorus.active=0 -F "$file.wav" "$font" "$file.mid" > "$file.log" 2>&1
    sox "$file.wav" -t sox "$file.$1" pad "$(awk "BEGIN { print $2 + 0.02 }")"  # so that the first note isn't cut off
    parts+=(-v 1 "$file.$1")
    shift 2
  done
  sox -m "$work/silence.wav" "${parts[@]}" -t sox "$file.all"
  if [[ $class == music ]]; then  # the last notes fade out over the beginning of the next repetition
    sox -m -v 1 "|sox '$file.all' -p trim 0 $length" -v 1 "|sox '$file.all' -p trim $length" -t sox "$file.cut"
  else
    sox "$file.all" -t sox "$file.cut" pad 0 "$length" trim 0 "$length" fade h 0 "$length" 1
  fi
  sox "$file.cut" -C 3 "$out/$name.ogg" $(loudness_effects "$file.cut" "$(measure_loudness "$file.cut" "RMS lev")" "$(awk "\$1 == \"$class\" { print \$2 }" "$assets/sounds/loudness.txt")")
}

render() {
  local row
  if row=$(grep "^$1 " "$assets/music/tracks.txt"); then track $row
  else commands "$1" > "$work/$1.sh"; bash -eu "$work/$1.sh"
  fi
}
export -f commands measure_loudness loudness_effects finish track render

sox -n -r 48000 "$work/noise.wav" synth 60 pinknoise
sox -n -r 48000 "$work/silence.wav" trim 0 0.01
printf '%s\n' "${@:3}" | xargs -P "$(nproc)" -I{} bash -euo pipefail -c 'render {}; echo {}'
