// Renders finished draw lists with OpenGL ES. Only Painter, Screen, Texture and DrawFrame call OpenGL.
#pragma once

#include "engine/data/affine.h"
#include "engine/data/color.h"
#include "engine/render/draw_list.h"

namespace quill {

class Painter {
 public:
  // `toView` transforms drawn points to view coordinates, -1 to 1 on both axes. Without a target, paints on
  // the screen.
  static void Paint(const DrawList& list, const Affine& toView, const Texture* target);
  static void Clear(const Color& premultiplied, const Texture* target);
  static int DrawCalls();  // of the last frame
  static void EndFrame();
  static void Forget();  // forgets everything in graphics memory when the OpenGL context is lost

 private:
  static void BindTarget(const Texture* target);
  static void EnsureInitialized();
  static void Upload(const DrawList& list);
  static void SetView(const Affine& toView);
  static void Draw(const DrawList::Batch& batch, std::size_t endIndex);
};

}  // namespace quill
