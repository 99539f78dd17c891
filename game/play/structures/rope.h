// A rope between two things. It shows how they hang together, and joints carry them. When one of them goes,
// it hangs from the other, and fades away; an explosion tears it.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "engine/physics/strand.h"
#include "game/play/hits/feels_blast.h"

namespace quill {

class Rope final : public Component, public FeelsBlast {
 public:
  static void Describe(Type<Rope>& type);

  Ref<SceneObject> tiedAbove, tiedBelow;  // take its ends along
  double slack = 0.02;                    // by which it is longer than the way between them

  Event<> torn;

  // Laid so, and held only at its first point.
  void HangLoose(const Polyline& laid);
  void Tear(Vec2 place);

  void OnStart() override;
  void OnEnable() override;
  void OnPhysicsStep() override;
  void OnLateFrame() override;
  void OnDisable() override { Leave(); }
  void OnBlast(Vec2 center, double radius) override;

 private:
  void Disappear();

  Ref<SceneObject> startPoint, endPoint;  // what holds it now
  std::optional<Strand> strand;
  bool isFading = false;
};

}  // namespace quill
