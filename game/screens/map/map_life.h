// Sails, waves, swimmers, smoke: what moves by itself on a map, each in its own way.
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
  // How a picture of scenery moves, as a field block; null for what stands still.
  static Json Of(std::string_view sprite);

  void OnStart() override;

 private:
  Routine Swim();
  void Rise();

  MapMotion motion = MapMotion::Drifts;
  Vec2 way;            // and back; of what sways, x tells the degrees
  double seconds = 1;  // one way, one turn, one puff
};

}  // namespace quill
