#include "game/profile/progress/migration_manager.h"

#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/ladder.h"
#include "game/profile/save/storage.h"

namespace quill::MigrationManager {

namespace {

// The launcher that was "Cannon Bazooka" is "Stone Cannon Bazooka" now, and another one has the old name.
void Migration120() {
  if (Storage::GetBool("Mediation120")) return;
  if (Storage::HasKey("Cannon Bazooka")) {
    Storage::SetInt("Stone Cannon Bazooka", Storage::GetInt("Cannon Bazooka"));
    Storage::SetInt("Cannon Bazooka", 0);
  }
  Storage::SetBool("Mediation120", true);
}

// Daily rewards were counted under another name.
void Migration259() {
  if (Storage::GetBool("Migration259")) return;
  if (!Storage::HasKey("TotalDailyClaimed"))
    Storage::SetInt("TotalDailyClaimed", Storage::GetInt("DailyReward"));
  Storage::SetBool("Migration259", true);
}

// Who had finished the game has something to do again.
void NewLevelsAdded() {
  const int amount =
      RemoteData::Levels ? static_cast<int>(RemoteData::Levels->Levels.size()) : Ladder::islands.length;
  if (Storage::GetInt("AllLevelsAmount") >= amount) return;
  Storage::SetBool("CompletedAllLevels", false);
  Storage::SetInt("AllLevelsAmount", amount);
}

}  // namespace

void PerformMigration() {
  Migration120();
  Migration259();
  NewLevelsAdded();
}

}  // namespace quill::MigrationManager
