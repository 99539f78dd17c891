#include "game/play/enemies/jellies/jelly_stain.h"

#include "engine/assets/assets.h"
#include "engine/data/polygon.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/mesh_renderer.h"

namespace quill {

COMPONENT(JellyStain);

void JellyStain::Describe(Type<JellyStain>& type) {
  type.Fields<&JellyStain::greenStains, &JellyStain::redStains, &JellyStain::blueStains>();
}

void JellyStain::Leave(JellyType type, const Collider& rock, Vec2 burst, double scale) {
  const Vec2 surface = rock.ClosestPoint(burst);
  SceneObject* made =
      Assets::Instantiate("JellyStain"_template, {.position = surface, .angle = 0, .parent = &rock.Object()});
  if (made && surface != burst)
    made->Get<JellyStain>()->Setup(type, (burst - surface).Normalized(),
                                   scale + Random::looks.Range(-0.4, 0.4));
}

void JellyStain::Setup(JellyType type, Vec2 outwards, double scale) {
  const auto& stains = type == JellyType::Green ? greenStains
                       : type == JellyType::Red ? redStains
                                                : blueStains;
  const Sprite* sprite = RandomValue(stains, Random::looks);
  const Affine place = Affine::From({}, Random::looks.Range(0.0, 180.0), Vec2{scale, scale});
  Polygon shape;
  for (const Vec2 corner : sprite->box.Corners()) shape.push_back(place.Point(corner));
  shape = ClipBehind(shape, {}, outwards);

  MeshRenderer::Part part{.sprite = sprite};
  for (const Vec2 at : shape) {
    const Vec2 share = place.InversePoint(at) - sprite->box.min, size = sprite->Size();
    part.vertices.push_back({static_cast<float>(at.x), static_cast<float>(at.y),
                             static_cast<float>(share.x / size.x), static_cast<float>(1 - share.y / size.y)});
  }
  for (std::uint16_t i = 2; i < shape.size(); ++i)
    part.indices.insert(part.indices.end(), {0, std::uint16_t(i - 1), i});
  Get<MeshRenderer>()->SetParts({std::move(part)});
}

}  // namespace quill
