// Where the game's files lie: the texts in the source tree, and what the bake made of pictures, sounds and
// fonts.
#pragma once

#include <filesystem>

namespace quill {

const std::filesystem::path& AssetsFolder();  // scenes, templates, levels, rigs, texts, data
const std::filesystem::path& BakedFolder();   // atlas.json, pages, sounds, fonts

// For tests that bring files of their own.
void SetAssetsFolder(std::filesystem::path folder);
void SetBakedFolder(std::filesystem::path folder);

}  // namespace quill
