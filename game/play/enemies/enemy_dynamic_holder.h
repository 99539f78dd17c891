// The body under an enemy that stands on a structure. Notices when the structure falls, tilts or throws the
// enemy off. Kills the enemy when it lands.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/player/balance.h"

namespace quill {

class Body;
class EnemyController;
class IPlatformEnemy;

class EnemyDynamicHolder final : public Component {
 public:
  static void Describe(Type<EnemyDynamicHolder>& type);

  bool isEnclosed = false;  // has a roof above it: never jumps
  // Vertical speed at which the enemy loses its balance.
  double velocityLimit = Balance::defaultLimits.velocity;
  bool isJumping = false;

  void Die();  // after a short delay; further calls do nothing

  void OnStart() override;
  void OnFrame() override;
  void OnContact(const Contact& contact) override;
  void OnContactStay(const Contact& contact) override;
  void OnContactExit(const Contact& contact) override;

 private:
  void LoseBalance();
  void DieWhenFallEnds();
  void KillEnemy();

  Ref<Body> rb;
  Ref<EnemyController> enemy;
  IPlatformEnemy* platformEnemy = nullptr;  // the same object as `enemy`
  bool lostFooting = false;                 // from the loss of its balance until it lands
  bool isFalling = false;
  bool hasDied = false;
  bool canJump = false;  // touches wood, stone or glass
  bool isRotationFrozen = false;
  double jumpCountdown = 0.6;  // minimum duration of a jump, in seconds
  double maxYVelocity = 0;
  double overloadedFor = 0;  // seconds under a load that it can't bear
};

}  // namespace quill
