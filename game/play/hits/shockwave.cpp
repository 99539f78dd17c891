#include "game/play/hits/shockwave.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/play/hits/shelter.h"

namespace quill {

COMPONENT(Shockwave);

namespace {

constexpr double speed = 80;  // units per second
constexpr int maxTargets = 1024;
constexpr int maxAtOnce = 3;  // hits per physics step

}  // namespace

void Shockwave::Describe(Type<Shockwave>& type) {
  type.AddFields<&Shockwave::killerBlastRadius, &Shockwave::bossDamage>();
}

void Shockwave::OnStart() {
  Collider* buffer[maxTargets];
  const Physics::Filter everything{.layers = Layers::TouchedBy(Object().Layer()), .triggers = false};
  for (const Collider* each : Physics::InCircle(Object().Position(), killerBlastRadius, buffer, everything))
    if (each->Object().GetInParents<IDamageable>()) targets.emplace_back(each->Object());
}

void Shockwave::OnPhysicsStep() {
  radius += speed * Time::physicsStep;
  for (int count = 0; next < targets.size() && count < maxAtOnce; ++next) {
    const SceneObject* target = targets[next].Get();
    if (!target) continue;
    if (Distance(target->Position(), Object().Position()) > radius) return;
    auto* answering = target->GetInParents<IDamageable>();
    if (!answering || std::ranges::find(struck, answering) != struck.end()) continue;
    struck.push_back(answering);
    Reach(*target);
    ++count;
  }
  if (next == targets.size()) Object().Destroy();
}

// Sets no `From`, so enemies fall where they stand. Enemies flung away from the center would land on the
// postman.
void Shockwave::Reach(const SceneObject& target) {
  if (Shelter::Protects(target.Position(), Object().Position())) return;
  Strike(target, {.Type = KillerType::Nuke,
                  .BossDamage = bossDamage,
                  .BalkDamage = DamageArgs::damageThatBreaksAll,
                  .Point = target.Position(),
                  .Blast = Destruction{DestructionType::Damage_100_Percent, killerBlastRadius,
                                       ScorchType::RandomOrNothing}});
}

}  // namespace quill
