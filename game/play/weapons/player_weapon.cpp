#include "game/play/weapons/player_weapon.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/play/level/level_events.h"
#include "game/play/shots/projectile.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/catalogue/game_item.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlayerWeapon);

namespace {

constexpr double sparkTime = 1;        // seconds
constexpr double droppedTime = 3;      // seconds until a dropped weapon disappears
constexpr double chatterPause = 0.05;  // seconds between the shots of an automatic gun

}  // namespace

void ExtraShot::Describe(Type<ExtraShot>& type) {
  type.AddFields<&ExtraShot::delay, &ExtraShot::from, &ExtraShot::turn>();
}

void PlayerWeapon::Describe(Type<PlayerWeapon>& type) {
  type.AddFields<&PlayerWeapon::anim, &PlayerWeapon::_shotVfx, &PlayerWeapon::_recoil,
                 &PlayerWeapon::shootPosition, &PlayerWeapon::scope, &PlayerWeapon::_trajectoryAnchor,
                 &PlayerWeapon::preloaded, &PlayerWeapon::grips, &PlayerWeapon::kickTime,
                 &PlayerWeapon::shotDelay, &PlayerWeapon::volley>();
}

// Moves the postman's hands to the grips of this weapon, which has just become visible.
void PlayerWeapon::OnEnable() {
  Figure* figure = GetInParents<Figure>();
  if (!figure || grips.size() < 2) return;
  figure->SetGripPoint("handN", grips[0]);
  figure->SetGripPoint("handF", grips[1]);
}

void PlayerWeapon::PreloadProjectileAssets() const {
  for (const TemplateName& each : preloaded) Assets::Template(each);
  Assets::Template(Weapon->projectileInPool);
  Assets::Template(Weapon->shotSparkInPool);
}

void PlayerWeapon::ShootProjectile(Vec2 direction, double force, double highestPoint) {
  if (anim) anim->SetTrigger("shoot");
  pulled.Raise();
  flying.clear();
  Start(&PlayerWeapon::FireShot, direction, force, highestPoint);
  int number = 0;
  for (const ExtraShot& each : volley)
    static_cast<void>(ShootExtraProjectile(++number, each, direction, force));
  for (int i = 1; i <= Weapon->volleySize; ++i) {
    const double stray = Random::Range(-Weapon->spreadMultiplier, Weapon->spreadMultiplier);
    const ExtraShot next{.delay = chatterPause * i, .turn = stray / degreesToRadians};
    static_cast<void>(ShootExtraProjectile(++number, next, direction, force));
  }
}

Routine PlayerWeapon::FireShot(Vec2 direction, double force, double highestPoint) {
  if (shotDelay > 0) co_await Seconds(shotDelay);
  Projectile* shot = Launch(*TrajectoryAnchor(), direction, force);
  if (!shot) co_return;
  fired.Raise(0);
  LevelEvents::shotFired.Raise(Weapon, shot);
  CameraController::FollowProjectile(highestPoint, shot->Object());
}

// Fires even if the player has switched to another weapon meanwhile, but not if this weapon was dropped.
Routine PlayerWeapon::ShootExtraProjectile(int number, ExtraShot extra, Vec2 direction, double force) {
  if (shotDelay + extra.delay > 0) co_await Seconds(shotDelay + extra.delay);
  if (IsDestroyed() || !Object().Parent()) co_return;
  Projectile* shot =
      Launch(extra.from ? *extra.from : *TrajectoryAnchor(), direction.Rotated(extra.turn), force);
  fired.Raise(number);
  // The camera doesn't follow this shot, so the shot must end before the next stage.
  if (shot) LevelEvents::stagePassed.Add(shot, &Projectile::End);
}

Projectile* PlayerWeapon::Launch(SceneObject& from, Vec2 direction, double force) {
  SceneObject* made = Assets::Instantiate(Weapon->projectileInPool,
                                          {.position = from.Position(), .angle = direction.Angle()});
  auto* shot = made ? made->Get<Projectile>() : nullptr;
  if (!shot) return nullptr;
  made->SetActive(true);
  for (const Ref<Projectile>& each : flying)
    if (each) shot->Ignore(*each);
  if (!volley.empty()) flying.push_back(shot);
  shot->Shoot(direction.Normalized(), force + Weapon->force);
  Flash();
  ShowSpark(&from == _trajectoryAnchor ? *shootPosition : from);
  SoundManager::PlayOnce(Weapon->shootSound);
  Shot.Raise(made);
  return shot;
}

void PlayerWeapon::Flash() const {
  constexpr double distance = 0.6, back = 0.15, forth = 0.3;
  if (_shotVfx) _shotVfx->Play();
  if (!_recoil) return;
  _recoil->SetLocalPosition({});
  Tween::MoveLocalX(*_recoil, distance, back).With(Ease::OutBack);
  Tween::MoveLocalX(*_recoil, 0, forth).After(back);
}

void PlayerWeapon::ShowSpark(SceneObject& muzzle) const {
  SceneObject* spark = Assets::Instantiate(Weapon->shotSparkInPool,
                                           {.position = muzzle.Position(),
                                            .angle = muzzle.Angle(),
                                            .parent = Weapon->sparkStaysAtMuzzle ? &muzzle : nullptr});
  if (spark) spark->Destroy(sparkTime);
}

void PlayerWeapon::ShowScope(bool on) {
  if (scope) scope->SetActive(on);
}

void PlayerWeapon::DetachWeapon() {
  SceneObject& object = Object();
  StopRoutines();
  for (Animator* each : object.GetAllInChildren<Animator>()) each->SetEnabled(false);
  object.SetParent(nullptr);
  object.SetLayer(Layer::deadBody);
  if (Collider* collider = Get<Collider>()) collider->SetEnabled(true);
  if (Body* body = Get<Body>()) {
    body->SetKind(BodyType::Dynamic);
    body->SetSimulated(true);
  }
  object.Destroy(droppedTime);
}

}  // namespace quill
