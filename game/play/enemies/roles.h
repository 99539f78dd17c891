// What holders, sensors and shots ask of an enemy without knowing its class.
#pragma once

namespace quill {

// Stands on something that may give way.
class IPlatformEnemy {
 public:
  virtual ~IPlatformEnemy() = default;
  virtual void FreeFall() = 0;
  virtual void LooseFooting() = 0;
  virtual void Jump() = 0;  // off, before it is too late
};

// Stands on a flying machine.
class IFLyingEnemy {
 public:
  virtual ~IFLyingEnemy() = default;
  virtual void JumpInAir() = 0;
};

// Comes to the player on foot.
class IGroundEnemy {
 public:
  virtual ~IGroundEnemy() = default;
  virtual void AttackPlayer() = 0;
  virtual void ThrowWeapon() = 0;    // there is no way on
  virtual void DestroyObstacle() {}  // one that a level has marked
};

// A cart with a beam, and the two who push it. They are safe as long as its shields stand.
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
