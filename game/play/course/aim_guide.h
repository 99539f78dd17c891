// Shows the path of a good first shot while the player tries out a weapon that is hard to aim. It disappears
// after the first shot.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "game/profile/catalogue/game_item.h"

namespace quill {

class AimGuide final : public Component, public Singleton<AimGuide> {
 public:
  static void Describe(Type<AimGuide>& type);

  // True if this level shows the path for the weapon being tried. The skill book is hidden then.
  static bool IsTeaching();

  void OnStart() override;

 private:
  struct GoodShot {
    static void Describe(Type<GoodShot>& type);
    TemplateName weapon;
    double angle = 0;  // degrees, for a full pull
  };
  const GoodShot* FindGoodShot() const;
  void Draw();

  std::vector<GoodShot> roads;  // one for each weapon that is hard to aim
  TemplateName dot;
};

}  // namespace quill
