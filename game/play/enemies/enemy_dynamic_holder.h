// The feet of an enemy who stands on something that may break: notices when his stand falls, tilts or throws
// him, and what became of him when he has landed.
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

  bool isEnclosed = false;                         // under a roof: never jumps
  double velocityLimit = Balance::usual.velocity;  // up or down, at which he loses his balance
  bool isJumping = false;

  void Die();  // a moment later, once

  void OnStart() override;
  void OnFrame() override;
  void OnContact(const Contact& contact) override;
  void OnContactStay(const Contact& contact) override;
  void OnContactExit(const Contact& contact) override;

 private:
  void LoseBalance();
  void WatchFall();
  void KillEnemy();

  Ref<Body> rb;
  Ref<EnemyController> enemy;
  IPlatformEnemy* platformEnemy = nullptr;  // the same one
  bool lostFooting = false;                 // and not landed yet
  bool isFalling = false;
  bool hasDied = false;
  bool canJump = false;  // stands on wood or stone
  bool isRotationFrozen = false;
  double jumpCountdown = 0.6;  // seconds that a leap lasts at least
  double maxYVelocity = 0;
  double burdened = 0;  // seconds that more lies on him than he can bear
};

}  // namespace quill
