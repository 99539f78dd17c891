// Hands finished draw lists to OpenGL ES. Nothing else but Texture and Screen knows of it.
#pragma once

#include "engine/data/affine.h"
#include "engine/data/color.h"
#include "engine/render/draw_list.h"

namespace quill {

class Painter {
 public:
  // `toView` takes drawn points to the view, which reaches from -1 to 1 both ways. No target: the screen.
  static void Paint(const DrawList& list, const Affine& toView, const Texture* target);
  static void Clear(const Color& premultiplied, const Texture* target);
  static int DrawCalls();  // of the last frame
  static void EndFrame();
  static void Forget();  // the graphics memory goes or has gone, and all that it held

 private:
  static void Aim(const Texture* target);
  static void Prepare();
  static void Upload(const DrawList& list);
  static void LookFrom(const Affine& toView);
  static void Draw(const DrawList::Batch& batch, std::size_t endIndex);
};

}  // namespace quill
