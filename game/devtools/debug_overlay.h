// The debug overlay: calls `DrawDebug` on every `DebugDrawable` object and draws the result on top of any
// scene.
#pragma once

#include "engine/object/singleton.h"
#include "engine/render/renderer.h"

namespace quill {

class DebugOverlay final : public Renderer, public Singleton<DebugOverlay> {
 public:
  static void Show(bool shown);  // stays on across scenes
  static bool IsShown() { return Instance(); }

  bool IsInScreenSpace() const override { return true; }
  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
};

}  // namespace quill
