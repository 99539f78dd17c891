#include "engine/anim/track.h"

#include <cmath>
#include <stdexcept>

#include "engine/data/number.h"

namespace quill {

namespace {

constexpr double overshoot = 1.9;

// The slope at a key, from the slopes on both sides: their harmonic mean, or 0 where the direction changes.
double KeySlope(double p, double q) { return p * q <= 0 ? 0 : 2 * p * q / (p + q); }

double ParseTime(std::string_view text) {
  const auto time = ReadNumber(text);
  if (!time) throw std::runtime_error("\"" + std::string(text) + "\" is not a time");
  return *time;
}

}  // namespace

double Track::SlopeAfterKey(std::size_t from) const {
  const Key &a = keys[from], &b = keys[from + 1];
  const double slope = (b.value - a.value) / (b.time - a.time);
  return std::isnan(slope) ? 0 : slope;
}

Track::Track(const Json& text, bool jumps, const Number& number) : jumps(jumps) {
  if (text.is_number()) {
    keys.push_back({0, text.get<double>(), Interpolation::Smooth});
    return;
  }
  std::string_view rest = text.get_ref<const std::string&>();
  while (!rest.empty()) {
    const auto end = std::min(rest.find(' '), rest.size());
    std::string_view word = rest.substr(0, end);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    if (word.empty()) continue;
    if (word == "...") {
      repeats = true;
      continue;
    }
    Key key{0, 0, Interpolation::Smooth};
    if (const auto colon = word.find(':'); colon != std::string_view::npos) {
      key.time = ParseTime(word.substr(0, colon));
      word.remove_prefix(colon + 1);
    }
    constexpr std::string_view marks = "/<>^|";
    if (const auto mark = word.empty() ? std::string_view::npos : marks.find(word.back());
        mark != std::string_view::npos) {
      key.interpolation = static_cast<Interpolation>(mark + 1);
      word.remove_suffix(1);
    }
    key.value = word == "-" ? unset : number(word);
    if (!keys.empty() && key.time <= keys.back().time) throw std::runtime_error("keys out of order");
    keys.push_back(key);
  }
  if (keys.empty()) throw std::runtime_error("a track without keys");
  if (keys.size() < 2) return;
  for (std::size_t i = 1; i + 1 < keys.size(); ++i)
    keys[i].slope = KeySlope(SlopeAfterKey(i - 1), SlopeAfterKey(i));
  loopSlope = KeySlope(SlopeAfterKey(keys.size() - 2), SlopeAfterKey(0));
}

double Track::ValueAt(double time, double clipLength, bool loops) const {
  if (keys.size() == 1) return keys[0].value;
  const double span = keys.back().time;
  if (repeats) time = std::fmod(time, span);
  if (time <= keys.front().time) return keys.front().value;
  if (time >= span) return keys.back().value;

  std::size_t next = 1;
  while (keys[next].time <= time) ++next;
  const Key &a = keys[next - 1], &b = keys[next];
  if (jumps || b.interpolation == Interpolation::Step) return a.value;
  const double length = b.time - a.time;
  const double u = (time - a.time) / length;
  const double change = b.value - a.value;
  switch (b.interpolation) {
    case Interpolation::Linear:
      return a.value + change * u;
    case Interpolation::EaseIn:
      return a.value + change * u * u;
    case Interpolation::EaseOut:
      return a.value + change * (1 - (1 - u) * (1 - u));
    case Interpolation::Overshoot: {
      const double v = u - 1;
      return a.value + change * (1 + v * v * ((overshoot + 1) * v + overshoot));
    }
    default:
      break;
  }
  const bool wraps = loops && (repeats || std::abs(span - clipLength) < 1e-6);
  const double slopeA = next == 1 && wraps ? loopSlope : a.slope;
  const double slopeB = next == keys.size() - 1 && wraps ? loopSlope : b.slope;
  const double u2 = u * u, u3 = u2 * u;
  return (2 * u3 - 3 * u2 + 1) * a.value + (u3 - 2 * u2 + u) * length * slopeA + (3 * u2 - 2 * u3) * b.value +
         (u3 - u2) * length * slopeB;
}

}  // namespace quill
