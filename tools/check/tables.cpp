#include "tools/check/tables.h"

#include <fstream>
#include <set>
#include <sstream>

#include "engine/assets/assets.h"
#include "game/play/player/player_clothing.h"
#include "game/play/records/record.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/profile/progress/ladder.h"
#include "game/profile/progress/played.h"
#include "game/services/store/products.h"

namespace quill {

namespace {

namespace fs = std::filesystem;

struct Items {
  std::set<std::string> names;
  std::set<int> weapons, armours;
};

template <class Item>
std::set<int> ReadItems(const char* table, Items& items) {
  std::set<int> ids;
  for (Item& each : ReadTable<Item>(table)) {
    ids.insert(each.id);
    items.names.insert(each.name);
    if (!each.trialLevel.empty() && !Played::Trial(&each).Exists())
      Log::Error("{}.csv: {}: there is no level \"{}\" to try it in", table, each.name, each.trialLevel);
  }
  return ids;
}

void CheckChest(const ChestRewards& chest, const Items& items) {
  for (const auto& [id, known] : {std::pair(chest.weaponId, &items.weapons),
                                  {chest.armorId, &items.armours},
                                  {chest.helmetId, &items.armours}})
    if (id >= 0 && !known->contains(id)) Log::Error("rewards.json: a chest holds {}, which no item is", id);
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
        Log::Error("products.csv: {}: there is no item \"{}\"", product.id, name);
}

void CheckRecords() {
  const Json& kinds = Records::Rules("kinds");
  for (const auto& [list, kind] : kinds.items())
    for (const Json& name : kind.is_string() ? Json::array({kind}) : kind.at("templates"))
      if (!Assets::Has(name.get<std::string>()))
        Log::Error("level_records.json: {}: there is no template {}", list, name.dump());
  for (int last = levelsInSeason; last <= Ladder::islands.length; last += levelsInSeason)
    for (const std::string& list : Records::ListsOf({.number = last}))
      if (!kinds.contains(list)) Log::Error("level_records.json: no kind is called \"{}\"", list);
}

std::string AllCode() {
  std::ostringstream code;
  for (const char* folder : {"engine", "game"})
    for (const auto& entry : fs::recursive_directory_iterator(AssetsFolder().parent_path() / folder))
      if (entry.is_regular_file()) code << std::ifstream(entry.path()).rdbuf();
  return code.str();
}

// As a text, or as a field's own name.
bool IsSaid(const std::string& key, const std::string& code) {
  if (code.find('"' + key + '"') != std::string::npos) return true;
  const std::string field = "::" + key;
  for (std::size_t at = code.find(field); at != std::string::npos; at = code.find(field, at + 1))
    if (!std::isalnum(code[at + field.size()])) return true;
  return false;
}

// Settings are read key by key, and one that nobody asks for would do nothing.
void CheckKeys(const fs::path& file, const Json& record, const std::string& code) {
  for (const auto& [key, value] : record.items()) {
    if (record.is_object() && !IsSaid(key, code))
      Log::Error("{}: nobody asks for \"{}\"", file.filename().string(), key);
    const bool namesItsOwn = record.is_object() && key == "groups";  // of an island
    if (value.is_structured() && !namesItsOwn) CheckKeys(file, value, code);
  }
}

void CheckSettings() {
  const fs::path data = AssetsFolder() / "data";
  std::vector<fs::path> files{data / "remote.json", data / "device.json"};
  for (const auto& entry : fs::directory_iterator(data / "islands")) files.push_back(entry.path());
  const std::string code = AllCode();
  for (const fs::path& file : files)
    if (const auto text = ReadJsonFile(file)) CheckKeys(file, *text, code);
  for (const char* table : {"offers.csv", "video_chests.csv"})
    for (const Json& row : ReadCsvFile(data / "economy" / table)) {
      CheckKeys(table, row, code);
      for (const Json& pack : row)
        if (pack.is_string() && !FromString<PurchaseType>(pack.get<std::string>()))
          Log::Error("{}: nothing is sold as {}", table, pack.dump());
    }
}

}  // namespace

void CheckTables() {
  Items items;
  items.weapons = ReadItems<Weapon>("weapons", items);
  items.armours = ReadItems<Armor>("armours", items);
  for (const Armor& each : ReadTable<Armor>("armours"))
    if (!ArmorPositionManager::GetPiece(each.armorSet, each.armorType == ArmorType::Helmet ? 0 : 1))
      Log::Error("armours.csv: {}: its set \"{}\" has no picture of it", each.name, each.armorSet);
  ReadItems<Skill>("skills", items);
  ReadItems<Pet>("pets", items);
  for (const Pet& each : ReadTable<Pet>("pets"))
    if (!Assets::Has(each.petType + "Figure"))
      Log::Error("pets.csv: there is no template \"{}Figure\"", each.petType);
  ReadTable<TowerLevel>("tower_levels");
  CheckProducts(items);
  CheckRewards(items);
  CheckRecords();
  CheckSettings();
}

}  // namespace quill
