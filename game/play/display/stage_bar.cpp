#include "game/play/display/stage_bar.h"

#include <array>

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(StageBar);

namespace {

constexpr double reach = 288;  // distance from the bar's middle to its outer circles

// Positions of the bar's fill and of the sword during each stage, from 0 to 1. The first entry of
// `stageMarks` is for levels with two stages, the last for levels with five.
struct StageMarks {
  std::array<double, 5> fill, sword;
};
constexpr std::array<StageMarks, 4> stageMarks{{
    {{0.101, 1}, {0, 1}},
    {{0.101, 0.548, 1}, {0, 0.5, 1}},
    {{0.101, 0.397, 0.702, 1}, {0, 0.328, 0.669, 1}},
    {{0.101, 0.326, 0.546, 0.762, 1}, {0, 0.25, 0.5, 0.74, 1}},
}};

}  // namespace

void StageBar::Describe(Type<StageBar>& type) {
  type.AddFields<&StageBar::stageBar, &StageBar::stageFill, &StageBar::swordSlider,
                 &StageBar::stageNumbers>();
}

void StageBar::OnStart() { LevelProgression::OnceInitialized(*this, &StageBar::Init); }

void StageBar::Init() {
  if (!PlayedLevel::Current().IsTower())
    stagesAmount = static_cast<int>(LevelProgression::Instance()->_stages.size());
  const bool hasBar = stagesAmount >= 2 && stagesAmount <= 5;
  stageBar->Object().SetActive(hasBar);
  if (!hasBar) return;
  const std::string number = std::to_string(stagesAmount);
  stageBar->sprite = Sprites::Find("ui/hud/stages-" + number);
  stageFill->sprite = Sprites::Find("ui/hud/stages-fill-" + number);
  stageFill->fill = stageMarks[stagesAmount - 2].fill[0];
  for (int i = 0; i < static_cast<int>(stageNumbers.size()); ++i) {
    stageNumbers[i]->Object().SetActive(i < stagesAmount);
    stageNumbers[i]->SetPosition({reach * (2.0 * i / (stagesAmount - 1) - 1), stageNumbers[i]->Position().y});
  }
  LevelEvents::stagePassed.Add(this, &StageBar::StagePassed);
}

void StageBar::StagePassed() {
  constexpr double seconds = 1.2;
  if (++passedStages >= stagesAmount) return;
  const StageMarks& marks = stageMarks[stagesAmount - 2];
  Tween::Value(this, marks.fill[passedStages - 1], marks.fill[passedStages], seconds,
               [this](double fill) { stageFill->fill = fill; });
  Tween::Value(this, marks.sword[passedStages - 1], marks.sword[passedStages], seconds,
               [this](double value) { swordSlider->SetValue(value); });
}

}  // namespace quill
