#include "tools/check/tables.h"

#include <fstream>
#include <set>
#include <sstream>

#include "engine/assets/assets.h"
#include "engine/physics/layers.h"
#include "game/play/player/player_clothing.h"
#include "game/play/records/record.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/played_level.h"
#include "game/services/store/products.h"
#include "tools/check/report.h"

namespace quill {

namespace {

namespace fs = std::filesystem;

const std::string economy = "data/economy/";

struct Items {
  std::set<std::string> names;
  std::set<int> weapons, armours;
};

// Adds the names of the table's items to `items` and returns their ids.
template <class Item>
std::set<int> ReadItems(const char* table, Items& items) {
  std::set<int> ids;
  for (Item& each : ReadTable<Item>(table)) {
    ids.insert(each.id);
    items.names.insert(each.name);
    if (!each.trialLevel.empty() && !PlayedLevel::Trial(&each).Exists())
      ReportError(economy + table + ".csv", each.name,
                  fmt::format("its trial level \"{}\" doesn't exist", each.trialLevel));
  }
  return ids;
}

void CheckChest(const ChestRewards& chest, const Items& items) {
  for (const auto& [id, known] : {std::pair(chest.weaponId, &items.weapons),
                                  {chest.armorId, &items.armours},
                                  {chest.helmetId, &items.armours}})
    if (id >= 0 && !known->contains(id))
      ReportError(economy + "rewards.json", "",
                  fmt::format("a chest contains {}, but no item has that id", id));
}

void CheckRewards(const Items& items) {
  const RewardsManager rewards = ReadRewards();
  for (const LevelChest& each : rewards.levelChests) CheckChest(each, items);
  for (const ChestRewards& each : rewards.beginnerChests2) CheckChest(each, items);
}

void CheckProducts(const Items& items) {
  for (const Product& product : AllProducts())
    for (const std::string& name : product.ItemNames())
      if (!items.names.contains(name))
        ReportError(economy + "products.csv", product.id, fmt::format("there is no item \"{}\"", name));
}

// level_records.json maps the names in level records to templates, fields and children. Checks that all of
// these exist.
void CheckLevelRecords(const std::vector<const Template*>& templates) {
  const auto expect = [](bool isThere, const std::string& place, const char* kind, const std::string& name) {
    if (!isThere)
      ReportError("data/level_records.json", place, fmt::format("there is no {} \"{}\"", kind, name));
  };
  const auto hasAny = [&](auto has) {
    return std::ranges::any_of(templates, [&](const Template* each) { return has(each->Prototype()); });
  };
  const Json& kinds = Records::Rules("kinds");
  for (const auto& [list, kind] : kinds.items())
    for (const Json& name :
         kind.is_string() ? Json::array({kind}) : kind.value("templates", Json::array({""})))
      expect(Assets::Has(name.get<std::string>()), list, "template", name);
  for (const auto& [field, list] : Records::Rules("riders").items())
    expect(kinds.contains(list.get<std::string>()), field, "kind", list);
  for (const auto& [record, text] : Records::Rules("names").items()) {
    const auto field = text.get<std::string>();
    expect(hasAny([&](const SceneObject& object) { return Records::FindField(object, field).has_value(); }),
           record, "field", field);
  }
  for (const char* section : {"places", "switches", "areas"})
    for (const auto& [record, text] : Records::Rules(section).items()) {
      const auto child = text.get<std::string>();
      expect(hasAny([&](const SceneObject& object) { return object.Find(child); }), record, "child", child);
    }
  for (int last = levelsInSeason; last <= LevelSeries::islands.length; last += levelsInSeason)
    for (const std::string& list : Records::NamesOfRecordLists({.number = last}))
      expect(kinds.contains(list), "", "kind", list);
}

std::string ReadAllCode() {
  std::ostringstream code;
  for (const char* folder : {"engine", "game"})
    for (const auto& entry : fs::recursive_directory_iterator(AssetsFolder().parent_path() / folder))
      if (entry.is_regular_file()) code << std::ifstream(entry.path()).rdbuf();
  return code.str();
}

// Whether the code contains the key as a string, or as the name of a field.
bool IsUsedInCode(const std::string& key, const std::string& code) {
  if (code.find('"' + key + '"') != std::string::npos) return true;
  const std::string field = "::" + key;
  for (std::size_t at = code.find(field); at != std::string::npos; at = code.find(field, at + 1))
    if (!std::isalnum(code[at + field.size()])) return true;
  return false;
}

void CheckCollisionLayers() {
  try {
    Layers::SetCollisionTable(ReadJsonFile(AssetsFolder() / "data/layers.json").value_or(Json()));
  } catch (const std::exception& error) {
    ReportError("data/layers.json", "", error.what());
  }
}

// Settings are read key by key, so a key that no code reads has no effect.
void CheckKeysAreUsed(const fs::path& file, const Json& record, const std::string& code) {
  for (const auto& [key, value] : record.items()) {
    if (record.is_object() && !IsUsedInCode(key, code))
      ReportError(file, "", fmt::format("no code reads \"{}\"", key));
    const bool namesItsOwn = record.is_object() && key == "groups";  // the keys are group names of an island
    if (value.is_structured() && !namesItsOwn) CheckKeysAreUsed(file, value, code);
  }
}

// Each group of an island must be placed by one of its rows.
void CheckIslandGroups(const fs::path& file, const Json& island) {
  std::string placed;
  for (const char* row : {"far", "behind", "before"}) placed += " " + island.value(row, "") + " ";
  const Json groups = island.value("groups", Json::object());
  for (const auto& [group, things] : groups.items())
    if (placed.find(" " + group + " ") == placed.npos)
      ReportError(file, "", fmt::format("no row has the group \"{}\"", group));
}

void CheckSettings() {
  const fs::path data = AssetsFolder() / "data";
  const std::string code = ReadAllCode();
  for (const char* file : {"remote.json", "device.json", "layers.json"})
    if (const auto text = ReadJsonFile(data / file)) CheckKeysAreUsed(data / file, *text, code);
  for (const auto& entry : fs::directory_iterator(data / "islands"))
    if (const auto island = ReadJsonFile(entry.path())) {
      CheckKeysAreUsed(entry.path(), *island, code);
      CheckIslandGroups(entry.path(), *island);
    }
  for (const char* table : {"offers.csv", "video_chests.csv"})
    for (const Json& row : ReadCsvFile(AssetsFolder() / economy / table)) {
      CheckKeysAreUsed(economy + table, row, code);
      for (const Json& pack : row)
        if (pack.is_string() && !FromString<PurchaseType>(pack.get<std::string>()))
          ReportError(economy + table, "", "there is no product " + pack.dump());
    }
}

}  // namespace

void CheckTablesAndSettings(const std::vector<const Template*>& templates) {
  Items items;
  items.weapons = ReadItems<Weapon>("weapons", items);
  items.armours = ReadItems<Armor>("armours", items);
  for (const Armor& each : ReadTable<Armor>("armours"))
    if (!ArmorPositionManager::GetPiece(each.armorSet, each.armorType == ArmorType::Helmet ? 0 : 1))
      ReportError(economy + "armours.csv", each.name,
                  fmt::format("its set \"{}\" has no sprite for it", each.armorSet));
  ReadItems<Skill>("skills", items);
  ReadItems<Pet>("pets", items);
  for (const Pet& each : ReadTable<Pet>("pets"))
    if (!Assets::Has(each.petType + "Figure"))
      ReportError(economy + "pets.csv", each.petType,
                  fmt::format("there is no template \"{}Figure\"", each.petType));
  ReadTable<TowerLevel>("tower_levels");
  CheckProducts(items);
  CheckRewards(items);
  CheckLevelRecords(templates);
  CheckCollisionLayers();
  CheckSettings();
}

}  // namespace quill
