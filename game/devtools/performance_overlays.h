// Figures that tell how hard a scene is to draw and to move.
#pragma once

#include "engine/object/component.h"
#include "engine/time/frame_rate.h"

namespace quill {

// Frames a second, and how often the graphics driver was called.
class ProfilerRecorder final : public Component {
 public:
  void OnFrame() override;

 private:
  FrameRate rate;
};

// What the scene is full of.
class ProfilerDebugger final : public Component {
 public:
  static inline bool AdvancedStats = false;  // what the engine is busy with, too
  void OnFrame() override;

 private:
  double nextCount = 0;
};

}  // namespace quill
