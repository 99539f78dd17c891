#include "game/devtools/script_variables.h"

#include <algorithm>

#include "engine/assets/scenes.h"
#include "engine/data/number.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"
#include "game/play/devices/power/powered_device.h"
#include "game/play/display/pause_menu_controller.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/shooting_manager.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

namespace {

PlayerProgress* Progress() { return PlayerProgress::Instance(); }

const LevelProgression* Level() { return LevelProgression::Instance(); }

const PlayerController* Player() { return PlayerDynamicHolder::Player(); }

std::string Result() {
  if (!Level() || !Level()->gameEnded) return "none";
  return Level()->defeat ? "lost" : "won";
}

std::string DefeatReason() {
  return std::string(Level() && Level()->defeat ? ToString(*Level()->defeat) : "none");
}

std::string OpenPopup() {
  if (const PauseMenuController* pause = PauseMenuController::Instance(); pause && pause->isPaused)
    return "PauseMenu";
  const PopUp* popup = PopUp::Topmost();
  if (!popup) return "none";
  const std::string& name = popup->Object().name;
  return name.substr(0, name.find("(Clone)"));
}

}  // namespace

const std::vector<ScriptVariable>& AllScriptVariables() {
  static const std::vector<ScriptVariable> values = {
      {"scene", "the open scene: MainMenu, LevelMap, Level …", [] { return Json(Scenes::Current()); }},
      {"level", "the level being played, 0 outside levels",
       [] { return Json(PlayedLevel::Current().number); }},
      {"stage", "the stage of the level, from 1; a cleared one waits for \"click NextStageBtn\"",
       [] { return Json(Level() ? Level()->stageIndex + 1 : 0); }},
      {"enemies", "enemies alive in this stage",
       [] { return Json(Level() ? Level()->GetAliveEnemies().size() : 0); }},
      {"machines", "machines that have power",
       [] {
         return Json(std::ranges::count_if(World::FindAll<PoweredDevice>(),
                                           [](const PoweredDevice* each) { return each->HasPower(); }));
       }},
      {"aiming", "whether the postman can aim and shoot: yes or no",
       [] { return Json(Player() && ShootingManager::CanShoot()); }},
      {"health", "the postman's health", [] { return Json(Player() ? Player()->healthPoints : 0); }},
      {"ammo", "shots left in the chosen weapon",
       [] {
         const PlayerLoadout* loadout = Player() ? Player()->loadout.Get() : nullptr;
         return Json(loadout ? loadout->Ammo[loadout->activeWeaponIndex] : 0);
       }},
      {"mana", "the player's mana", [] { return Json(Progress() ? Progress()->CurrentMana() : 0); }},
      {"stars", "stars collected in this level; in the tower, keys",
       [] { return Json(Level() ? Level()->stars : 0); }},
      {"result", "how the level ended: won, lost or none; after the last stage, \"click EndLevelBtn\"",
       [] { return Json(Result()); }},
      {"defeat", "why it was lost: Death, NoShots or none", [] { return Json(DefeatReason()); }},
      {"popup", "the open popup's object, or none", [] { return Json(OpenPopup()); }},
      {"gold", "the player's gold", [] { return Json(Progress() ? Progress()->Gold() : 0); }},
      {"gems", "the player's gems", [] { return Json(Progress() ? Progress()->Gems() : 0); }},
      {"time", "seconds since the start, pauses and loading included",
       [] { return Json(std::round(Time::RealNow() * 1000) / 1000); }},
  };
  return values;
}

const ScriptVariable* FindScriptVariable(std::string_view name) {
  for (const ScriptVariable& each : AllScriptVariables())
    if (each.name == name) return &each;
  return nullptr;
}

Json ReadScriptVariables() {
  Json all = Json::object();
  for (const ScriptVariable& each : AllScriptVariables()) {
    const Json value = each.read();
    all[std::string(each.name)] = value.is_boolean() ? Json(FormatScriptValue(value)) : value;
  }
  return all;
}

std::string FormatScriptValue(const Json& value) {
  if (value.is_boolean()) return value.get<bool>() ? "yes" : "no";
  if (value.is_string()) return value.get<std::string>();
  if (value.is_number_float()) return fmt::format("{:.6g}", value.get<double>());
  return value.dump();
}

bool MatchesScriptCondition(const Json& value, std::string_view wanted) {
  const std::string text = FormatScriptValue(value);
  const std::size_t signs = std::min(wanted.find_first_not_of("<>="), wanted.size());
  const std::string_view sign = wanted.substr(0, signs), rest = wanted.substr(signs);
  const auto actual = ReadNumber(text), bound = ReadNumber(rest);
  if (!actual || !bound) return sign.empty() && text == wanted;
  if (sign == ">") return *actual > *bound;
  if (sign == "<") return *actual < *bound;
  if (sign == ">=") return *actual >= *bound;
  if (sign == "<=") return *actual <= *bound;
  return (sign.empty() || sign == "=") && *actual == *bound;
}

}  // namespace quill
