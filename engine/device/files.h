// File writes that survive a full disk and a power loss half-way.
#pragma once

#include <filesystem>
#include <string_view>

namespace quill {

// Writes a file and flushes it to the disk (fsync).
bool WriteAndFlush(const std::filesystem::path& path, std::string_view text);

// Locks the folder for this process until it exits. Returns false if another process has locked it.
bool LockFolder(const std::filesystem::path& folder);

// Replaces a file atomically: after a crash, either the old or the new text is there. Creates missing
// folders.
bool ReplaceFile(const std::filesystem::path& path, std::string_view text);

// Flushes the folder's entries, i.e. new and renamed files, to the disk. Implemented per platform. Browsers
// flush asynchronously, so there the result tells whether the previous flush succeeded.
bool FlushFolder(const std::filesystem::path& folder);

// False if the browser may delete the player's files without asking.
bool AreFilesPersistent();

}  // namespace quill
