// The older sight for the big red button: a crosshair with running coordinates. It needs no book. Where it
// stands, the next finger aims, and the bomb falls when that lets go.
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

  Ref<SceneObject> title, sight;         // shown until a finger comes, and from then on
  Ref<SceneObject> target, x, y;         // the crosshair, and the lines through it
  Ref<Label> northText, eastText;        // run along with them
  std::vector<Ref<Image>> randomValues;  // two gauges that look important
  std::string N_TEXT = "N 46° 31′ ", E_TEXT = "E 9° 52′ ";
  double N_Seconds = 20, E_Seconds = 34;
  bool isAiming = false;
};

}  // namespace quill
