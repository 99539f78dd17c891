// The base of everything that draws in the scene: sprites, meshes, lines, particles, canvases.
#pragma once

#include "engine/data/affine.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/material.h"

namespace quill {

class DrawList;
struct Lighting;

NAMED_ENUM(MaskInteraction, None, VisibleInside, VisibleOutside)

// The upright box around a rectangle that was turned and moved.
Rect BoxOf(const Rect& area, const Affine& place);

class Renderer : public Component {
 public:
  using Draws = void;  // tells the object model to list it for drawing
  static void Describe(Type<Renderer>& type);

  // Higher orders are drawn later. Equal ones follow the order of the objects in the scene. Inside a
  // SortingGroup orders count only among its members.
  int order = 0;
  Material material;
  MaskInteraction maskInteraction = MaskInteraction::None;

  // In the world, or in pixels when OnScreen.
  virtual Rect Bounds() const = 0;
  virtual void Draw(DrawList& list) const = 0;
  // Its shape once more in one colour, moved: what shows beside the picture is an edge of light.
  virtual void DrawEdge(DrawList&, const Lighting&) const {}
  // Drawn above all cameras' pictures, in pixels from the lower left corner: screen canvases and what they
  // hold.
  virtual bool OnScreen() const { return holder && holder->OnScreen(); }
  virtual bool HoldsRenderers() const { return false; }  // those below it go where it goes: a canvas

 protected:
  // Where the object is drawn now: bodies move between their last two steps.
  Affine Place() const;

 private:
  friend class DrawingOrder;

  const Renderer* holder = nullptr;
};

}  // namespace quill
