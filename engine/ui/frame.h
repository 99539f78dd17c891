// The rectangle of an interface element, positioned relative to its parent's. In a template, the object's
// "at" is the position of the frame's pivot relative to its anchor:
//
//   "PlayBtn": { "at": [-32, 40], "fields": { "UiFrame": { "anchor": "lower right", "pivot": [1, 0],
//                                                            "size": [520, 136] } } }
//
// Moving the object moves the frame and vice versa, so both can be tweened.
#pragma once

#include <array>
#include <optional>

#include "engine/object/event.h"
#include "engine/object/fields.h"
#include "engine/object/scene_object.h"

namespace quill {

// The part of the parent's rectangle that the frame follows: a point, or a span with which it stretches.
// Written "center", "left", "upper right", "stretch", "stretch upper", "stretch left" (full height at the
// left edge); or as numbers: [x, y], [[x0, y0], [x1, y1]].
struct Anchors {
  Vec2 min{0.5, 0.5};
  Vec2 max{0.5, 0.5};
  bool operator==(const Anchors&) const = default;
};

class UiFrame final : public Component {
 public:
  static void Describe(Type<UiFrame>& type);

  // The position of the pivot, relative to the anchor.
  Vec2 Position() const;
  void SetPosition(Vec2 position);

  Vec2 Size() const;
  void SetSize(Vec2 size);
  // How much larger the frame is than the span between its anchors.
  Vec2 SizeBeyondAnchors() const { return size; }
  void SetSizeBeyondAnchors(Vec2 difference);

  // The lower left and upper right corners, relative to the same corners of the span between the anchors.
  Vec2 LowerLeftOffset() const;
  Vec2 UpperRightOffset() const;
  void SetOffsets(Vec2 lower, Vec2 upper);

  const Anchors& GetAnchors() const { return anchor; }
  void SetAnchors(const Anchors& anchors);  // the frame moves with them
  Vec2 Pivot() const { return pivot; }
  void SetPivot(Vec2 pivot);

  // In the object's own coordinates, with the pivot as origin.
  Rect LocalRect() const;
  // In this order: lower left, upper left, upper right, lower right.
  std::array<Vec2, 4> WorldCorners() const;
  bool ContainsWorld(Vec2 point) const;

  UiFrame* ParentFrame() const;

  // Adapts the frame to the parent's current rectangle. If its size changes, adapts the frames below.
  void AdaptToParent();

  Event<> resized;

  void OnCreate() override { AdaptToParent(); }
  void OnParentChanged() override;

 private:
  void UpdatePositionFromObject() const;
  Vec2 AnchorPoint() const;  // in the parent's coordinates
  void Place();

  Anchors anchor;
  Vec2 pivot{0.5, 0.5};
  Vec2 size{100, 100};                   // see SizeBeyondAnchors()
  mutable std::optional<Vec2> position;  // empty until the frame is first placed
  mutable Vec2 placedAt;                 // the object's position set by Place(), to detect moves by others
  Vec2 lastSize{-1, -1};
  const SceneObject* lastParent = nullptr;
};

template <>
struct FieldTraits<Anchors> {
  static void Read(const Json& value, Anchors& field, ReadContext& context);
  static void Copy(const Anchors& from, Anchors& to, const CopyContext&) { to = from; }
};

}  // namespace quill
