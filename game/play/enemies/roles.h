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
  virtual void ThrowWeapon() = 0;  // there is no way on
};

// Survives a hit: a shot harms it only once. On a boss stage, hearts on the screen show its health.
class IBossEnemy {
 public:
  virtual ~IBossEnemy() = default;

 protected:
  static void ShowHearts(int health);
  static void LoseHeart();
  static void LoseAllHearts();
};

}  // namespace quill
