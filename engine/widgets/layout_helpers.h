// Small components that fit interface elements to the screen and to each other.
#pragma once

#include <vector>

#include "engine/render/camera.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"

namespace quill {

// A grid whose cells follow its size.
class FlexibleGridLayout final : public GridLayout {
 public:
  static void Describe(Type<FlexibleGridLayout>& type);

  bool deactivateOnceSet = false;  // stays as it was first laid out
  double childAspectRation = 1;    // a cell's width by its height; 0: cells keep their size
  int fixedRows = 1;
  int fixedColumns = 1;

  void Arrange() override;

 private:
  void UpdateCellSize();
};

// Insets from the edges of the parent.
namespace RectTransformExtensions {
void SetLeft(UiFrame& rect, double left);
void SetRight(UiFrame& rect, double right);
void SetTop(UiFrame& rect, double top);
void SetBottom(UiFrame& rect, double bottom);
}  // namespace RectTransformExtensions

namespace RendererExtensions {
// Of a frame in the world: how many of its corners a camera sees; 1 when it only crosses the picture.
int CountCornersVisibleFrom(const UiFrame& rect, const Camera& camera);
}  // namespace RendererExtensions

// Draws its element only while it is on the screen.
class VisibilityController final : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Graphic> graphic;
  Ref<UiFrame> rect;
  Ref<Camera> secondaryCamera;
  bool isInside = false;
};

// Keeps an element's share of the width on wider and narrower screens.
class RectTransformAdjust final : public Component {
 public:
  static void Describe(Type<RectTransformAdjust>& type);
  double scaleCorr = 2;
  void OnStart() override;
};

// Is active as long as any of the others is.
class ActivateIfAnyActive final : public Component {
 public:
  static void Describe(Type<ActivateIfAnyActive>& type);
  void OnFrame() override;

 private:
  std::vector<Ref<SceneObject>> _anyOf;
};

}  // namespace quill
