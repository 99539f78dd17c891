// Files that must survive a full disk and a phone that goes out while they are written.
#pragma once

#include <filesystem>
#include <string_view>

namespace quill {

// Writes a whole file and waits until the disk has it.
bool WriteThrough(const std::filesystem::path& path, std::string_view text);

// Keeps other processes out until this one ends. False when one is there already.
bool TakeForThisProcess(const std::filesystem::path& folder);

// At every moment either the old text is there or the new one. Makes the folder if need be.
bool ReplaceFile(const std::filesystem::path& path, std::string_view text);

// Waits until the disk knows the folder's files by their present names. Each platform has its own way. A
// browser takes its time, and so this tells whether it kept those of the time before.
bool SyncFolder(const std::filesystem::path& folder);

// False where a browser may clear the player's files without being asked.
bool AreFilesSafe();

}  // namespace quill
