#include "game/play/weapons/player_weapon.h"

#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/base/addressable_utils.h"
#include "game/base/layer.h"
#include "game/play/shots/projectile.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/catalogue/game_item.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlayerWeapon);

namespace {

constexpr double sparkTime = 1;    // seconds
constexpr double droppedTime = 3;  // on the ground after his death

}  // namespace

void PlayerWeapon::Describe(Type<PlayerWeapon>& type) {
  type.Field("shootPosition", &PlayerWeapon::shootPosition);
  type.Field("_trajectoryAnchor", &PlayerWeapon::_trajectoryAnchor);
  type.Field("preloaded", &PlayerWeapon::preloaded);
  type.Field("grips", &PlayerWeapon::grips);
}

void PlayerWeapon::Setup(quill::Weapon& weapon) {
  Weapon = &weapon;
  Figure* figure = GetInParents<Figure>();
  if (!figure || grips.size() < 2) return;
  figure->SetGrip("handN", grips[0]);
  figure->SetGrip("handF", grips[1]);
}

void PlayerWeapon::PreloadProjectileAssets() const {
  for (const TemplateName& each : preloaded) Assets::Template(each);
  AddressableUtils::GetObject(Weapon->projectileInPool);
  AddressableUtils::GetObject(Weapon->shotSparkInPool);
}

SceneObject* PlayerWeapon::ShootProjectile(Vec2 direction, double force, double highestPoint,
                                           const Event<quill::Weapon*, Projectile*>& callback) {
  const SceneObject& muzzle = *shootPosition;
  SceneObject* shot = AddressableUtils::Create(Weapon->projectileInPool,
                                               {.position = muzzle.Position(), .angle = direction.Angle()});
  if (!shot) return nullptr;
  shot->SetActive(true);
  Projectile* projectile = shot->Get<Projectile>();
  if (projectile) projectile->Shoot(direction.Normalized(), force + Weapon->force);

  ShowSpark();
  SoundManager::PlayOnce(Weapon->shootSound);
  callback.Raise(Weapon, projectile);
  if (CameraController* camera = CameraController::Instance();
      camera && ScenesLoader::CurrentScene == ScenesLoader::Level_Scene_Index)
    camera->FollowProjectile(highestPoint, shot);
  Shot.Raise(shot);
  return shot;
}

void PlayerWeapon::ShowSpark() {
  SceneObject& muzzle = *shootPosition;
  SceneObject* spark = AddressableUtils::Create(Weapon->shotSparkInPool,
                                                {.position = muzzle.Position(),
                                                 .angle = muzzle.Angle(),
                                                 .parent = Weapon->sparkStaysAtMuzzle ? &muzzle : nullptr});
  if (spark) spark->Destroy(sparkTime);
}

void PlayerWeapon::DetachWeapon() {
  SceneObject& object = Object();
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
