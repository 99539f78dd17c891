// The developers' lines: over the picture of any scene, everything that is Sketched draws what it would tell
// those who make levels.
#pragma once

#include "engine/object/one.h"
#include "engine/render/renderer.h"

namespace quill {

class Sketches final : public Renderer, public One<Sketches> {
 public:
  static void Show(bool shown);  // through all scenes
  static bool AreShown() { return Instance(); }

  bool OnScreen() const override { return true; }
  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
};

}  // namespace quill
