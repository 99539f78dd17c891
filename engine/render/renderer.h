// The base class of everything drawn in a scene: sprites, meshes, lines, particles, canvases.
#pragma once

#include "engine/data/affine.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/render/material.h"

namespace quill {

class DrawList;
struct Lighting;

NAMED_ENUM(MaskInteraction, None, VisibleInside, VisibleOutside)

// The axis-aligned bounding box of `area` after `transform`.
Rect BoxOf(const Rect& area, const Affine& transform);

class Renderer : public Component {
 public:
  using Draws = void;  // marks the type for the object model, which then lists it for drawing
  static void Describe(Type<Renderer>& type);

  // Renderers with higher orders are drawn later; equal orders follow the scene tree. Inside a SortingGroup
  // the order only counts among the group's members.
  int order = 0;
  Material material;
  MaskInteraction maskInteraction = MaskInteraction::None;

  // In world units, or in pixels when IsInScreenSpace().
  virtual Rect Bounds() const = 0;
  virtual void Draw(DrawList& list) const = 0;
  // Draws the silhouette in one color and slightly offset, behind the picture: the part that sticks out looks
  // like a lit edge.
  virtual void DrawRimLight(DrawList&, const Lighting&) const {}
  // True for screen canvases and everything below them: drawn over all cameras' pictures, with positions in
  // pixels from the lower left corner.
  virtual bool IsInScreenSpace() const { return holder && holder->IsInScreenSpace(); }
  // True for a canvas. Renderers below it share its IsInScreenSpace().
  virtual bool HoldsRenderers() const { return false; }

 protected:
  // The transform to draw with: physics bodies are interpolated between their last two steps.
  Affine DrawnTransform() const;

 private:
  friend class DrawingOrder;

  const Renderer* holder = nullptr;
};

}  // namespace quill
