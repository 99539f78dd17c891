// Interfaces through which other objects, such as sensors, call an enemy without knowing its class.
#pragma once

namespace quill {

// An enemy that stands on a structure, which may collapse.
class IPlatformEnemy {
 public:
  virtual ~IPlatformEnemy() = default;
  virtual void FreeFall() = 0;
  virtual void LooseFooting() = 0;
  virtual void Jump() = 0;  // jumps off before the structure falls
};

// An enemy that stands on the ground until it takes off.
class IFLyingEnemy {
 public:
  virtual ~IFLyingEnemy() = default;
  virtual void JumpInAir() = 0;
};

// An enemy that walks up to the postman.
class IGroundEnemy {
 public:
  virtual ~IGroundEnemy() = default;
  virtual void AttackPlayer() = 0;
  virtual void ThrowWeapon() = 0;    // called when the way is blocked
  virtual void DestroyObstacle() {}  // plays the blow; the caller has already removed the obstacle
};

// A battering ram and the two enemies that push it. The ram's shields protect these enemies.
class IRam {
 public:
  virtual ~IRam() = default;
  virtual void StartMoving() = 0;
  virtual void StopMoving() = 0;
};

class IRamPusher {
 public:
  virtual ~IRamPusher() = default;
  virtual void SetProtection(bool value) = 0;
  virtual void AbandonRam(bool throwWeapon) = 0;
};

}  // namespace quill
