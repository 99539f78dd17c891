#include "game/devtools/menu_controller.h"

#include <charconv>

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(MenuController);

namespace {

int Number(const std::string& text) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

}  // namespace

void MenuController::Describe(Type<MenuController>& type) {
  using Menu = MenuController;
  type.Parts<&Menu::menuBtn, &Menu::levelsBtn, &Menu::restartBtn, &Menu::backToMapBtn, &Menu::backBtn,
             &Menu::startLevelButton, &Menu::menu, &Menu::levelsMenu, &Menu::levels, &Menu::inputLevel>();
}

void MenuController::OnStart() {
  menuBtn->clicked.Add(this, &MenuController::ShowMenu);
  backBtn->clicked.Add(this, &MenuController::HideMenu);
  levelsBtn->clicked.Add(this, &MenuController::OpenLevelsMenu);
  restartBtn->clicked.Add(this, [this] { StartLevel(Played::Now().number); });
  backToMapBtn->clicked.Add(this, [this] {
    HideMenu();
    ScenesLoader::LoadScene(Scene::LevelMap, true);
  });
  startLevelButton->clicked.Add(this, [this] { StartLevel(Number(inputLevel->Text())); });
  for (SceneObject* each : levels->Children())
    each->Get<Button>()->clicked.Add(this, [this, level = Number(each->name)] { StartLevel(level); });
}

void MenuController::ShowMenu() {
  stillness = Time::Stop();
  menu->SetActive(true);
}

void MenuController::HideMenu() {
  stillness.Release();
  menu->SetActive(false);
  levelsMenu->SetActive(false);
}

void MenuController::OpenLevelsMenu() { levelsMenu->SetActive(!levelsMenu->ActiveSelf()); }

// What is no level leaves the menu open.
void MenuController::StartLevel(int level) {
  const Played next{.number = level};
  if (level == 0 || !next.Exists()) return;
  HideMenu();
  ScenesLoader::Play(next, true);
}

}  // namespace quill
