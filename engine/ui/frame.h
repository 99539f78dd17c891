// The rectangle of an interface element, hung on its parent's rectangle. In a template, the object's "at" is
// the place of the pivot as seen from the anchor:
//
//   "PlayBtn": { "at": [-32, 40], "fields": { "UiFrame": { "anchor": "lower right", "pivot": [1, 0],
//                                                            "size": [520, 136] } } }
//
// Moving the object moves the frame and the other way round, so both can be tweened.
#pragma once

#include <array>
#include <optional>

#include "engine/object/event.h"
#include "engine/object/fields.h"
#include "engine/object/scene_object.h"

namespace quill {

// Which part of the parent's rectangle the frame follows: a point, or a span that it stretches with.
// Written "center", "left", "upper right", "stretch", "stretch left" (full height at the left edge),
// "stretch top"; or as numbers: [x, y], [[x0, y0], [x1, y1]].
struct Anchors {
  Vec2 min{0.5, 0.5};
  Vec2 max{0.5, 0.5};
  bool operator==(const Anchors&) const = default;
};

class UiFrame final : public Component {
 public:
  static void Describe(Type<UiFrame>& type);

  // Place of the pivot, seen from the anchor.
  Vec2 Position() const;
  void SetPosition(Vec2 position);

  Vec2 Size() const;
  void SetSize(Vec2 size);
  // By how much the frame is larger than the span between its anchors.
  Vec2 SizeDifference() const { return size; }
  void SetSizeDifference(Vec2 difference);

  // Corners seen from the anchors': the lower left one and the upper right one.
  Vec2 LowerOffset() const;
  Vec2 UpperOffset() const;
  void SetOffsets(Vec2 lower, Vec2 upper);

  const Anchors& GetAnchors() const { return anchor; }
  void SetAnchors(const Anchors& anchors);  // the frame moves with them
  Vec2 Pivot() const { return pivot; }
  void SetPivot(Vec2 pivot);

  // The rectangle around the object's own origin, which is the pivot.
  Rect LocalRect() const;
  // Lower left, upper left, upper right, lower right.
  std::array<Vec2, 4> WorldCorners() const;
  bool ContainsWorld(Vec2 point) const;

  UiFrame* ParentFrame() const;

  // Takes the parent's present rectangle over, and tells the frames below.
  void Refresh();

  Event<> resized;

  void OnCreate() override { Refresh(); }
  void OnParentChanged() override;

 private:
  void TakeMovesOver() const;
  Vec2 AnchorPoint() const;  // in the parent's own coordinates
  void Place();

  Anchors anchor;
  Vec2 pivot{0.5, 0.5};
  Vec2 size{100, 100};                   // beyond the span between the anchors
  mutable std::optional<Vec2> position;  // nothing until the frame is first placed
  mutable Vec2 placedAt;                 // where it last put its object
  Vec2 lastSize{-1, -1};
  const SceneObject* hangsOn = nullptr;
};

template <>
struct FieldTraits<Anchors> {
  static void Read(const Json& value, Anchors& field, ReadContext& context);
  static void Copy(const Anchors& from, Anchors& to, const CopyContext&) { to = from; }
};

}  // namespace quill
