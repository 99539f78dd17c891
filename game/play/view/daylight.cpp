#include "game/play/view/daylight.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/render/sorting_group.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/texture.h"
#include "engine/terrain/ground.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(Daylight);

namespace {

constexpr double horizon = -8;
constexpr int lowestDecoration = -10;  // lowest sort order of decorations on the ground
constexpr int houseOrder = -34;        // sort order of distant streets, which are always hazy
constexpr int lowestGround = -1099, highestStructure = 1, highestFigure = 12;
constexpr int seaOrder = 60;
constexpr int glowOrder = 2400;  // in front of everything it lights
constexpr Color lamplight{1, 0.68f, 0.3f, 0.5f};

void Tint(SpriteRenderer& picture, const Color& tone) {
  if (tone.a > 0 && picture.material == Material{})
    picture.material = {Shader::Flash, tone.a, tone.WithAlpha(1)};
}

// True for decorations, which are drawn behind figures and structures and belong to neither. Signs don't
// count, so that they keep their colors and stay readable.
bool IsDecoration(const SpriteRenderer& picture) {
  const bool isSign = picture.sprite && picture.sprite->name.find("/sign-") != std::string::npos;
  return picture.order >= lowestDecoration && picture.order < 0 && !isSign &&
         !picture.GetInParents<SortingGroup>() && !picture.GetInParents<Body>();
}

}  // namespace

void Daylight::Describe(Type<Daylight>& type) {
  type.InheritFrom<Renderer>();
  type.AddFields<&Daylight::clouds, &Daylight::far, &Daylight::middle, &Daylight::near, &Daylight::front,
                 &Daylight::scenery, &Daylight::sky, &Daylight::edge, &Daylight::edgeWay, &Daylight::shade,
                 &Daylight::sea, &Daylight::lamps>();
}

Rect Daylight::Bounds() const {
  const Camera* camera = Camera::Main();
  return camera ? camera->View() : Rect{};
}

void Daylight::Draw(DrawList& list) const {
  const Rect view = Bounds();
  const auto heightOf = [&](std::size_t color) {
    return Lerp(view.max.y, horizon, static_cast<double>(color) / static_cast<double>(sky.size() - 1));
  };
  for (std::size_t i = 0; i + 1 < sky.size(); ++i)
    list.DrawQuad(Texture::White(), {}, {{view.min.x, heightOf(i + 1)}, {view.max.x, heightOf(i)}}, {},
                  {sky[i + 1], sky[i + 1], sky[i], sky[i]});
  if (!sky.empty()) list.DrawRect({view.min, {view.max.x, horizon}}, {}, sky.back());
}

void Daylight::OnStart() { LevelProgression::OnceInitialized(*this, &Daylight::ApplyToLevel); }

// The level's own light comes after the island's in the scene, so the last one counts.
const Daylight* Daylight::Current() {
  const std::vector<Daylight*> all = World::FindAll<Daylight>();
  return all.empty() ? nullptr : all.back();
}

// Also tints inactive objects, which belong to later stages.
void Daylight::ApplyToLevel() {
  if (Current() != this) return;
  std::vector<Vec2> enemies;
  for (const Enemy* each : World::FindAll<Enemy>(true)) enemies.push_back(each->Object().Position());
  for (SpriteRenderer* each : World::FindAll<SpriteRenderer>(true)) {
    if (!sky.empty() && each->order < order) each->Object().SetActive(false);  // hidden by this sky
    TintSprite(*each);
    if (IsDecoration(*each)) TintDecoration(*each, enemies);
    if (lamps) LightLampsOf(*each);
  }
  if (Camera* camera = Camera::Main())
    camera->lighting = {.rimLitDrawOrders = {0, edge.a > 0 ? highestFigure : -1},
                        .rimColor = edge,
                        .toLight = edgeWay,
                        .shades = {{{{lowestGround, highestStructure}, shade},
                                    {{seaOrder - 1, seaOrder}, sea},
                                    {{Ground::orderInFrontOfWater, Ground::orderInFrontOfWater}, shade}}}};
}

Color Daylight::TintOfLayer(int order) const {
  constexpr int lowestCloud = -4190, farFrom = -4000, middleFrom = -3000, nearFrom = -2000, frontFrom = -1500,
                cloudSeaFrom = -1199, end = -1100;
  constexpr float haze = 0.55f;
  if (order == houseOrder) return (middle.a > 0 ? middle : scenery).WithAlpha(haze);
  if (order < lowestCloud || order >= end) return none;
  if (order < farFrom || order >= cloudSeaFrom) return clouds;
  return order < middleFrom ? far : order < nearFrom ? middle : order < frontFrom ? near : front;
}

void Daylight::TintSprite(SpriteRenderer& picture) const {
  const auto* group = picture.GetInParents<SortingGroup>();
  Tint(picture, TintOfLayer(group ? group->order : picture.order));
}

// Tints a decoration, twice as strongly behind an enemy.
void Daylight::TintDecoration(SpriteRenderer& picture, const std::vector<Vec2>& enemies) const {
  constexpr Vec2 toChest{0, 3};
  const Rect area = picture.Bounds();
  const bool isBehind =
      std::ranges::any_of(enemies, [&](Vec2 feet) { return area.Contains(feet + toChest); });
  Tint(picture, scenery.WithAlpha(std::min(1.f, scenery.a * (isBehind ? 2 : 1))));
}

// Adds a sprite's lit lamps, if it has any, and the light that they throw around them.
void Daylight::LightLampsOf(const SpriteRenderer& picture) const {
  const std::string litName = picture.sprite ? picture.sprite->name + "-by-night" : "";
  if (!Sprites::Exists(litName)) return;
  const auto add = [&](const Sprite* sprite) -> SpriteRenderer& {
    auto& light = SceneObject::Create("Light", &picture.Object()).Add<SpriteRenderer>();
    light.sprite = sprite;
    light.flipX = picture.flipX;
    light.order = picture.order;
    light.material = {Shader::Glow, 0};
    return light;
  };
  const Sprite* lit = Sprites::Find(litName);
  add(lit);
  if (picture.order < lowestDecoration) return;
  SpriteRenderer& glow = add(Sprites::Find("effects/light/pool"));
  const Vec2 middle = lit->box.Center();
  glow.Object().SetLocalPosition({picture.flipX ? -middle.x : middle.x, middle.y});
  glow.order = glowOrder;
  glow.color = lamplight;
  glow.material = {Shader::Glow, 1};
}

}  // namespace quill
