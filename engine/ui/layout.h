// Components that position their child frames in rows, columns or grids, or fit a frame to its content. A
// layout updates when its frame or its children change; Rebuild() updates it immediately.
#pragma once

#include <array>

#include "engine/data/names.h"
#include "engine/ui/frame.h"

namespace quill {

// Options for a child of a layout. A negative value means that nothing is specified.
class LayoutElement final : public Component {
 public:
  static void Describe(Type<LayoutElement>& type);
  Vec2 minSize{-1, -1};   // accepted in templates, but without effect
  Vec2 flexible{-1, -1};  // share of the remaining space
  bool ignored = false;
};

NAMED_ENUM(LayoutAlign, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
           LowerCenter, LowerRight)

class LayoutGroup : public Component {
 public:
  static void Describe(Type<LayoutGroup>& type);

  std::array<double, 4> padding{};  // left, top, right, bottom
  LayoutAlign align = LayoutAlign::UpperLeft;

  // Immediately lays out the object's descendants, then the object itself.
  static void Rebuild(SceneObject& object);
  virtual void Arrange() = 0;
  virtual Vec2 ContentSize() const = 0;  // the size needed to show all children, padding included

  void OnEnable() override;
  void OnLateFrame() override;  // calls Arrange() if something has changed

 protected:
  UiFrame& Frame() const;
  std::vector<UiFrame*> Items() const;  // active children that aren't ignored
  double PaddingX() const { return padding[0] + padding[2]; }
  double PaddingY() const { return padding[1] + padding[3]; }
  Vec2 AlignmentFraction() const;                 // 0 is left or top, 1 is right or bottom
  void Put(UiFrame& item, Vec2 upperLeft) const;  // relative to the group's upper left corner, y down

  virtual std::size_t Fingerprint() const;  // changes when the children must be arranged again

 private:
  std::size_t arrangedFingerprint = 0;
};

// A row, or a column if `vertical` is set.
class StackLayout final : public LayoutGroup {
 public:
  static void Describe(Type<StackLayout>& type);
  bool vertical = false;
  double spacing = 0;
  bool stretchAcross = false;  // children get the row's height or the column's width
  bool stretchAlong = false;   // children share the remaining space
  void Arrange() override;
  Vec2 ContentSize() const override;

 private:
  void Stretch(const std::vector<UiFrame*>& items) const;
};

NAMED_ENUM(GridConstraint, Flexible, FixedColumns, FixedRows)

class GridLayout : public LayoutGroup {
 public:
  static void Describe(Type<GridLayout>& type);
  Vec2 cellSize{100, 100};
  Vec2 spacing;
  GridConstraint constraint = GridConstraint::Flexible;
  int constraintCount = 2;
  bool vertical = false;  // fills column by column
  void Arrange() override;
  Vec2 ContentSize() const override;

 private:
  int Columns(int count) const;
};

// Centers an icon and a text next to it as a group. The text gets the width that the icon leaves.
class IconRow final : public LayoutGroup {
 public:
  static void Describe(Type<IconRow>& type);
  double gap = 10;
  void Arrange() override;
  Vec2 ContentSize() const override { return Frame().Size(); }

 protected:
  std::size_t Fingerprint() const override;
};

// Makes its frame as large as the content of its layout group or label. When the parent is resized, it first
// restores the size from the template, because the number of columns in a grid depends on it.
class ContentFitter final : public Component {
 public:
  static void Describe(Type<ContentFitter>& type);
  bool fitWidth = false;
  bool fitHeight = true;
  void Fit();
  void OnEnable() override { Fit(); }
  void OnLateFrame() override { Fit(); }

 private:
  std::optional<Vec2> written;
  Vec2 parentSize;  // at the last Fit()
};

}  // namespace quill
