#include "game/devtools/enemy_spawner.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(EnemySpawner);

void EnemySpawner::Describe(Type<EnemySpawner>& type) {
  type.AddFields<&EnemySpawner::swordsman, &EnemySpawner::archer, &EnemySpawner::swordsmanSpawnBtn1,
                 &EnemySpawner::swordsmanSpawnBtn2, &EnemySpawner::testArcherBtn,
                 &EnemySpawner::hidingPlatform, &EnemySpawner::swordsmanSpawnPosition1,
                 &EnemySpawner::swordsmanSpawnPosition2, &EnemySpawner::archerSpawnPosition>();
}

void EnemySpawner::OnStart() {
  swordsmanSpawnBtn1->clicked.Add(this, [this] { Spawn(swordsman, *swordsmanSpawnPosition1); });
  swordsmanSpawnBtn2->clicked.Add(this, [this] { Spawn(swordsman, *swordsmanSpawnPosition2); });
  testArcherBtn->clicked.Add(this, [this] { Start(&EnemySpawner::TestArcher); });
}

void EnemySpawner::Spawn(const TemplateName& enemy, const SceneObject& place) const {
  const SceneObject& made =
      *Assets::Instantiate(enemy, {.position = place.Position(), .parent = Object().Parent()});
  LevelProgression::Instance()->AddEnemy(*made.Get<Enemy>());
}

Routine EnemySpawner::TestArcher() {
  constexpr double withoutPlatform = 3, settling = 0.5;  // seconds
  hidingPlatform->SetActive(false);
  co_await Seconds(withoutPlatform);
  hidingPlatform->SetActive(true);
  co_await Seconds(settling);
  Spawn(archer, *archerSpawnPosition);
}

}  // namespace quill
