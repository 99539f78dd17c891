// The buttons of the test range: one per menu, and one for each object in the open menu.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"

namespace quill {

class DebugSawnEnemyPanel final : public Component {
 public:
  static void Describe(Type<DebugSawnEnemyPanel>& type);
  void OnStart() override;

 private:
  void AddButton(SceneObject& place, const std::string& text, std::function<void()> press);
  void ExpandMenu(std::size_t menu);

  Ref<SceneObject> menuPlace, spawnPlace;
  TemplateName buttonPrefab;
  std::optional<std::size_t> openMenu;
};

}  // namespace quill
