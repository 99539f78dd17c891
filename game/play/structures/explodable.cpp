#include "game/play/structures/explodable.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/clean_up.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/effects/tumble.h"
#include "game/play/structures/building_material.h"
#include "game/play/structures/fragment.h"
#include "game/play/structures/metal_barricade.h"
#include "game/play/structures/remains.h"
#include "game/play/structures/stone_barricade.h"
#include "game/play/structures/varied_look.h"
#include "game/play/structures/wood_barricade.h"
#include "game/play/structures/wreck.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(Explodable);

namespace {

constexpr double lightestFragment = 2.5;  // minimum mass; a blast would throw lighter ones out of view

void CopyBody(const Body& from, Body& to) {
  to.SetMass(from.Mass());
  to.SetDrag(from.Drag());
  to.SetAngularDrag(from.AngularDrag());
  to.SetGravityScale(from.GravityScale());
}

SceneObject& CreatePieceGroup(Tag tag, const Body* like) {
  SceneObject& group = SceneObject::Create("Remains");
  group.tag = tag;
  group.Add<Remains>();
  Body& body = group.Add<Body>();
  if (like) CopyBody(*like, body);
  return group;
}

// Crumbles the fragment after `seconds`. Runs independently of any component.
Routine Dissolve(Ref<SceneObject> fragment, double seconds) {
  constexpr int ticks = 10, ticksInSight = 7;
  constexpr double pause = 0.04;
  co_await Seconds(seconds);
  if (!fragment || !fragment->ActiveInHierarchy()) co_return;  // already crumbled for another reason
  const BuildingMaterial& material = BuildingMaterial::Of(*fragment);
  for (int tick = 1; tick <= ticks; ++tick) {
    if (tick > 1) co_await Seconds(pause);
    if (!fragment) co_return;
    material.EmitCrumbs(fragment->Position());
    if (tick == ticksInSight + 1) CleanUp::Park(*fragment);
  }
}

}  // namespace

void Explodable::Describe(Type<Explodable>& type) {
  type.AddFields<&Explodable::extraPoints, &Explodable::subshatterSteps, &Explodable::fragmentLayer,
                 &Explodable::orderInLayer, &Explodable::shatterType>();
}

const Sprite* Explodable::Picture() const {
  if (const auto* stone = Get<StoneBarricade>(); stone && !stone->damagedSprites.empty())
    return stone->damagedSprites.back();
  const auto* renderer = Get<SpriteRenderer>();
  return renderer ? renderer->sprite : nullptr;
}

std::vector<SceneObject*> Explodable::CreateFragments() {
  std::vector<SceneObject*> fragments = Fragment::CutUp(
      Object(), {shatterType == ShatterType::Voronoi, extraPoints, subshatterSteps, Picture()});
  for (SceneObject* fragment : fragments) {
    fragment->SetLayer(fragmentLayer);
    fragment->Get<MeshRenderer>()->order = orderInLayer;
  }
  return fragments;
}

Body& Explodable::ReleaseFragment(SceneObject& fragment, std::optional<ScorchType> scorch) const {
  Wreck part{.mass = std::max(lightestFragment, fragment.Get<Fragment>()->Area()), .scorch = scorch};
  if (const Body* whole = Get<Body>()) {
    part.gravityScale = whole->GravityScale();
    part.drag = whole->Drag();
  }
  return part.Release(fragment);
}

void Explodable::Explode(bool hasScorch, ScorchType type, bool ignoreEachOtherColliders,
                         bool decreaseGravity) {
  if (std::exchange(hasExploded, true)) return;
  const auto scorch = hasScorch ? std::optional(type) : std::nullopt;
  for (SceneObject* fragment : CreateFragments()) {
    if (ignoreEachOtherColliders) fragment->SetLayer(Layer::looseFragment);
    Body& body = ReleaseFragment(*fragment, scorch);
    if (decreaseGravity) body.SetMass(Random::Range(2.5, 4.0));
  }
  End();
}

void Explodable::ExplodeAtPosition(Vec2 circleOrigin, double circleRadius, bool hasScorch, ScorchType type) {
  CutHole(circleOrigin, circleRadius, [&](SceneObject& fragment) {
    ReleaseFragment(fragment, hasScorch ? std::optional(type) : std::nullopt);
  });
}

void Explodable::BreakInHalves() {
  if (std::exchange(hasExploded, true)) return;
  std::vector<SceneObject*> halves[2];
  for (SceneObject* fragment : CreateFragments()) halves[fragment->LocalPosition().x > 0].push_back(fragment);
  for (const auto& half : halves) GroupConnectedPieces(half);
  End();
}

void Explodable::Dig(Vec2 circleOrigin, double circleRadius) {
  CutHole(circleOrigin, circleRadius, [](SceneObject& fragment) {
    fragment.SetParent(nullptr);
    CleanUp::Park(fragment);
  });
}

