#include "engine/render/frame_drawer.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <limits>
#include <optional>
#include <span>

#include "engine/assets/scenes.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/render/drawing_order.h"
#include "engine/render/painter.h"
#include "engine/render/renderer.h"
#include "engine/render/screen.h"
#include "engine/render/solid_area.h"
#include "engine/render/sorting_group.h"
#include "engine/render/sprite.h"
#include "engine/render/sprite_mask.h"
#include "engine/render/texture.h"

namespace quill {

namespace {

void SetMaskFor(const Renderer& renderer, DrawList& list) {
  if (renderer.maskInteraction == MaskInteraction::None) return list.EndMask();
  std::vector<Polygon> shapes;
  for (const SpriteMask* mask : DrawingOrder::Masks())
    if (mask->Covers(renderer)) mask->AddShapes(shapes);
  list.SetMask(std::move(shapes), renderer.maskInteraction == MaskInteraction::VisibleInside);
}

using Entries = std::vector<DrawingOrder::Entry>;
using Parts = std::span<const DrawingOrder::Entry>;  // a group's entries, or a single renderer

bool IsDrawnBy(const Renderer& renderer, const Camera* camera) {
  const unsigned layers = camera ? camera->layers : ~0u;
  return (layers >> renderer.Object().Layer() & 1) && renderer.IsInScreenSpace() == !camera;
}

// A rim light is a whole silhouette behind the picture, so it has to be gone before a dissolving picture gets
// its first hole.
float RimLightOpacity(const Material& look) {
  constexpr float firstHole = 0.88f;
  return look.shader == Shader::Dissolve ? std::max(0.0f, (look.amount - firstHole) / (1 - firstHole)) : 1;
}

// Draws the rim lights of all parts one after another, because they mostly need the same atlas page.
void DrawRimLights(Parts parts, std::initializer_list<Lighting> lights, const Camera& camera,
                   DrawList& list) {
  list.EndMask();
  for (const DrawingOrder::Entry& part : parts) {
    const Renderer& renderer = *part.renderer;
    const float opacity = RimLightOpacity(renderer.material);
    if (opacity <= 0 || !IsDrawnBy(renderer, &camera) || renderer.maskInteraction != MaskInteraction::None)
      continue;
    for (Lighting light : lights) {
      light.rimColor.a *= opacity;
      renderer.DrawRimLight(list, light);
    }
  }
}

void ApplyLighting(Parts parts, const Camera& camera, DrawList& list) {
  // The rim is lifted, because the ground hides what is below the feet.
  constexpr double rimWidth = 0.08, lift = rimWidth / 2;
  const Lighting& light = camera.lighting;
  const int order = parts.front().orderInScene;
  const Color shade = light.ShadeOf(order);
  list.SetColorMultiplier(shade);
  if (light.rimLitDrawOrders.Has(order)) DrawRimLights(parts, {light}, camera, list);
  const SortingGroup* group = parts.front().group;
  if (!group) return;
  if (const Color& rim = group->rim; rim.a > 0)
    DrawRimLights(
        parts,
        {{.rimColor = rim, .toLight = {-rimWidth, lift}}, {.rimColor = rim, .toLight = {rimWidth, lift}}},
        camera, list);
  list.SetColorMultiplier(shade * group->shade);
}

// Fills the list with everything that the camera sees. If `camera` is null, fills it with the interface.
void Collect(const Entries& entries, const Rect& view, const Camera* camera, DrawList& list) {
  list.Begin(view);
  std::optional<SolidArea::Occluder> hidden =
      SolidArea::LargestOccluder(view, camera, std::numeric_limits<int>::min());
  if (hidden) list.SetOccludedArea(hidden->area);
  for (const DrawingOrder::Entry& each : entries) {
    if (each.size > 0) {  // a top-level renderer or group starts
      if (hidden && each.orderInScene >= hidden->order) {
        hidden = SolidArea::LargestOccluder(view, camera, each.orderInScene);
        list.SetOccludedArea(hidden ? hidden->area : Rect{});
      }
      if (camera) ApplyLighting({&each, static_cast<std::size_t>(each.size)}, *camera, list);
    }
    const Renderer& renderer = *each.renderer;
    if (!IsDrawnBy(renderer, camera)) continue;
    SetMaskFor(renderer, list);
    renderer.Draw(list);
  }
}

void CollectUi(const Entries& entries, DrawList& list) {
  Collect(entries, {{0, 0}, Screen::Size()}, nullptr, list);
}

void Render(const Camera& camera, const DrawList& list) {
  const Texture* const target = camera.target.get();
  Painter::Clear(AlphaBlend(list.CombinedOverlay(), Premultiplied(camera.background)), target);
  Painter::Paint(list, camera.ToView(camera.Aspect()), target);
}

// Looks for idle atlas pages every 300 frames. At a scene's start that frees what only the previous scene
// needed. Later it happens only while many pages are loaded, since reloading one delays a frame.
void FreeIdlePages() {
  constexpr int soon = 300;                 // in frames
  constexpr std::size_t many = 80'000'000;  // in bytes
  static int scene = 0, pictures = 0;
  const bool isNew = scene != Scenes::OpenedCount();
  scene = Scenes::OpenedCount();
  pictures = isNew ? 0 : pictures + 1;
  if (pictures % soon == 0 && (pictures <= soon || Sprites::LoadedBytes() > many)) Sprites::FreeIdlePages();
}

}  // namespace

const DrawList& BuildDrawList(const Camera& camera, double aspect) {
  static DrawList list;
  Collect(DrawingOrder::BackToFront(), camera.View(aspect), &camera, list);
  return list;
}

void DrawScene() {
  // Cameras that render to textures come first, because the screen may show their textures.
  const auto rank = [](const Camera* each) { return std::pair(!each->target, each->order); };
  std::vector<const Camera*> cameras(Camera::All().begin(), Camera::All().end());
  std::ranges::stable_sort(cameras, [&](const Camera* a, const Camera* b) { return rank(a) < rank(b); });
  static std::vector<DrawList> lists;  // one per camera, and one for the screen
  lists.resize(cameras.size() + 1);
  DrawList& screen = lists.back();
  const Entries& entries = DrawingOrder::BackToFront();
  for (std::size_t i = 0; i < cameras.size(); ++i) Collect(entries, cameras[i]->View(), cameras[i], lists[i]);
  CollectUi(entries, screen);
  // A color over the whole screen also darkens the lists painted before it.
  for (std::size_t i = cameras.size(); i-- > 0 && !cameras[i]->target;)
    lists[i].CoverWithColor(lists[i + 1].CombinedOverlay());

  constexpr Color black{0, 0, 0, 1};
  if (cameras.empty() || cameras.back()->target)
    Painter::Clear(AlphaBlend(screen.CombinedOverlay(), black), nullptr);
  for (std::size_t i = 0; i < cameras.size(); ++i) Render(*cameras[i], lists[i]);
  const Vec2 size = Screen::Size();
  Painter::Paint(screen, {{2 / size.x, 0}, {0, 2 / size.y}, {-1, -1}}, nullptr);
}

void DrawFrame() {
  if (!Screen::IsOpen()) return;
  if (Screen::IsHidden()) {  // no one sees the frame: prepare it, but skip the rendering
    static DrawList list;
    const Entries& entries = DrawingOrder::BackToFront();
    for (const Camera* each : Camera::All()) Collect(entries, each->View(), each, list);
    return CollectUi(entries, list);
  }
  DrawScene();
  glFlush();  // without a display, swapping alone would postpone all rendering
  SDL_GL_SwapWindow(Screen::Window());
  Painter::EndFrame();
  FreeIdlePages();
}

}  // namespace quill
