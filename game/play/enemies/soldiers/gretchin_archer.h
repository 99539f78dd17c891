// The archer. It aims, draws and shoots again and again. The first shots miss.
#pragma once

#include "engine/assets/names.h"
#include "game/base/debug_drawable.h"
#include "game/play/enemies/marksman.h"
#include "game/play/enemies/soldier.h"

namespace quill {

class BowLine;

class GretchinArcher : public Soldier, public DebugDrawable {
 public:
  static void Describe(Type<GretchinArcher>& type);
  void DrawDebug(Pencil& pencil) const override;

 protected:
  void Init() override;
  Routine Attack() override;
  void Interrupt() override;
  void DropWeapons() override;

 private:
  Marksman::Weapon Bow() const { return {*anim, *arrow, arrowPrefab}; }
  void ShootArrow();
  void SetDrawingOrders(int bowOrder, int stringOrder);
  void DetachBowAndArrow();

  Marksman marksman;
  TemplateName arrowPrefab;

  Ref<SceneObject> bow, arrow;  // `arrow` is the one on the string
  Ref<BowLine> bowline;
};

}  // namespace quill
