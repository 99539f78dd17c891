// Whoever tries a weapon that wants some skill sees the road of a good first shot, until he has fired it.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/one.h"
#include "engine/object/type.h"
#include "game/profile/catalogue/game_item.h"

namespace quill {

class AimGuide final : public Component, public One<AimGuide> {
 public:
  static void Describe(Type<AimGuide>& type);

  // Whether the level teaches the weapon that is tried; nothing else distracts him then.
  static bool IsTeaching();

  void OnStart() override;

 private:
  struct Road {
    static void Describe(Type<Road>& type);
    TemplateName weapon;
    double angle = 0;  // of a full pull
  };
  const Road* RoadForTried() const;
  void Draw();

  std::vector<Road> roads;  // one for each weapon that is tried here
  TemplateName dot;
};

}  // namespace quill
