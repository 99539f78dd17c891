// Canvas: the sheet on which interface elements are drawn. A screen canvas is 1200 units high, or 2133 wide
// on screens narrower than 16:9.
#pragma once

#include "engine/data/names.h"
#include "engine/render/renderer.h"

namespace quill {

class UiFrame;

// Screen: above all cameras' pictures; its world units are pixels. Camera: fills the main camera's view and
// stands in the world, among the sprites. World: stays where it is put.
NAMED_ENUM(CanvasMode, Screen, Camera, World)

// A canvas below another one only gives its elements an order of their own.
class Canvas final : public Renderer {
 public:
  static void Describe(Type<Canvas>& type);

  CanvasMode mode = CanvasMode::Screen;  // of the topmost canvas
  bool touchable = true;                 // hears fingers

  static Vec2 UnitsFor(Vec2 pixels);  // a screen's size in units

  // From pixels of the screen to the world in which the canvas stands, and back.
  Vec2 ToWorld(Vec2 pixels) const;
  Vec2 ToPixels(Vec2 world) const;

  Canvas& Root() const;
  void Refresh();  // fits the topmost canvas to the screen

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
  bool OnScreen() const override;
  bool HoldsRenderers() const override { return true; }

  void OnCreate() override;
  void OnLateFrame() override { Refresh(); }

 private:
  Affine fitted;  // where it last put its object
};

}  // namespace quill