void Explodable::CutHole(Vec2 center, double radius, const std::function<void(SceneObject&)>& take) {
  if (std::exchange(hasExploded, true)) return;
  std::vector<SceneObject*> rest;
  for (SceneObject* fragment : CreateFragments())
    if (isBurnt || fragment->Get<Fragment>()->Touches(center, radius))
      take(*fragment);
    else
      rest.push_back(fragment);
  GroupConnectedPieces(rest);
  End();
}

// Makes a structure of each group of connected fragments. Each one gets the full mass of the original object.
void Explodable::GroupConnectedPieces(const std::vector<SceneObject*>& pieces) {
  const Body* whole = Get<Body>();
  const auto islands = Fragment::Islands(pieces);
  for (const std::vector<SceneObject*>& island : islands) {
    SceneObject& group = CreatePieceGroup(Object().tag, whole);
    Fragment::Join(group, island);
    if (whole) {
      Body& body = *group.Get<Body>();
      body.SetVelocity(whole->VelocityAt(body.WorldMassCenter()));
      body.SetAngularVelocity(whole->AngularVelocity());
    }
    if (group.tag == Tags::Wood) group.Add<WoodBarricade>();
    // Stone and metal with a hole break at the next hit, unless they have split into several parts.
    if (group.tag == Tags::Stone)
      group.Add<StoneBarricade>().SetReceivedDamage(islands.size() == 1 ? StoneBarricade::lifePoints / 2 + 10
                                                                        : 0);
    if (group.tag == Tags::Metal)
      group.Add<MetalBarricade>().SetReceivedDamage(islands.size() == 1 ? MetalBarricade::lifePoints / 2 + 10
                                                                        : 0);
    CleanUp::AtStageChange(group, [](const SceneObject& parent) { return parent.Children().empty(); });
  }
}

void Explodable::End() {
  SoundManager::PlayOnce(BuildingMaterial::Of(Object()).breakSound);
  exploded.Raise(Object());
  BlowAwayDecorations();
  // Deactivates the object at once: nothing may collide with it any more, since its fragments have replaced
  // it.
  Object().SetActive(false);
  Object().Destroy();
}

void Explodable::BlowAwayDecorations() {
  const auto* look = Get<VariedLook>();
  for (SceneObject* each : std::vector<SceneObject*>(Object().Children())) {
    const bool isMoss = look && each == look->moss.Get();
    // Objects with a collider, such as a sword that sticks in the piece, are no decorations.
    if (isMoss || !each->GetInChildren<SpriteRenderer>() || each->GetInChildren<Collider>()) continue;
    each->SetParent(nullptr);
    Tumble::BlowAway(*each);
  }
}

void Explodable::GetScorch(ScorchType type, Body* frag, SceneObject* fragTr) {
  if (!frag && !fragTr) return;
  if (frag) fragTr = nullptr;
  switch (type) {
    case ScorchType::Fire:
      return ParticleEmitter::GetFireOrSmokeScorch(frag, fragTr);
    case ScorchType::Smoke:
      return ParticleEmitter::GetSmokeOrFireScorch(frag, fragTr);
    case ScorchType::RandomOrNothing:
      if (Random::cosmetic.Range(0, 2) == 0) return;
      [[fallthrough]];
    case ScorchType::Random:
      return ParticleEmitter::GetRandomScorch(frag, fragTr);
  }
}

void Explodable::DissolveParticle(Ref<SceneObject> fragment) {
  static_cast<void>(Dissolve(fragment, Random::Range(2.0, 5.0)));
}

void Explodable::DissolveParticle(Ref<SceneObject> fragment, double minTime, double maxTime) {
  static_cast<void>(Dissolve(fragment, Random::Range(minTime, maxTime)));
}

void Explodable::DissolveParticleWithShader(SceneObject& fragment, double minTime, double maxTime,
                                            double fadeDuration, bool removeCollider) {
  Renderer* renderer = fragment.Get<MeshRenderer>();
  if (!renderer) renderer = fragment.Get<SpriteRenderer>();
  if (!renderer) return;
  renderer->material.shader = Shader::Dissolve;
  renderer->material.amount = 1;
  const Ref<Collider> collider = removeCollider ? fragment.Get<Collider>() : nullptr;
  constexpr double goneEnough = 0.2;
  Tween::Value(&fragment, 1, 0, fadeDuration,
               [renderer = Ref(renderer), collider](double amount) {
                 if (renderer) renderer->material.amount = static_cast<float>(amount);
                 if (collider && amount < goneEnough) collider->SetEnabled(false);
               })
      .After(Random::Range(minTime, maxTime))
      .Then([object = Ref(&fragment)] {
        if (object) object->Destroy();
      });
}

}  // namespace quill
