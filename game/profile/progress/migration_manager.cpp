#include "game/profile/progress/migration_manager.h"

#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/profile/progress/ladder.h"
#include "game/profile/save/storage.h"

namespace quill::MigrationManager {

namespace {

constexpr Storage::Flag isRenamed{"Mediation120"}, isCounted{"Migration259"};
constexpr Storage::Flag hasCompletedAll{"CompletedAllLevels"};
constexpr Storage::Number knownLevels{"AllLevelsAmount"};
constexpr Storage::Number cannonBazooka{"Cannon Bazooka"}, stoneCannonBazooka{"Stone Cannon Bazooka"};

// The launcher that was "Cannon Bazooka" is "Stone Cannon Bazooka" now, and another one has the old name.
void Migration120() {
  if (isRenamed) return;
  if (cannonBazooka.Exists()) {
    stoneCannonBazooka = cannonBazooka;
    cannonBazooka = 0;
  }
  isRenamed = true;
}

// Daily rewards were counted under another name.
void Migration259() {
  if (isCounted) return;
  if (!DailyRewards::allClaims.Exists()) DailyRewards::allClaims = DailyRewards::nextDay;
  isCounted = true;
}

// Who had finished the game has something to do again.
void NewLevelsAdded() {
  const int amount =
      RemoteData::Levels ? static_cast<int>(RemoteData::Levels->Levels.size()) : Ladder::islands.length;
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
