// Where the game's files lie: the texts in the source tree, and what the bake made of pictures, sounds and
// fonts.
#pragma once

#include <filesystem>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>

namespace quill {

const std::filesystem::path& AssetsFolder();  // scenes, templates, levels, rigs, texts, data
const std::filesystem::path& BakedFolder();   // atlas.json, pages, sounds, fonts

// A pack brings more of both, in folders of these names: PACK/assets and PACK/baked.
void AddPackFolder(const std::filesystem::path& pack);
// The first among the baked folders that has it.
std::filesystem::path BakedFile(const std::filesystem::path& name);

using FilesByName = std::map<std::string, std::filesystem::path, std::less<>>;

// All .json files below these folders of assets/. Names are addresses: it is an error if two share one.
FilesByName ListAssets(std::initializer_list<std::string_view> folders);
// The rig "archer" is assets/rigs/…/archer.json, wherever below that folder it lies.
std::filesystem::path RigFile(std::string_view name);

// For tests that bring files of their own.
void SetAssetsFolder(std::filesystem::path folder);
void SetBakedFolder(std::filesystem::path folder);

}  // namespace quill
