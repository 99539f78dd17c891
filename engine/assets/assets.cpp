#include "engine/assets/assets.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "engine/assets/folders.h"
#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/render/sprite.h"

namespace quill::Assets {

namespace {

struct Entry {
  std::filesystem::path file;
  std::optional<Json> text;  // read ahead of time; empty again once the template is built
  std::vector<TemplateName> bases;
  std::unique_ptr<quill::Template> made;
  std::set<std::string> named;
  bool isLevel = false;
  bool broken = false;
  bool reading = false;  // detects a template that is its own base, which would recurse forever
};

using Catalog = std::map<std::string, Entry, std::less<>>;

Catalog ListTemplateFiles() {
  Catalog catalog;
  for (const auto& [name, file] : ListAssets({"templates", "levels"})) catalog[name].file = file;
  for (const auto& [name, file] : ListAssets({"levels"})) catalog[name].isLevel = true;
  return catalog;
}

// Never destroyed: at exit, globals that the prototypes need may already be gone.
std::optional<Catalog>& catalog = *new std::optional<Catalog>;

Catalog& TemplateCatalog() {
  if (!catalog) catalog = ListTemplateFiles();
  return *catalog;
}

void NoteDependency(NameKind kind, const std::string& name, ReadContext& context) {
  if (kind != NameKind::Template) return;
  if (const auto reader = TemplateCatalog().find(context.file); reader != TemplateCatalog().end())
    reader->second.named.insert(name);
}

}  // namespace

quill::Template* Template(const TemplateName& name) {
  if (name.empty()) return nullptr;
  const auto found = TemplateCatalog().find(name);
  if (found == TemplateCatalog().end()) {
    Log::Error("There is no template \"{}\"", name);
    return nullptr;
  }
  Entry& entry = found->second;
  if (entry.made || entry.broken) return entry.made.get();
  if (entry.reading) {
    Log::Error("{}: is its own base", entry.file.string());
    return nullptr;
  }
  entry.reading = true;
  if (!onNameRead) onNameRead = NoteDependency;
  const auto findBase = [&](const std::string& base) {
    entry.named.insert(base);
    return Template(base);
  };
  const auto text = entry.text ? std::exchange(entry.text, {}) : ReadJsonFile(entry.file);
  if (text) entry.made = std::make_unique<quill::Template>(found->first, *text, findBase);
  entry.broken = !text;
  entry.reading = false;
  return entry.made.get();
}

bool PreloadNextPart(const TemplateName& name) {
  const auto found = TemplateCatalog().find(name);
  if (found == TemplateCatalog().end()) return false;
  Entry& entry = found->second;
  if (entry.made || entry.broken || entry.reading) return false;
  if (!entry.text) {
    entry.text = ReadJsonFile(entry.file);
    entry.broken = !entry.text;
    if (entry.text) entry.bases = BasesIn(*entry.text);
    return true;
  }
  entry.reading = true;
  const bool readBase = std::ranges::any_of(entry.bases, PreloadNextPart);
  entry.reading = false;
  if (!readBase) Template(name);
  return true;
}

std::vector<TemplateName> BasesIn(const Json& text) {
  std::vector<TemplateName> bases;
  for (const auto& [key, value] : text.items()) {
    if (key == "base" && value.is_string()) bases.push_back(value.get<std::string>());
    if (value.is_structured()) std::ranges::copy(BasesIn(value), std::back_inserter(bases));
  }
  return bases;
}

bool Has(std::string_view name) { return TemplateCatalog().contains(name); }

std::vector<TemplateName> DependenciesOf(const TemplateName& name) {
  const auto found = TemplateCatalog().find(name);
  if (found == TemplateCatalog().end()) return {};
  return {found->second.named.begin(), found->second.named.end()};
}

std::vector<std::string> TemplateNames() {
  std::vector<std::string> names;
  for (const auto& [name, entry] : TemplateCatalog()) names.push_back(name);
  return names;
}

SceneObject* Instantiate(const TemplateName& name, const Placement& placement) {
  const quill::Template* found = Template(name);
  if (!found) return nullptr;
  SceneObject& copy = quill::Instantiate(*found, placement);
  // Levels aren't cached: reading one is quick, but in a long session they would add up to 100 MB.
  if (Entry& entry = TemplateCatalog().find(name)->second; entry.isLevel) entry.made.reset();
  return &copy;
}

void AddPack(const std::filesystem::path& folder) {
  // The folder is empty if the pack's files are already among the game's own.
  if (std::filesystem::is_empty(folder)) return;
  AddPackToSearchPath(folder);
  Sprites::AddPages(folder / "baked");
  for (auto& [name, entry] : ListTemplateFiles())
    if (!Has(name)) TemplateCatalog()[name] = std::move(entry);
}

void Reset() { catalog.reset(); }

}  // namespace quill::Assets
