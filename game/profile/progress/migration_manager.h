// Upgrades saves of older versions. Must run before anything else reads the save.
#pragma once

namespace quill::MigrationManager {

void PerformMigration();

}  // namespace quill::MigrationManager
