#include "game/play/structures/stone_barricade.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "game/base/layer.h"
#include "game/base/tags.h"

namespace quill {

COMPONENT(StoneBarricade);
COMPONENT(StoneCannonBall);

void StoneBarricade::Describe(Type<StoneBarricade>& type) {
  type.AddFields<&StoneBarricade::damagedSprites>();
}

void StoneBarricade::CheckDamage(Vec2 position, double radius) {
  ChangeSprite();
  Barricade::CheckDamage(position, radius);
}

// A single blast doesn't break undamaged stone: it takes half of the life points, or a quarter at the blast's
// edge.
void StoneBarricade::TearHole(Vec2 position, double radius, const DamageArgs& blast) {
  const bool isNear = Distance(blast.From, Object().Position()) < blast.Blast->Radius;
  const double share = isNear || blast.Blast->Type == DestructionType::ConeShaped ? 0.5 : 0.25;
  DamageOrBreak(lifePoints * share + 10, position, radius);
}

void StoneBarricade::ChangeSprite() {
  if (ReceivedDamage() < lifePoints / 2 || damagedSprites.empty()) return;
  if (auto* picture = Get<SpriteRenderer>()) picture->sprite = damagedSprites.front();
}

void StoneCannonBall::Describe(Type<StoneCannonBall>& type) {
  type.InheritFrom<StoneBarricade>();
  type.AddFields<&StoneCannonBall::durability>();
}

void StoneCannonBall::OnContact(const Contact& contact) {
  const Body* other = contact.otherBody.Get();
  if (!other || other->Kind() == BodyType::Static) return;
  const SceneObject& object = other->Object();
  const bool isSoft = object.tag == Tags::Enemy || object.Layer() == Layer::flyingEnemy;
  if (!isSoft) StoneBarricade::OnContact(contact);
}

}  // namespace quill
