#include "engine/assets/assets.h"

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
  std::unique_ptr<quill::Template> made;
  std::set<std::string> named;
  bool isLevel = false;
  bool broken = false;
  bool reading = false;  // a template that names itself as its base would never end
};

using Catalogue = std::map<std::string, Entry, std::less<>>;

Catalogue ListFiles() {
  Catalogue catalogue;
  for (const auto& [address, file] : ListAssets({"templates", "levels"})) catalogue[address].file = file;
  for (const auto& [address, file] : ListAssets({"levels"})) catalogue[address].isLevel = true;
  return catalogue;
}

// Never destroyed: at the program's end what the prototypes rely on may be gone before them.
std::optional<Catalogue>& listed = *new std::optional<Catalogue>;

Catalogue& Listed() {
  if (!listed) listed = ListFiles();
  return *listed;
}

void NoteName(NameKind kind, const std::string& name, ReadContext& context) {
  if (kind != NameKind::Template) return;
  if (const auto reader = Listed().find(context.file); reader != Listed().end())
    reader->second.named.insert(name);
}

}  // namespace

quill::Template* Template(const TemplateName& name) {
  if (name.empty()) return nullptr;
  const auto found = Listed().find(name);
  if (found == Listed().end()) {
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
  if (!onNameRead) onNameRead = NoteName;
  const auto findBase = [&](const std::string& base) {
    entry.named.insert(base);
    return Template(base);
  };
  const auto text = ReadJsonFile(entry.file);
  if (text) entry.made = std::make_unique<quill::Template>(found->first, *text, findBase);
  entry.broken = !text;
  entry.reading = false;
  return entry.made.get();
}

bool Has(std::string_view address) { return Listed().contains(address); }

std::vector<TemplateName> NamedBy(const TemplateName& name) {
  const auto found = Listed().find(name);
  if (found == Listed().end()) return {};
  return {found->second.named.begin(), found->second.named.end()};
}

std::vector<std::string> Addresses() {
  std::vector<std::string> addresses;
  for (const auto& [address, entry] : Listed()) addresses.push_back(address);
  return addresses;
}

SceneObject* Instantiate(const TemplateName& name, const Placement& placement) {
  const quill::Template* found = Template(name);
  if (!found) return nullptr;
  SceneObject& copy = quill::Instantiate(*found, placement);
  // A level is read in no time, and whoever plays on and on would end with a hundred megabytes of them.
  if (Entry& entry = Listed().find(name)->second; entry.isLevel) entry.made.reset();
  return &copy;
}

void AddPack(const std::filesystem::path& folder) {
  if (std::filesystem::is_empty(folder)) return;  // its files came with the game, or joined them
  AddPackFolder(folder);
  Sprites::AddPages(folder / "baked");
  for (auto& [address, entry] : ListFiles())
    if (!Has(address)) Listed()[address] = std::move(entry);
}

void Reset() { listed.reset(); }

}  // namespace quill::Assets
