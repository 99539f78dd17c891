// An animation clip: tracks, the base clips below them, and methods to call at certain times.
#pragma once

#include <string>
#include <vector>

#include "engine/anim/track.h"

namespace quill {

enum class Property : unsigned char { Angle, X, Y, Size, Tall, Hold, Art, Order };

// An animated property of a part. A pose has one number per channel, or `unset` when no clip sets it.
struct Channel {
  int part;
  Property property;

  bool IsDiscrete() const { return property >= Property::Art; }
  double Neutral() const { return property == Property::Size || property == Property::Tall ? 1 : 0; }
  bool operator==(const Channel&) const = default;
};

using Channels = std::vector<Channel>;
using FigurePose = std::vector<double>;

// Blends two poses into `to`. With share 0 the result is `from`, with share 1 it is `to`. Sprites and drawing
// orders switch halfway.
void Mix(const Channels& channels, const FigurePose& from, FigurePose& to, double share);

struct ClipCall {
  double time;
  std::string method;
};

class Clip {
 public:
  struct Entry {
    double start;
    const Clip* clip;
    bool cuts;  // switches without a fade
  };
  struct ChannelTrack {
    int channel;
    Track track;
    bool oppositePhase = false;  // so a far limb can repeat the near limb's movement
  };

  // Sets the channels that this clip animates and leaves the others unchanged.
  void Apply(double time, FigurePose& pose, const Channels& channels) const;
  double WrapTime(double time) const;  // wraps or clamps a time to the clip's length

  std::string name;
  double length = 1;
  bool loops = false;
  double travel = 0;                      // distance covered per loop, in rig units
  std::vector<std::vector<Entry>> bases;  // base clips; the entries of each row play one after another
  std::vector<ChannelTrack> tracks;
  int rootXTrack = -1;          // index in `tracks` of the track that moves the root, or -1
  std::vector<ClipCall> calls;  // sorted by time, including those of base clips

 private:
  void ApplyBaseClip(const Entry& entry, double time, FigurePose& pose, const Channels& channels) const;
};

}  // namespace quill
