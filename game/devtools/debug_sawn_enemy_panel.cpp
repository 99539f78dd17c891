#include "game/devtools/debug_sawn_enemy_panel.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/devtools/shooting_range_manager.h"

namespace quill {

COMPONENT(DebugSawnEnemyPanel);

void DebugSawnEnemyPanel::Describe(Type<DebugSawnEnemyPanel>& type) {
  type.AddFields<&DebugSawnEnemyPanel::menuPlace, &DebugSawnEnemyPanel::spawnPlace,
                 &DebugSawnEnemyPanel::buttonPrefab>();
}

void DebugSawnEnemyPanel::OnStart() {
  const ShootingRangeManager* range = ShootingRangeManager::Instance();
  if (!range) return;
  for (std::size_t i = 0; i < range->menus.size(); ++i)
    AddButton(*menuPlace, range->menus[i].name, [this, i] { ExpandMenu(i); });
  AddButton(*menuPlace, "Clear", [] { ShootingRangeManager::Instance()->DestroyAll(); });
}

void DebugSawnEnemyPanel::AddButton(SceneObject& place, const std::string& text,
                                    std::function<void()> press) {
  SceneObject* made = Assets::Instantiate(buttonPrefab, {.parent = &place});
  made->name = text;
  made->GetInChildren<Label>()->SetText(text);
  made->Get<Button>()->clicked.Add(this, std::move(press));
}

void DebugSawnEnemyPanel::ExpandMenu(std::size_t menu) {
  for (SceneObject* each : std::vector(spawnPlace->Children())) each->Destroy();
  openMenu = openMenu == menu ? std::nullopt : std::optional(menu);
  if (!openMenu) return;
  for (const auto& [text] : ShootingRangeManager::Instance()->menus[menu].spawns) {
    const std::string name = text.at("name");
    AddButton(*spawnPlace, name, [name] { ShootingRangeManager::Instance()->Spawn(name); });
  }
}

}  // namespace quill
