// Three buttons that spawn enemies in trials and on the test range: two for swordsmen and one for an archer,
// which also renews the archer's platform.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Button;

class EnemySpawner final : public Component {
 public:
  static void Describe(Type<EnemySpawner>& type);
  void OnStart() override;

 private:
  void Spawn(const TemplateName& enemy, const SceneObject& place) const;
  Routine TestArcher();

  TemplateName swordsman, archer;
  Ref<Button> swordsmanSpawnBtn1, swordsmanSpawnBtn2, testArcherBtn;
  Ref<SceneObject> hidingPlatform;
  Ref<SceneObject> swordsmanSpawnPosition1, swordsmanSpawnPosition2, archerSpawnPosition;
};

}  // namespace quill
