#include "engine/ui/canvas.h"

#include "engine/data/polygon.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/graphic.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/solid_panel.h"

namespace quill {

COMPONENT(Canvas);

namespace {

constexpr double standardHeight = 1200;
constexpr double narrowWidth = 2133;

// Draws the elements of one canvas, parents before their children.
class CanvasDrawing {
 public:
  CanvasDrawing(const Canvas& canvas, UiBrush brush) : canvas(canvas), brush(brush) {}

  // Canvas groups and clip frames on the canvas's ancestors also apply.
  void Draw() {
    int clips = 0;
    bool takesMore = true;
    for (const SceneObject* each = canvas.Object().Parent(); each; each = each->Parent()) {
      if (const CanvasGroup* group = each->Get<CanvasGroup>(); group && group->Enabled() && takesMore) {
        brush.alpha *= group->alpha;
        takesMore = !group->ignoresParents;
      }
      clips += PushClip(*each);
    }
    DrawBelow(canvas.Object(), brush.alpha);
    while (clips-- > 0) brush.list.PopClip();
  }

 private:
  bool PushClip(const SceneObject& object) {
    const ClipFrame* clip = object.Get<ClipFrame>();
    const UiFrame* frame = clip && clip->Enabled() ? object.Get<UiFrame>() : nullptr;
    if (frame) brush.list.PushClip(BoxOf(frame->WorldCorners()));
    return frame;
  }

  // Ends the culling when `object` is the solid panel that caused it. Everything drawn from then on is above
  // the panel.
  void EndCulling(const SceneObject& object) const {
    const auto* panel = object.Get<SolidPanel>();
    if (panel && panel->WorldArea() == brush.list.OccludedArea()) brush.list.SetOccludedArea({});
  }

  void DrawBelow(const SceneObject& object, float alpha) {
    if (const CanvasGroup* group = object.Get<CanvasGroup>(); group && group->Enabled())
      alpha = group->alpha * (group->ignoresParents ? 1 : alpha);
    if (alpha <= 0) return;
    for (Component* each : object.Components()) {
      const auto* graphic = As<Graphic>(each);
      if (!graphic || !graphic->IsActiveAndEnabled()) continue;
      brush.alpha = alpha;
      if (brush.list.OccludedArea() != Rect{}) EndCulling(object);
      graphic->Draw(brush, object.World());
    }
    const bool clips = PushClip(object);
    for (const SceneObject* child : object.Children())
      if (child->ActiveSelf() && !child->Get<Canvas>()) DrawBelow(*child, alpha);
    if (clips) brush.list.PopClip();
  }

  const Canvas& canvas;
  UiBrush brush;
};

}  // namespace

void Canvas::Describe(Type<Canvas>& type) {
  type.InheritFrom<Renderer>();
  type.AddFields<&Canvas::mode, &Canvas::touchable>();
}

Vec2 Canvas::UnitsFor(Vec2 pixels) {
  const double aspect = pixels.x / pixels.y;
  if (aspect >= narrowWidth / standardHeight) return {standardHeight * aspect, standardHeight};
  return {narrowWidth, narrowWidth / aspect};
}

Canvas& Canvas::Root() const {
  const Canvas* root = this;
  for (const SceneObject* each = Object().Parent(); each; each = each->Parent())
    if (const Canvas* above = each->Get<Canvas>()) root = above;
  return const_cast<Canvas&>(*root);
}

void Canvas::OnCreate() {
  if (!Get<UiFrame>()) Object().Add<UiFrame>();
  Refresh();
}

void Canvas::Refresh() {
  if (mode == CanvasMode::World || &Root() != this) return;
  const Vec2 pixels = Screen::Size(), units = UnitsFor(pixels);
  Affine transform;
  if (mode == CanvasMode::Screen) {
    transform = Affine::From(pixels / 2, 0, {pixels.y / units.y, pixels.y / units.y});
  } else {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const double scale = 2 * camera->size / units.y;
    transform = Affine::From(camera->Object().Position(), camera->Object().Angle(), {scale, scale});
  }
  Get<UiFrame>()->SetSizeBeyondAnchors(units);
  if (transform == fitted) return;  // already fitted; don't undo a shake or scale animation
  fitted = transform;
  Object().SetPosition(transform.origin);
  Object().SetAngle(transform.xAxis.Angle());
  Object().SetLocalScale({transform.xAxis.Length(), transform.xAxis.Length()});
}

Vec2 Canvas::ToWorld(Vec2 pixels) const {
  const Camera* camera = IsInScreenSpace() ? nullptr : Camera::Main();
  return camera ? camera->ToWorld(pixels) : pixels;
}

Vec2 Canvas::ToPixels(Vec2 world) const {
  const Camera* camera = IsInScreenSpace() ? nullptr : Camera::Main();
  return camera ? camera->ToScreen(world) : world;
}

bool Canvas::IsInScreenSpace() const { return Root().mode == CanvasMode::Screen; }

// Practically unlimited: elements may extend beyond the canvas, and drawing invisible ones costs little.
Rect Canvas::Bounds() const { return {{-1e6, -1e6}, {1e6, 1e6}}; }

void Canvas::Draw(DrawList& list) const {
  const Camera* camera = IsInScreenSpace() ? nullptr : Camera::Main();
  UiBrush brush{list};
  brush.pixelsPerWorldUnit = camera ? Screen::Size().y / (2 * camera->size) : 1;
  brush.pixelsPerUnit = brush.pixelsPerWorldUnit * std::abs(Root().Object().WorldScale().y);
  CanvasDrawing(*this, brush).Draw();
}

}  // namespace quill
