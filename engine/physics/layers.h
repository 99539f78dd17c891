// Which collision layers interact, for solid contacts and for triggers. The game's table is data/layers.json.
#pragma once

#include <cstdint>

#include "engine/data/json.h"
#include "engine/object/type.h"

namespace quill {

// A layer in a template, given by name or by number.
struct LayerNumber {
  int value = 0;
  operator int() const { return value; }
};

template <>
struct FieldTraits<LayerNumber> {
  static void Read(const Json& value, LayerNumber& field, ReadContext& context);
  static void Copy(const LayerNumber& from, LayerNumber& to, const CopyContext&) { to = from; }
};

// A set of layers in a template: ["Ground", "Concrete"].
struct LayerMask {
  std::uint32_t value = ~std::uint32_t{0};
  operator std::uint32_t() const { return value; }
};

template <>
struct FieldTraits<LayerMask> {
  static void Read(const Json& value, LayerMask& field, ReadContext& context);
  static void Copy(const LayerMask& from, LayerMask& to, const CopyContext&) { to = from; }
};

}  // namespace quill

namespace quill::Layers {

inline constexpr int count = 32;
inline constexpr std::uint32_t all = ~std::uint32_t{0};

constexpr std::uint32_t Mask(int layer) { return std::uint32_t{1} << layer; }

// Until a table is set, every layer interacts with every other.
//   { "layers": [{ "name": "Default", "touches": [0, 1, 3] }, …],  // layer numbers
//     "unseenByQueries": [2] }                                      // only found by queries that name them
void SetCollisionTable(const Json& table);
void Reset();

bool Touch(int a, int b);
std::uint32_t TouchedBy(int layer);
std::uint32_t DefaultQueryMask();
int Number(std::string_view name);  // -1 if there is no such layer

}  // namespace quill::Layers
