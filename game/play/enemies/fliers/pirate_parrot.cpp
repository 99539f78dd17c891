#include "game/play/enemies/fliers/pirate_parrot.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/fliers/flight_space.h"
#include "game/play/enemies/lob_aim.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/shots/enemy/parrot_bomb.h"

namespace quill {

COMPONENT(PirateParrot);

void PirateParrot::Describe(Type<PirateParrot>& type) {
  type.InheritFrom<WingedEnemy>();
  type.AddFields<&PirateParrot::eyeType, &PirateParrot::attackAfterSeconds,
                 &PirateParrot::kamikazeFlyDuration>();
}

void PirateParrot::Init() {
  WingedEnemy::Init();
  bomb = GetInChildren<ParrotBomb>();
  if (eyeType == EyeType::ParrotIdle) {
    anim->SetTrigger("NoBomb");
    bomb->Object().Destroy();
  } else {
    bomb->playerDamage = playerDamageMain;
    bomb->attacker = this;
    EnemyShot::IgnoreCollisions(bomb->Object(), Object());
  }
}

void PirateParrot::OnAlert() {
  earliestDive = Time::Now() + attackAfterSeconds;
  WingedEnemy::OnAlert();
}

void PirateParrot::Arrive() {
  if (isWinning) return;
  const bool isReady = eyeType == EyeType::ParrotKamikadze && Time::Now() >= earliestDive;
  if (const auto path = isReady ? PathToPlayer() : std::nullopt)
    ShootKamikadze(*path);
  else
    FlyToNextArea();
}

// Returns a straight way to the postman, or else one over the obstacles between them.
std::optional<FlightPath> PirateParrot::PathToPlayer() const {
  const FlightSpace air(Object());
  const Vec2 at = Object().Position(), player = at + LobAim::OffsetToPlayer(at);
  if (air.IsOpen(FlightPath::Straight(at, player))) return FlightPath::Straight(at, player);
  for (const Vec2 rise : {Vec2{0, 8}, Vec2{0, 16}, Vec2{0, 24}})
    if (const FlightPath over{at, at + rise, player + rise, player}; air.IsOpen(over)) return over;
  return std::nullopt;
}

// The parrot backs up to gain speed, but only if nothing is behind it that could set off the armed bomb.
void PirateParrot::ShootKamikadze(const FlightPath& path) {
  constexpr double runUp = 0.1;  // share of the way
  anim->SetTrigger("Attack");
  if (bomb) {
    bomb->Activate();
    bomb->projectileDisabled.Add(this, &PirateParrot::Burst);
  }
  const Vec2 back = path.PointAt(-runUp);
  const bool hasRoom = FlightSpace(Object()).IsOpen(FlightPath::Straight(path.from, back));
  Tween::Bezier(Object(), path.handle1, path.handle2, path.to, kamikazeFlyDuration)
      .With(hasRoom ? Ease::InBack : Ease::InCubic)
      .Then([this] { bomb ? bomb->Explode(nullptr) : Burst(); });
}

// The parrot dies a moment after its bomb has exploded. If it died at once and was the last enemy, the blast
// couldn't hurt the postman, since the stage would already be won.
void PirateParrot::Burst() {
  constexpr double bang = 0.1;  // seconds
  bomb = nullptr;
  isExploding = true;
  Invoke(&PirateParrot::DieNow, bang);
}

HitResult PirateParrot::DamageEnemy(const DamageArgs& hit) {
  return isExploding ? HitResult::FliesOn : WingedEnemy::DamageEnemy(hit);
}

void PirateParrot::PlayDeath(const DamageArgs& hit) {
  if (bomb) bomb->Drop();
  if (hit.Bones == SkeletonType::None) return WingedEnemy::PlayDeath(hit);
  constexpr double flashes = 1;  // seconds
  FlashSkeleton(hit.Bones);
  Invoke(&PirateParrot::DieNow, flashes);
}

}  // namespace quill
