// The catalogue of templates: assets/templates/**/NAME.json and assets/levels/NAME.json, addressed by NAME.
#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

#include "engine/object/template.h"

namespace quill::Assets {

// Read on first use and kept. An unknown address gives nothing, after one line in the log.
quill::Template* Template(std::string_view address);
bool Has(std::string_view address);
std::vector<std::string> Addresses();

// Copies a template into the scene; nothing when it is missing.
SceneObject* Instantiate(std::string_view address, const Placement& placement = {});

// What a pack holds is there from now on: templates, levels, rigs, pictures and sounds.
void AddPack(const std::filesystem::path& folder);

// Forgets all templates, so that the next use reads the files again.
void Reset();

}  // namespace quill::Assets
