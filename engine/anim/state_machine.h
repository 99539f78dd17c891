// Runs a figure's animator: parameters choose states, states play clips, and the result is a pose.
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

  // Advances all layers and computes the pose. Method calls and state changes are only collected; the caller
  // handles them afterwards.
  void Advance(double seconds);
  // Computes the pose of the current states, without evaluating rules, advancing time or collecting calls.
  void ComputePose();

  void Play(int layer, int state, double from);

  std::vector<double> parameters;
  FigurePose pose;
  std::vector<const ClipCall*> calls;
  std::vector<Change> changes;

  struct Layer {
    int state = 0;
    const Clip* clip = nullptr;  // the one playing, or the one with the most weight in a blend
    double time = 0;
    int loops = 0;                     // completed so far
    double fade = 0, sinceChange = 0;  // seconds
    bool fresh = true;                 // the current state hasn't played yet
    FigurePose last, old;              // the current pose, and the one to fade from
  };
  std::vector<Layer> layers;
  const FigureFile& file;

  double ClipLength(int layer) const;

  // Chooses one of several clips at random. Tests replace it.
  static int (*pick)(int count);

 private:
  const Clip* DominantClip(const AnimatorState& state) const;  // the clip with the most weight in a blend
  void ChangeStateByRules(int layer);
  void AdvanceTime(int layer, double seconds);
  void CollectClipCalls(const Clip& clip, double before, double after, bool includesBefore);
  void PoseLayer(int layer);
  void CombineLayers();

  std::vector<int> taken;  // triggers that rules have used; reset once all layers have seen them
};

}  // namespace quill
