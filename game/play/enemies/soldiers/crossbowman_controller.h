// The crossbowman. Awake, he loads his bolts, aims, and lets them all fly in one volley; the first volleys
// miss.
#pragma once

#include <array>

#include "engine/assets/names.h"
#include "game/base/sketched.h"
#include "game/play/enemies/marksman.h"
#include "game/play/enemies/soldier.h"

namespace quill {

class CrossbowmanController final : public Soldier, public Sketched {
 public:
  static void Describe(Type<CrossbowmanController>& type);
  void Sketch(Pencil& pencil) const override;

 protected:
  void Init() override;
  Routine Attack() override;
  void Interrupt() override;
  void DropWeapons() override;

 private:
  const SceneObject& Muzzle() const;
  Marksman::Weapon Bow() const { return {*anim, Muzzle(), arrowPrefab}; }
  void Unload();
  void DetachBow();

  // --- Called by the clips
  void LoadArrow();
  void Aim();
  void FireArrow();
  void StopFire();

  Marksman marksman;
  TemplateName arrowPrefab;
  int arrowsToShoot = 3;
  double deviationSize = 4;  // hundredths by which a bolt strays
  double waitAfterShot = 2.6, waitAfterAim = 0.4;

  std::array<Ref<SceneObject>, 3> arrowsLoaded;  // as they lie on the crossbow
  int shootCounter = 0;                          // bolts of this volley that have left
};

}  // namespace quill
