// A rope between two objects. Only visual: joints carry the weight. When one of the objects is gone, the rope
// hangs from the other and fades out. Explosions tear it.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "engine/physics/verlet_rope.h"
#include "game/play/hits/blast_listener.h"

namespace quill {

class Rope final : public Component, public BlastListener {
 public:
  static void Describe(Type<Rope>& type);

  Ref<SceneObject> tiedAbove, tiedBelow;  // objects that its ends follow
  double slack = 0.02;                    // share by which it is longer than the distance between its ends

  Event<> torn;

  // Starts in the given shape, held only at its first point.
  void HangFreely(const Polyline& shape);
  void Tear(Vec2 place);
  void LetGo();  // releases the lower end, so that the rope hangs from `tiedAbove`

  void OnStart() override;
  void OnEnable() override;
  void OnPhysicsStep() override;
  void OnLateFrame() override;
  void OnDisable() override { Unregister(); }
  void OnBlast(Vec2 center, double radius) override;

 private:
  void Disappear();

  Ref<SceneObject> startPoint, endPoint;  // its current ends; null where it hangs loose
  std::optional<VerletRope> strand;
  bool isFading = false;
};

}  // namespace quill
