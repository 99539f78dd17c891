#include "game/play/enemies/fliers/interactive_cloud.h"

#include "engine/anim/animator.h"
#include "engine/anim/animator_events_adapter.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/play/effects/lightning_strike.h"
#include "game/play/enemies/fliers/flight_space.h"
#include "game/play/hits/shelter.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/shots/explosive_projectile.h"
#include "game/play/weapons/player_weapon.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(InteractiveCloud);

void InteractiveCloud::Describe(Type<InteractiveCloud>& type) {
  type.AddFields<&InteractiveCloud::IdleMoveAreaRadius, &InteractiveCloud::IdleMoveSpeed,
                 &InteractiveCloud::AngryMoveSpeed, &InteractiveCloud::AngryDuration>();
  type.AddField("Damage", &InteractiveCloud::strikeDamage);
}

void InteractiveCloud::OnStart() {
  _initialPosition = Object().Position();
  _animator = Get<Animator>();
  Get<AnimatorEventsAdapter>()->EventFired.Add(this, [this](const std::string& moment) {
    if (moment == "attack") StrikePlayer();
  });
  PlayerWeapon::Shot.Add(this, [this](SceneObject* shot) {
    if (_destroyPlayerProjectiles) Start(Burn(shot));
  });
}

HitResult InteractiveCloud::Damage(const DamageArgs&) {
  GoToAngryMode();
  return HitResult::Stopped;
}

// Only shots make the cloud angry, not debris.
void InteractiveCloud::OnContact(const Contact& contact) {
  if (contact.other && contact.other->GetInParents<Projectile>()) GoToAngryMode();
}

void InteractiveCloud::GoToAngryMode() {
  if (std::exchange(isAngry, true)) return;
  mode.Stop();
  Tween::KillAll(Object());
  mode = Start(Rage());
}

Routine InteractiveCloud::Rage() {
  constexpr Vec2 overhead{0, 12};  // above the postman, but below the counters on the screen
  SoundManager::PlayOnceAt(Object().Position(), "CloudTransformation"_sound);
  Object().SetLayer(Layer::Triggers);  // shots pass through it from now on
  _animator->SetTrigger("Transform");
  co_await Seconds(1);
  if (const PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance())
    co_await Tween::Move(Object(), FlightSpace(Object()).ClampToView(holder->Object().Position() + overhead),
                         0)
        .AtSpeed(AngryMoveSpeed);
  _animator->SetTrigger("Attack");
  _destroyPlayerProjectiles = true;
  co_await Seconds(AngryDuration);
  _destroyPlayerProjectiles = false;
  isAngry = false;
  mode = Start(CalmDown());
}

Routine InteractiveCloud::CalmDown() {
  Object().SetLayer(Layer::walkingEnemy);
  _animator->SetTrigger("Transform_Back");
  SoundManager::PlayOnceAt(Object().Position(), "CloudTransformation"_sound);
  co_await Tween::Move(Object(), _initialPosition, 0).AtSpeed(AngryMoveSpeed);
  while (true) {
    const Vec2 next = _initialPosition + Random::PointInUnitCircle() * IdleMoveAreaRadius;
    if (FlightSpace(Object()).IsOpen(FlightPath::Straight(Object().Position(), next)))
      co_await Tween::Move(Object(), next, 0).AtSpeed(IdleMoveSpeed).With(Ease::InSine);
    else
      co_await NextFrame();
  }
}

// A shield over the postman absorbs the lightning.
void InteractiveCloud::StrikePlayer() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player) return;
  const Vec2 from = Object().Position(), toPlayer = player->Object().Position() - from;
  const double reach = Shelter::FreeDistance(from, toPlayer.Normalized(), toPlayer.Length());
  const Vec2 target = from + toPlayer.Normalized() * reach;
  LightningStrike::Send(from, target);
  SoundManager::PlayOnceAt(from, "CloudThunder"_sound);
  if (reach < toPlayer.Length())
    Shelter::ShowImpact(target);
  else
    player->ReceiveDamage(strikeDamage, {});
}

Routine InteractiveCloud::Burn(Ref<SceneObject> shot) {
  constexpr double flash = 0.05;
  co_await Seconds(Random::Range(0.15, 0.5));
  if (!shot) co_return;
  LightningStrike::Send(Object().Position(), shot->Position());
  SoundManager::PlayOnceAt(Object().Position(), "CloudThunder"_sound);
  co_await Seconds(flash);
  if (!shot) co_return;
  if (auto* explosive = shot->Get<ExplosiveProjectile>())
    explosive->Explode(Get<Collider>());
  else
    shot->Destroy();
}

}  // namespace quill
