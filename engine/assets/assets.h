// All templates by name: assets/templates/**/NAME.json and assets/levels/**/NAME.json.
#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/template.h"

namespace quill::Assets {

// Reads the template on first use and caches it. Returns null for an unknown name, which is logged, and for
// an empty one.
quill::Template* Template(const TemplateName& name);
bool Has(std::string_view name);
// The templates that this one refers to, as bases or in fields. The list is empty until the template has been
// read.
std::vector<TemplateName> DependenciesOf(const TemplateName& name);
std::vector<std::string> TemplateNames();

// Does one step of loading a template ahead of time: reads one file, or builds one template, bases first.
// Returns false when nothing is left to do.
bool PreloadNextPart(const TemplateName& name);
// All bases that a template's text mentions, at any depth.
std::vector<TemplateName> BasesIn(const Json& text);

// Copies a template into the scene. Returns null when it is missing.
SceneObject* Instantiate(const TemplateName& name, const Placement& placement = {});

// Adds the contents of a downloaded pack: templates, levels, rigs, sprites and sounds.
void AddPack(const std::filesystem::path& folder);

// Clears the cache, so that files are read again.
void Reset();

}  // namespace quill::Assets
