// Opens the interface of a level with empty stages, with the postman in the first one.
#pragma once

#include "game/play/course/level_course.h"
#include "game/play/display/level_ui.h"
#include "game/play/display/weapons_ui.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/played_level.h"
#include "tests/game/play/player/player_test.h"
#include "tests/game/services/ads/dummy_ads.h"

namespace quill {

class LevelUiTest : public PlayerTest {
 protected:
  LevelUiTest() {
    PlayedLevel::Begin(PlayedLevel::TutorialLevel());
    ShowDummyAds();
  }
  void Open(int stages = 2) {
    level = &Add<LevelProgression>();
    level->Object().Add<LevelCourse>();
    level->_stages.resize(stages);
    level->IsInitialized = true;
    Enter();
    ui = Assets::Instantiate("LevelInterface"_template);
    Run(0.1);
  }

  PlayerProgress& Progress() const { return *PlayerProgress::Instance(); }

  Button& ButtonNamed(std::string_view name) const {
    for (Button* each : ui->GetAllInChildren<Button>(true))
      if (each->Object().name == name) return *each;
    throw std::runtime_error("no button " + std::string(name));
  }
  void Click(std::string_view name) const { ButtonNamed(name).Click(); }
  bool Shows(std::string_view name) const { return ButtonNamed(name).Object().ActiveInHierarchy(); }

  LevelProgression* level = nullptr;
  SceneObject* ui = nullptr;
};

}  // namespace quill
