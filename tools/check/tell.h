// The text files, and how to tell of a mistake in one: with the line where it stands.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/template.h"

namespace quill {

std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder, std::string_view ending);
std::string TextOf(const std::filesystem::path& file);
std::filesystem::path FileOf(const std::string& address);  // of a template
inline std::filesystem::path FileOf(const Template& read) { return FileOf(read.Address()); }

// "assets/rigs/play/archer.json:12". What the message quotes last is what is wrong. Where the file doesn't
// say that, the place's words lead there, each standing after the last one: "Bow: BowString.muzzle".
std::string Locate(const std::filesystem::path& file, std::string_view place, std::string_view message);

bool Says(const std::filesystem::path& file, std::string_view message);  // what it quotes last

// The file's path is whole, or begins in assets/. The same mistake is told once, however many come upon it.
void Tell(const std::filesystem::path& file, std::string_view place, std::string_view message);

}  // namespace quill
