// The catalogue of templates: assets/templates/**/NAME.json and assets/levels/NAME.json, addressed by NAME.
#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/template.h"

namespace quill::Assets {

// Read on first use and kept. An unknown name gives nothing, after one line in the log; so does none, without
// it.
quill::Template* Template(const TemplateName& name);
bool Has(std::string_view address);
// Those that its text names, as bases or in fields; known once it was read.
std::vector<TemplateName> NamedBy(const TemplateName& name);
std::vector<std::string> Addresses();

// Reading ahead: reads one file of all that the template stands on, the deepest first. False once it is
// there, or can't be had.
bool ReadPiece(const TemplateName& name);
// Those that a text stands on.
std::vector<TemplateName> BasesIn(const Json& text);

// Copies a template into the scene; nothing when it is missing.
SceneObject* Instantiate(const TemplateName& name, const Placement& placement = {});

// What a pack holds is there from now on: templates, levels, rigs, pictures and sounds.
void AddPack(const std::filesystem::path& folder);

// Forgets all templates, so that the next use reads the files again.
void Reset();

}  // namespace quill::Assets
