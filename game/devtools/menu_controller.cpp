#include "game/devtools/menu_controller.h"

#include "engine/data/number.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/frame.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(MenuController);

void MenuController::Describe(Type<MenuController>& type) {
  using Menu = MenuController;
  type.AddChildReferences<&Menu::menuBtn, &Menu::levelsBtn, &Menu::restartBtn, &Menu::backToMapBtn,
                          &Menu::backBtn, &Menu::startLevelButton, &Menu::menu, &Menu::levelsMenu,
                          &Menu::levels, &Menu::inputLevel>();
}

void MenuController::OnStart() {
  menuBtn->clicked.Add(this, &MenuController::ShowMenu);
  backBtn->clicked.Add(this, &MenuController::HideMenu);
  levelsBtn->clicked.Add(this, &MenuController::OpenLevelsMenu);
  restartBtn->clicked.Add(this, [this] {
    HideMenu();
    ScenesLoader::RestartScene(true);
  });
  backToMapBtn->clicked.Add(this, [this] {
    HideMenu();
    ScenesLoader::LoadScene(Scene::LevelMap, true);
  });
  startLevelButton->clicked.Add(this,
                                [this] { StartLevel(ReadWholeNumber(inputLevel->Text()).value_or(0)); });
  for (SceneObject* each : levels->Children())
    each->Get<Button>()->clicked.Add(
        this, [this, level = ReadWholeNumber(each->name).value_or(0)] { StartLevel(level); });
}

void MenuController::ShowMenu() {
  timeStop = Time::Stop();
  menu->SetActive(true);
}

void MenuController::HideMenu() {
  timeStop.Release();
  menu->SetActive(false);
  levelsMenu->SetActive(false);
}

void MenuController::OpenLevelsMenu() { levelsMenu->SetActive(!levelsMenu->ActiveSelf()); }

// The menu stays open if there is no such level.
void MenuController::StartLevel(int level) {
  const PlayedLevel next{.number = level};
  if (level == 0 || !next.Exists()) return;
  HideMenu();
  ScenesLoader::Play(next, true);
}

}  // namespace quill
