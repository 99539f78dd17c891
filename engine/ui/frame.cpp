#include "engine/ui/frame.h"

#include <sstream>

namespace quill {

COMPONENT(UiFrame);

void UiFrame::Describe(Type<UiFrame>& type) {
  type.AddFields<&UiFrame::anchor, &UiFrame::pivot, &UiFrame::size>();
  // Registered so that a copy of a frame in the scene keeps its position.
  type.AddFields<&UiFrame::position, &UiFrame::placedAt>();
}

UiFrame* UiFrame::ParentFrame() const {
  const SceneObject* parent = Object().Parent();
  return parent ? parent->Get<UiFrame>() : nullptr;
}

Vec2 UiFrame::Size() const {
  const UiFrame* parent = anchor.min == anchor.max ? nullptr : ParentFrame();
  if (!parent) return size;
  const Vec2 whole = parent->Size(), share = anchor.max - anchor.min;
  return size + Vec2{whole.x * share.x, whole.y * share.y};
}

void UiFrame::SetSize(Vec2 wanted) { SetSizeBeyondAnchors(size + wanted - Size()); }

void UiFrame::SetSizeBeyondAnchors(Vec2 difference) {
  if (size == difference) return;
  size = difference;
  AdaptToParent();
}

Vec2 UiFrame::AnchorPoint() const {
  const UiFrame* parent = ParentFrame();
  if (!parent) return {};
  const Rect whole = parent->LocalRect();
  const Vec2 at{Lerp(anchor.min.x, anchor.max.x, pivot.x), Lerp(anchor.min.y, anchor.max.y, pivot.y)};
  return {Lerp(whole.min.x, whole.max.x, at.x), Lerp(whole.min.y, whole.max.y, at.y)};
}

// Moves the frame by as much as others, such as tweens, have moved the object since it was placed.
void UiFrame::UpdatePositionFromObject() const {
  const Vec2 now = Object().LocalPosition();
  if (!position)
    position = now;
  else if (now != placedAt)
    *position += now - placedAt;
  placedAt = now;
}

Vec2 UiFrame::Position() const {
  UpdatePositionFromObject();
  return *position;
}

void UiFrame::SetPosition(Vec2 wanted) {
  UpdatePositionFromObject();
  position = wanted;
  Place();
}

void UiFrame::Place() {
  if (!ParentFrame()) return;  // the root frame belongs to a canvas, which places itself
  placedAt = AnchorPoint() + *position;
  Object().SetLocalPosition(placedAt);
}

Vec2 UiFrame::LowerLeftOffset() const {
  const Vec2 at = Position();
  return {at.x - size.x * pivot.x, at.y - size.y * pivot.y};
}

Vec2 UiFrame::UpperRightOffset() const { return LowerLeftOffset() + size; }

void UiFrame::SetOffsets(Vec2 lower, Vec2 upper) {
  UpdatePositionFromObject();
  size = upper - lower;
  position = lower + Vec2{size.x * pivot.x, size.y * pivot.y};
  AdaptToParent();
}

void UiFrame::SetAnchors(const Anchors& anchors) {
  UpdatePositionFromObject();
  anchor = anchors;
  AdaptToParent();
}

void UiFrame::SetPivot(Vec2 wanted) {
  UpdatePositionFromObject();
  pivot = wanted;
  AdaptToParent();
}

Rect UiFrame::LocalRect() const {
  const Vec2 whole = Size(), lower{-whole.x * pivot.x, -whole.y * pivot.y};
  return {lower, lower + whole};
}

std::array<Vec2, 4> UiFrame::WorldCorners() const {
  const Rect rect = LocalRect();
  const Affine& world = Object().World();
  return {world.Point(rect.min), world.Point({rect.min.x, rect.max.y}), world.Point(rect.max),
          world.Point({rect.max.x, rect.min.y})};
}

bool UiFrame::ContainsWorld(Vec2 point) const {
  return Object().World().Determinant() != 0 && LocalRect().Contains(Object().ToLocal(point));
}

void UiFrame::AdaptToParent() {
  lastParent = Object().Parent();
  UpdatePositionFromObject();
  Place();
  const Vec2 now = Size();
  if (now == lastSize) return;
  lastSize = now;
  for (const SceneObject* child : Object().Children())
    if (UiFrame* below = child->Get<UiFrame>()) below->AdaptToParent();
  resized.Raise();
}

void UiFrame::OnParentChanged() {
  if (Object().Parent() == lastParent) return;  // only an ancestor got a new parent
  lastParent = Object().Parent();
  placedAt = Object().LocalPosition();
  position = placedAt - AnchorPoint();
  AdaptToParent();
}

// --- Anchors

void FieldTraits<Anchors>::Read(const Json& value, Anchors& field, ReadContext& context) {
  if (value.is_array() && !value.empty() && value[0].is_array()) {
    FieldTraits<Vec2>::Read(value.at(0), field.min, context);
    FieldTraits<Vec2>::Read(value.at(1), field.max, context);
    return;
  }
  if (value.is_array()) {
    FieldTraits<Vec2>::Read(value, field.min, context);
    field.max = field.min;
    return;
  }
  field = {};
  bool stretches = false, hasX = false, hasY = false;
  std::istringstream words(value.get<std::string>());
  for (std::string word; words >> word;) {
    if (word == "stretch") {
      stretches = true;
    } else if (word == "left" || word == "right") {
      hasX = true;
      field.min.x = field.max.x = word == "right";
    } else if (word == "upper" || word == "lower") {
      hasY = true;
      field.min.y = field.max.y = word == "upper";
    } else if (word != "center") {
      context.Fail("\"" + word + "\" is no anchor");
    }
  }
  if (stretches && !hasX) field.min.x = 0, field.max.x = 1;
  if (stretches && !hasY) field.min.y = 0, field.max.y = 1;
}

}  // namespace quill
