// The debug overlay: calls `Sketch` on every `Sketched` object and draws the result on top of any scene.
#pragma once

#include "engine/object/singleton.h"
#include "engine/render/renderer.h"

namespace quill {

class Sketches final : public Renderer, public Singleton<Sketches> {
 public:
  static void Show(bool shown);  // stays on across scenes
  static bool AreShown() { return Instance(); }

  bool OnScreen() const override { return true; }
  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
};

}  // namespace quill
