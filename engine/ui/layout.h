// Components that place the frames below them: rows, columns, grids, and frames as large as their content.
// A layout runs again when its frame or its children change; Rebuild does it at once.
#pragma once

#include <array>

#include "engine/data/names.h"
#include "engine/ui/frame.h"

namespace quill {

// What an element tells the layout above it. Negative: no wish.
class LayoutElement final : public Component {
 public:
  static void Describe(Type<LayoutElement>& type);
  Vec2 minSize{-1, -1};
  Vec2 flexible{-1, -1};  // its share of the room that is left
  bool ignored = false;
};

NAMED_ENUM(LayoutAlign, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
           LowerCenter, LowerRight)

class LayoutGroup : public Component {
 public:
  static void Describe(Type<LayoutGroup>& type);

  std::array<double, 4> padding{};  // left, top, right, bottom
  LayoutAlign align = LayoutAlign::UpperLeft;

  // Places the children now, those of layouts below first.
  static void Rebuild(SceneObject& object);
  virtual void Arrange() = 0;
  virtual Vec2 ContentSize() const = 0;  // that would show all, padding included

  void OnEnable() override;
  void OnLateFrame() override;  // runs when something changed

 protected:
  UiFrame& Frame() const;
  std::vector<UiFrame*> Items() const;  // active, not ignored
  double PaddingX() const { return padding[0] + padding[2]; }
  double PaddingY() const { return padding[1] + padding[3]; }
  Vec2 AlignShare() const;                        // 0 left or top, 1 right or bottom
  void Put(UiFrame& item, Vec2 upperLeft) const;  // seen from the group's upper left corner, y down

  virtual std::size_t Fingerprint() const;  // changes when the children have to be placed anew

 private:
  std::size_t arranged = 0;
};

// A row, or a column with vertical on.
class StackLayout final : public LayoutGroup {
 public:
  static void Describe(Type<StackLayout>& type);
  bool vertical = false;
  double spacing = 0;
  bool stretchAcross = false;  // children as high as a row, as wide as a column
  bool stretchAlong = false;   // children share the room that is left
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
  bool vertical = false;  // fills columns first
  void Arrange() override;
  Vec2 ContentSize() const override;

 private:
  int Columns(int count) const;
};

// A picture and a text beside it, together in the middle. The text gets the room that the picture leaves.
class IconRow final : public LayoutGroup {
 public:
  static void Describe(Type<IconRow>& type);
  double gap = 10;
  void Arrange() override;
  Vec2 ContentSize() const override { return Frame().Size(); }

 protected:
  std::size_t Fingerprint() const override;
};

// Makes its frame as large as its layout group's content or its label's text. The size that was written is
// the room that a grid may fill with columns.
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
  Vec2 parentSize;  // for which it fits
};

}  // namespace quill
