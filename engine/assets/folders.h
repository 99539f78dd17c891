// Locations of the game's files: text assets, and the pictures, sounds and fonts that the bake generates.
#pragma once

#include <filesystem>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>

namespace quill {

const std::filesystem::path& AssetsFolder();  // scenes, templates, levels, rigs, texts, data
const std::filesystem::path& BakedFolder();   // atlas.json, pages, sounds, fonts

// Lets the functions below also find the files of a downloaded content pack, in PACK/assets and PACK/baked.
void AddPackToSearchPath(const std::filesystem::path& pack);
// Finds a baked file. Content packs are searched first.
std::filesystem::path BakedFile(const std::filesystem::path& name);

using FilesByName = std::map<std::string, std::filesystem::path, std::less<>>;

// All .json files below these folders of assets/, by file name without the extension. Duplicate names are
// logged as errors.
FilesByName ListAssets(std::initializer_list<std::string_view> folders);
// Finds assets/rigs/**/NAME.json.
std::filesystem::path RigFile(std::string_view name);

// For tests with files of their own.
void SetAssetsFolder(std::filesystem::path folder);
void SetBakedFolder(std::filesystem::path folder);

}  // namespace quill
