// The crossbowman. It loads its bolts, aims, and fires them all in one volley. The first volleys miss.
#pragma once

#include <array>

#include "engine/assets/names.h"
#include "game/base/debug_drawable.h"
#include "game/play/enemies/marksman.h"
#include "game/play/enemies/soldier.h"

namespace quill {

class CrossbowmanController final : public Soldier, public DebugDrawable {
 public:
  static void Describe(Type<CrossbowmanController>& type);
  void DrawDebug(Pencil& pencil) const override;

 protected:
  void Init() override;
  Routine Attack() override;
  void Interrupt() override;
  void DropWeapons() override;

 private:
  const SceneObject& Muzzle() const;
  Marksman::Weapon Bow() const { return {*anim, Muzzle(), arrowPrefab}; }
  void HideBolts();
  void DetachBow();

  // --- Called by the clips
  void LoadArrow();
  void Aim();
  void FireArrow();
  void StopFire();

  Marksman marksman;
  TemplateName arrowPrefab;
  int arrowsToShoot = 3;
  // Largest random offset of a bolt's direction on each axis, in percent of the direction vector's length.
  double deviationSize = 4;
  double waitAfterShot = 2.6, waitAfterAim = 0.4;

  std::array<Ref<SceneObject>, 3> arrowsLoaded;  // the visible bolts on the crossbow
  int shootCounter = 0;                          // bolts fired in this volley
};

}  // namespace quill
