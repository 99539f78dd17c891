#include "game/devtools/shooting_range_manager.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/play/display/boss_health_ui.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(ShootingRangeManager);

// An object that can be spawned is stored as JSON and created only when it is spawned. The asset checker
// (`ReadContext::locate`) also builds a template from the JSON, to find errors.
template <>
struct FieldTraits<ShootingRangeManager::Thing> {
  static void Read(const Json& value, ShootingRangeManager::Thing& field, ReadContext& context) {
    field.text = value;
    if (ReadContext::locate) Template(context.file, value, &Assets::Template);
  }
  static void Copy(const ShootingRangeManager::Thing& from, ShootingRangeManager::Thing& to,
                   const CopyContext&) {
    to = from;
  }
};

namespace {

constexpr double sweepTime = 0.1;

}  // namespace

void ShootingRangeManager::Menu::Describe(Type<Menu>& type) {
  type.AddFields<&Menu::name, &Menu::spawns, &Menu::ground, &Menu::areGrounds, &Menu::areAdded>();
}

void ShootingRangeManager::Describe(Type<ShootingRangeManager>& type) {
  type.AddFields<&ShootingRangeManager::menus, &ShootingRangeManager::stage, &ShootingRangeManager::ground,
                 &ShootingRangeManager::destroyer, &ShootingRangeManager::place>();
}

void ShootingRangeManager::Spawn(const std::string& name) {
  for (const Menu& menu : menus)
    for (const auto& [text] : menu.spawns) {
      if (text.value("name", "") != name) continue;
      if (menu.areGrounds) return SpawnGround(text);
      if (menu.areAdded) return SpawnObject(text);
      if (!menu.ground.empty()) Spawn(menu.ground);
      return StartStageChange(ReplaceObjects(text));
    }
  StartStageChange(ReplaceObjects({{"base", name}, {"at", {place.x, place.y}}}));
}

// A second click cancels the change that the first one started.
void ShootingRangeManager::StartStageChange(Routine change) {
  changing.Stop();
  changing = Start(std::move(change));
}

Routine ShootingRangeManager::ReplaceObjects(Json spawn) {
  co_await RemoveObjects();
  SpawnObject(spawn);
}

void ShootingRangeManager::SpawnObject(const Json& spawn) {
  const Template made("test range", spawn, &Assets::Template);
  const SceneObject& spawned = Instantiate(made, {.parent = stage.Get()});
  for (EnemyController* enemy : spawned.GetAllInChildren<EnemyController>())
    LevelProgression::Instance()->AddEnemy(*enemy);
}

void ShootingRangeManager::SpawnGround(const Json& spawn) {
  if (ground) ground->Destroy();
  ground = Instantiate(Template("test range", spawn, &Assets::Template), {.parent = stage->Parent()});
}

void ShootingRangeManager::DestroyAll() { StartStageChange(RemoveObjects()); }

Routine ShootingRangeManager::RemoveObjects() {
  for (SceneObject* each : std::vector(stage->Children()))
    if (each->ActiveSelf()) each->Destroy();
  if (BossHealthUI* hearts = BossHealthUI::Instance()) hearts->Reset();
  destroyer->SetActive(true);
  co_await Seconds(sweepTime);
  destroyer->SetActive(false);
}

}  // namespace quill
