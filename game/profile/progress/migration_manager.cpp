#include "game/profile/progress/migration_manager.h"

#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/save/storage.h"

namespace quill::MigrationManager {

namespace {

constexpr Storage::Flag hasRunMigration120{"Mediation120"}, hasRunMigration259{"Migration259"};
constexpr Storage::Flag hasCompletedAll{"CompletedAllLevels"};
constexpr Storage::Number knownLevels{"AllLevelsAmount"};
constexpr Storage::Number cannonBazooka{"Cannon Bazooka"}, stoneCannonBazooka{"Stone Cannon Bazooka"};

// Version 120 renamed "Cannon Bazooka" to "Stone Cannon Bazooka" and gave the old name to a new weapon.
void Migration120() {
  if (hasRunMigration120) return;
  if (cannonBazooka.Exists()) {
    stoneCannonBazooka = cannonBazooka;
    cannonBazooka = 0;
  }
  hasRunMigration120 = true;
}

// Version 259 counts all claimed daily rewards separately; older saves only have the next day's index.
void Migration259() {
  if (hasRunMigration259) return;
  if (!DailyRewards::allClaims.Exists()) DailyRewards::allClaims = DailyRewards::nextDay;
  hasRunMigration259 = true;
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
