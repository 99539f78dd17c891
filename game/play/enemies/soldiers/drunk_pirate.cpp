#include "game/play/enemies/soldiers/drunk_pirate.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(DrunkPirate);

void DrunkPirate::Describe(Type<DrunkPirate>& type) {
  type.InheritFrom<Thrower>();
  type.AddFields<&DrunkPirate::pirateType>();
  type.AddPoses({"throwBottle"});
  type.AddClipMethod("Throw", &DrunkPirate::ThrowBottle);
  type.AddClipMethods<&DrunkPirate::DrinkSound>();
}

Routine DrunkPirate::Attack() {
  if (pirateType == PirateType::IdleOnly)
    SetPose("idle");
  else
    co_await Thrower::Attack();
}

void DrunkPirate::ThrowBottle() {
  if (InPose("throwBottle")) SetPose("idle");
  Throw("Pop_up"_sound);
}

}  // namespace quill
