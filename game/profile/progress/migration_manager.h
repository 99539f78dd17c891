// Brings saves of older versions up to date, before anything is read from them.
#pragma once

namespace quill::MigrationManager {

void PerformMigration();

}  // namespace quill::MigrationManager
