// Runs a figure's animator: parameters choose states, states play clips, and what comes out is one pose.
#pragma once

#include <string_view>
#include <vector>

#include "engine/anim/figure_file.h"

namespace quill {

class StateMachine {
 public:
  struct Change {
    int layer, from, to;
  };

  explicit StateMachine(const FigureFile& file);

  // Moves on and poses. Calls and changes of state are collected, for whoever runs this to act on afterwards.
  void Advance(double seconds);
  // The pose of the states as they are: no rules, no time, no calls.
  void PoseNow();

  void Play(int layer, int state, double from);

  std::vector<double> parameters;
  FigurePose pose;
  std::vector<const ClipCall*> calls;
  std::vector<Change> changes;

  struct Layer {
    int state = 0;
    const Clip* clip = nullptr;  // that the state drew, or the heaviest of those it mixes
    double time = 0;
    int loops = 0;  // that are over
    double fade = 0, sinceChange = 0;
    bool fresh = true;     // nothing played yet
    FigurePose last, old;  // old: what the state fades from
  };
  std::vector<Layer> layers;
  const FigureFile& file;

  double Length(int layer) const;

  // Which of several clips is played; tests choose themselves.
  static int (*pick)(int count);

 private:
  const Clip* Heaviest(const AnimatorState& state) const;  // of those that it mixes
  void FollowRules(int layer);
  void MoveOn(int layer, double seconds);
  void CollectCalls(const Clip& clip, double before, double after, bool fresh);
  void PoseLayer(int layer);
  void Combine();

  std::vector<int> taken;  // triggers that a rule has followed; all layers see them before they are reset
};

}  // namespace quill
