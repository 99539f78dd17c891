// Ambient motion on a map: sails, waves, swimmers, smoke.
#pragma once

#include <string_view>

#include "engine/data/json.h"
#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"

namespace quill {

NAMED_ENUM(MapMotion, Turns, Drifts, Sways, Swims, Rises, Flaps)

class MapLife final : public Component {
 public:
  static void Describe(Type<MapLife>& type);
  // Returns the fields of this component for a sprite of the scenery, or null if the sprite doesn't move.
  static Json MotionSettingsFor(std::string_view sprite);

  void OnStart() override;

 private:
  Routine Swim();
  void RiseLikeSmoke();

  MapMotion motion = MapMotion::Drifts;
  Vec2 way;            // offset of the movement; for Sways, x is the angle in degrees
  double seconds = 1;  // duration of one turn, one puff, or the movement in one direction
};

}  // namespace quill
