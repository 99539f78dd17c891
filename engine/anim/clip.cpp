#include "engine/anim/clip.h"

#include <algorithm>
#include <cmath>

namespace quill {

namespace {

constexpr double fadeBetweenEntries = 0.1;
constexpr double tiny = 1e-9;

double Wrapped(double time, double length) {
  const double rest = std::fmod(time, length);
  return rest < 0 ? rest + length : rest;
}

}  // namespace

void Mix(const Channels& channels, const FigurePose& from, FigurePose& to, double share) {
  for (std::size_t i = 0; i < channels.size(); ++i) {
    double a = from[i], b = to[i];
    if (std::isnan(a) && std::isnan(b)) continue;
    if (channels[i].IsDiscrete()) {
      if (share < 0.5) to[i] = a;
      continue;
    }
    if (std::isnan(a)) a = channels[i].Neutral();
    if (std::isnan(b)) b = channels[i].Neutral();
    to[i] = a + (b - a) * share;
  }
}

double Clip::WrapTime(double time) const {
  return loops ? Wrapped(time, length) : std::clamp(time, 0.0, length);
}

void Clip::Apply(double time, FigurePose& pose, const Channels& channels) const {
  time = WrapTime(time);
  for (const std::vector<Entry>& row : bases) {
    std::size_t i = row.size() - 1;
    while (i > 0 && row[i].start > time + tiny) --i;
    const double since = time - row[i].start;
    if (i == 0 || row[i].cuts || since >= fadeBetweenEntries) {
      ApplyBaseClip(row[i], time, pose, channels);
      continue;
    }
    FigurePose before(channels.size(), unset), now(channels.size(), unset);
    ApplyBaseClip(row[i - 1], time, before, channels);
    ApplyBaseClip(row[i], time, now, channels);
    Mix(channels, before, now, since / fadeBetweenEntries);
    for (std::size_t c = 0; c < now.size(); ++c)
      if (!std::isnan(now[c])) pose[c] = now[c];
  }
  for (const ChannelTrack& line : tracks) {
    const double when = line.oppositePhase ? Wrapped(time + length / 2, length) : time;
    const double value = line.track.ValueAt(when, length, loops);
    if (!std::isnan(value)) pose[line.channel] = value;
  }
}

void Clip::ApplyBaseClip(const Entry& entry, double time, FigurePose& pose, const Channels& channels) const {
  const Clip& clip = *entry.clip;
  double when = time - entry.start;
  if (clip.travel > 0 && rootXTrack >= 0) {
    // Choose the time by the distance covered, so that feet don't slide.
    const Track& root = tracks[rootXTrack].track;
    when = std::abs(root.ValueAt(time, length, false) - root.ValueAt(entry.start, length, false)) /
           clip.travel * clip.length;
  }
  clip.Apply(when, pose, channels);
}

}  // namespace quill
