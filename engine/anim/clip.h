// A clip: tracks over other clips, and the methods that it calls on the way.
#pragma once

#include <string>
#include <vector>

#include "engine/anim/track.h"

namespace quill {

enum class Property : unsigned char { Angle, X, Y, Size, Tall, Hold, Art, Order };

// One moving property of one part. Poses hold a number for each, `unset` where no clip names it.
struct Channel {
  int part;
  Property property;

  bool Jumps() const { return property >= Property::Art; }
  double Neutral() const { return property == Property::Size || property == Property::Tall ? 1 : 0; }
  bool operator==(const Channel&) const = default;
};

using Channels = std::vector<Channel>;
using FigurePose = std::vector<double>;

// Moves `to` from the old pose (0) towards itself (1). Art and order switch half-way.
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
    bool cuts;  // no fade from the one before
  };
  struct Line {
    int channel;
    Track track;
    bool halfLater = false;  // a far limb that repeats the near one
  };

  // Sets what this clip moves and leaves the rest.
  void Apply(double time, FigurePose& pose, const Channels& channels) const;
  double Clock(double time) const;  // into the clip, round its loop

  std::string name;
  double length = 1;
  bool loops = false;
  double travel = 0;  // ground covered per loop
  std::vector<std::vector<Entry>> beneath;
  std::vector<Line> lines;
  int rootX = -1;               // the line that moves the whole figure along, if any
  std::vector<ClipCall> calls;  // in order of time, those of the clips beneath included

 private:
  void ApplyEntry(const Entry& entry, double time, FigurePose& pose, const Channels& channels) const;
};

}  // namespace quill
