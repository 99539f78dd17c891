#include "engine/physics/layers.h"

#include <array>
#include <string>
#include <vector>

#include "engine/assets/folders.h"
#include "engine/data/log.h"
#include "engine/object/fields.h"

namespace quill {

void FieldTraits<LayerNumber>::Read(const Json& value, LayerNumber& field, ReadContext& context) {
  const int layer = value.is_string() ? Layers::Number(value.get<std::string>()) : value.get<int>();
  if (layer < 0 || layer >= Layers::count) return context.Fail("there is no layer " + value.dump());
  field.value = layer;
}

void FieldTraits<LayerMask>::Read(const Json& value, LayerMask& field, ReadContext& context) {
  std::vector<LayerNumber> layers;
  FieldTraits<std::vector<LayerNumber>>::Read(value, layers, context);
  field.value = 0;
  for (const LayerNumber layer : layers) field.value |= Layers::Mask(layer);
}

}  // namespace quill

namespace quill::Layers {

namespace {

struct Table {
  Table() { touches.fill(all); }
  std::array<std::uint32_t, count> touches;
  std::uint32_t queries = all;
  std::vector<std::string> names;
};

Table table;

}  // namespace

void SetCollisionTable(const Json& text) {
  table = {};
  if (!text.contains("layers")) return Log::Error("layers.json has no \"layers\"");
  table.touches.fill(0);
  int layer = 0;
  for (const Json& each : text.at("layers")) {
    if (layer == count) break;
    table.names.push_back(each.at("name").get<std::string>());
    for (const Json& other : each.at("touches")) table.touches[layer] |= Mask(other.get<int>() & (count - 1));
    ++layer;
  }
  for (int a = 0; a < count; ++a)
    for (int b = 0; b < a; ++b)
      if (Touch(a, b) != Touch(b, a)) Log::Error("The layers {} and {} disagree whether they touch", b, a);
  if (text.contains("unseenByQueries"))
    for (const Json& each : text["unseenByQueries"]) table.queries &= ~Mask(each.get<int>() & (count - 1));
}

void Reset() { table = {}; }

bool Touch(int a, int b) { return table.touches[a] >> b & 1; }
std::uint32_t TouchedBy(int layer) { return table.touches[layer]; }
std::uint32_t DefaultQueryMask() { return table.queries; }

int Number(std::string_view name) {
  // Templates use the layers' names even if no table is set, as in most tests.
  if (table.names.empty())
    if (const auto text = ReadJsonFile(AssetsFolder() / "data/layers.json"))
      for (const Json& each : text->at("layers")) table.names.push_back(each.at("name"));
  for (std::size_t i = 0; i < table.names.size(); ++i)
    if (table.names[i] == name) return static_cast<int>(i);
  return -1;
}

}  // namespace quill::Layers
