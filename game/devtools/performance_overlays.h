// Text overlays with performance statistics.
#pragma once

#include "engine/object/component.h"
#include "engine/time/frame_rate.h"

namespace quill {

// Frame rate and number of draw calls.
class ProfilerRecorder final : public Component {
 public:
  void OnFrame() override;

 private:
  FrameRate rate;
};

// Number of objects in the scene.
class ProfilerDebugger final : public Component {
 public:
  static inline bool AdvancedStats = false;  // also count the engine's objects
  void OnFrame() override;

 private:
  double nextUpdateTime = 0;
};

}  // namespace quill
