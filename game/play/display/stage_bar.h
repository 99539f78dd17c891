// Shows how many stages the postman has passed: a bar with a circle for each stage, and a sword that moves
// along it. Levels with a single stage have none.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/controls.h"

namespace quill {

class StageBar final : public Component {
 public:
  static void Describe(Type<StageBar>& type);
  void OnStart() override;

 private:
  void Init();
  void StagePassed();

  Ref<Image> stageBar, stageFill;
  Ref<Slider> swordSlider;
  std::vector<Ref<UiFrame>> stageNumbers;

  int stagesAmount = 1;
  int passedStages = 0;
};

}  // namespace quill
