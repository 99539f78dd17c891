#include "game/play/enemies/jellies/jelly_stain.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_mask.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/rock.h"

namespace quill {

COMPONENT(JellyStain);

void JellyStain::Describe(Type<JellyStain>& type) {
  type.AddFields<&JellyStain::greenStains, &JellyStain::redStains, &JellyStain::blueStains>();
  type.AddChildReferences<&JellyStain::splashes, &JellyStain::mask>();
}

void JellyStain::Leave(JellyType type, const Collider& touched, Vec2 burst, double scale) {
  const auto* rock = touched.Get<Rock>();
  const Vec2 surface = touched.ClosestPoint(burst);
  if (!rock || surface == burst) return;
  if (SceneObject* made = Assets::Instantiate("JellyStain"_template,
                                              {.position = surface, .angle = 0, .parent = &rock->Object()}))
    made->Get<JellyStain>()->Setup(type, *rock, scale + Random::cosmetic.Range(-0.4, 0.4));
  constexpr std::size_t most = 20;
  const auto stains = rock->Object().GetAllInChildren<JellyStain>();
  if (stains.size() > most) stains[0]->Object().Destroy();
}

void JellyStain::Setup(JellyType type, const Rock& rock, double scale) {
  const auto& stains = type == JellyType::Green ? greenStains
                       : type == JellyType::Red ? redStains
                                                : blueStains;
  for (SpriteRenderer* each : splashes->GetAllInChildren<SpriteRenderer>()) {
    each->sprite = RandomValue(stains, Random::cosmetic);
    each->Object().SetLocalAngle(Random::cosmetic.Range(0.0, 180.0));
  }
  splashes->SetLocalScale({scale, scale});
  splashes->SetLocalAngle(Random::cosmetic.Range(0.0, 360.0));
  const Vec2 origin = rock.Object().Position();
  mask->Object().SetPosition(origin);
  mask->shape = rock.AreaInsideInk();

  // The mask is applied in every frame, so it only contains the pieces of the rock's shape near the splashes.
  Rect reach{Object().Position() - origin, Object().Position() - origin};
  for (const SpriteRenderer* each : splashes->GetAllInChildren<SpriteRenderer>())
    for (const Vec2 corner : each->Bounds().Corners()) reach.Include(corner - origin);
  std::erase_if(mask->shape, [&](const Polygon& piece) { return !BoxOf(piece).Overlaps(reach); });
}

}  // namespace quill
