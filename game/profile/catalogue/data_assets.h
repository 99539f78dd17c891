// Reads the tables in assets/data/economy. Missing or invalid values are logged and keep their defaults.
#pragma once

#include "engine/assets/folders.h"
#include "engine/data/csv.h"
#include "engine/object/fields.h"
#include "game/profile/catalogue/item_database.h"
#include "game/profile/catalogue/rewards_manager.h"

namespace quill {

template <class Record>
std::vector<Record> ReadTable(std::string_view name) {
  const std::string file = "data/economy/" + std::string(name) + ".csv";
  ReadContext context(file, nullptr);
  std::vector<Record> records;
  for (const Json& row : ReadCsvFile(AssetsFolder() / file)) {
    context.place = "row " + std::to_string(records.size() + 1);
    FieldTraits<Record>::Read(row, records.emplace_back(), context);
  }
  return records;
}

RewardsManager ReadRewards();

}  // namespace quill
