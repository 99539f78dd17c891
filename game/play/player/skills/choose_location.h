// Older aiming screen for the nuke: a crosshair with changing coordinates. Works without the skill book: the
// next touch aims, and the bomb falls when the finger lifts.
#pragma once

#include <string>

#include "game/play/player/skills/nuke_skill.h"

namespace quill {

class Image;
class Label;

class ChooseLocation final : public ChooseNukeLocation {
 public:
  static void Describe(Type<ChooseLocation>& type);

  void OnStart() override;
  void OnFrame() override;

 private:
  void Launch() override;
  void Follow(Vec2 finger) const;  // in pixels

  Ref<SceneObject> title, sight;         // `title` is shown until the first touch, `sight` afterwards
  Ref<SceneObject> target, x, y;         // crosshair and its two lines
  Ref<Label> northText, eastText;        // coordinates of the crosshair
  std::vector<Ref<Image>> randomValues;  // two decorative gauges
  std::string N_TEXT = "N 46° 31′ ", E_TEXT = "E 9° 52′ ";
  double N_Seconds = 20, E_Seconds = 34;
  bool isAiming = false;
};

}  // namespace quill
