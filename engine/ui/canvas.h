// A Canvas is the root of interface elements and draws them. A screen canvas is 1200 units high or, on
// screens narrower than 16:9, 2133 units wide.
#pragma once

#include "engine/data/names.h"
#include "engine/render/renderer.h"

namespace quill {

class UiFrame;

// Screen: drawn above what all cameras show; its world units are pixels. Camera: fills the main camera's view
// and is sorted among the sprites. World: stays where it is placed.
NAMED_ENUM(CanvasMode, Screen, Camera, World)

// A canvas nested in another canvas only gives its elements their own drawing order.
class Canvas final : public Renderer {
 public:
  static void Describe(Type<Canvas>& type);

  CanvasMode mode = CanvasMode::Screen;  // ignored if this canvas is nested in another one
  bool touchable = true;                 // receives touches

  static Vec2 UnitsFor(Vec2 pixels);  // converts a screen size from pixels to units

  // Convert between screen pixels and the world coordinates in which the canvas stands.
  Vec2 ToWorld(Vec2 pixels) const;
  Vec2 ToPixels(Vec2 world) const;

  Canvas& Root() const;
  void Refresh();  // fits the canvas to the screen, unless it is nested or in World mode

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  bool IsInScreenSpace() const override;
  bool HoldsRenderers() const override { return true; }

  void OnCreate() override;
  void OnLateFrame() override { Refresh(); }

 private:
  Affine fitted;  // the transform that Refresh() last set
};

}  // namespace quill
