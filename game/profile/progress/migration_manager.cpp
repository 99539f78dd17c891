#include "game/profile/progress/migration_manager.h"

#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/save/storage.h"

namespace quill::MigrationManager {

namespace {

constexpr Storage::Flag isRenamed{"Mediation120"}, isCounted{"Migration259"};
constexpr Storage::Flag hasCompletedAll{"CompletedAllLevels"};
constexpr Storage::Number knownLevels{"AllLevelsAmount"};
constexpr Storage::Number cannonBazooka{"Cannon Bazooka"}, stoneCannonBazooka{"Stone Cannon Bazooka"};

// Version 120 renamed "Cannon Bazooka" to "Stone Cannon Bazooka" and gave the old name to a new weapon.
void Migration120() {
  if (isRenamed) return;
  if (cannonBazooka.Exists()) {
    stoneCannonBazooka = cannonBazooka;
    cannonBazooka = 0;
  }
  isRenamed = true;
}

// Version 259 counts all claimed daily rewards separately; older saves only have the next day's index.
void Migration259() {
  if (isCounted) return;
  if (!DailyRewards::allClaims.Exists()) DailyRewards::allClaims = DailyRewards::nextDay;
  isCounted = true;
}

// Resets "completed all levels" when an update has added levels.
void NewLevelsAdded() {
  const int amount =
      RemoteData::Levels ? static_cast<int>(RemoteData::Levels->Levels.size()) : LevelSeries::islands.length;
  if (knownLevels >= amount) return;
  hasCompletedAll = false;
  knownLevels = amount;
}

}  // namespace

void PerformMigration() {
  Migration120();
  Migration259();
  NewLevelsAdded();
}

}  // namespace quill::MigrationManager
