// A zombie gunner with its head in a pickle jar. It pushes its cannon into position, cranks up the barrel and
// lobs balls.
#pragma once

#include "engine/tween/tween.h"
#include "game/base/debug_drawable.h"
#include "game/play/enemies/guns/gun_crew.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class ZombieCannoneer final : public GunCrew, public DebugDrawable {
 public:
  static void Describe(Type<ZombieCannoneer>& type);
  void DrawDebug(Pencil& pencil) const override;

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void Alert() override;
  Routine Attack() override;
  void Interrupt() override;
  void Celebrate() override;
  void Burn() override;
  void ComeApart() override;

 private:
  bool HasReachedPosition() const;
  void Roll(bool rolls);
  void PushSurroundings();
  void TurnBarrel(double angle, double seconds, double delay);
  void LowerBarrel();  // starts after 0.9 seconds
  SceneObject& Barrel() const;
  const SceneObject& Muzzle() const;

  // --- Called by the clips
  void Aim();
  void StopAim();
  void PullLever();
  void Shoot();
  void ResetShoot();

  LobAim launch;
  double waitAfterShot = 2.5;
  double pushSpeed = 2.5;
  bool isStatic = false;           // fires from where it stands
  Ref<SceneObject> shootPosition;  // where it stops unless it is static

  Tween turning;  // of the barrel
};

}  // namespace quill
