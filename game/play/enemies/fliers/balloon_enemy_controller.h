// The armored balloon. It drifts toward the postman, stops at a distance and bobs up and down. Dead riders
// are replaced. Damage makes its armor plates fall off. Poison has no effect.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "game/play/enemies/enemy_controller.h"

namespace quill {

class ParticleSystem;
class Soldier;

class BalloonEnemyController final : public EnemyController {
 public:
  static void Describe(Type<BalloonEnemyController>& type);

  void GetPoisoned() override {}

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void EnemyFixedUpdate() override;
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  // A place on the platform and the rider who stands there.
  struct Seat {
    static void Describe(Type<Seat>& type);
    TemplateName prefab;
    Ref<SceneObject> position;
    Ref<Soldier> rider;
    double emptyFor = 0;  // seconds
  };
  void Refill(Seat& seat);
  static void SetRiding(const Seat& seat, bool on);
  void Drop(Ref<SceneObject>& part, bool crumbles);
  void LoseArmorPlate();
  void Explode(Vec2 position) const;

  std::vector<Seat> seats;
  double horisontalSpeed = 1.2, verticalSpeed = 1;
  double keepDistanceFromPlayer = 38;
  double respawnTime = 3;  // seconds until a dead rider is replaced
  Ref<SceneObject> respawnPlatform, bottomPlatform, ballast, fire, balloonSprite;
  std::vector<Ref<SceneObject>> metalPlates;         // in the order in which they fall off
  std::vector<Ref<ParticleSystem>> damageParticles;  // smoke; one more for each lost plate except the first

  int health = 0;  // initial health
  int armorPlatesLost = 0;
  bool isRising = true;
};

}  // namespace quill
