// Typed names of assets. They behave like plain strings, and tools/check verifies that each one exists, both
// in text files and in code, where names are written as literals:
//
//   SoundManager::PlayOnce("Coins"_sound);
#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/fields.h"

namespace quill {

enum class NameKind { Sprite, Sheet, Rig, Sound, Template, Text, Item, Font };

template <NameKind kind>
struct AssetName : std::string {
  AssetName() = default;
  // There is no constructor from a string literal, because tools/check couldn't find such names.
  AssetName(std::string text) : std::string(std::move(text)) {}
  AssetName(std::string_view text) : std::string(text) {}
};

using SpriteName = AssetName<NameKind::Sprite>;      // "trees/Oak/leaf"
using SheetName = AssetName<NameKind::Sheet>;        // a folder of sprites: "trees/Oak"
using RigName = AssetName<NameKind::Rig>;            // the file's name: "archer"
using SoundName = AssetName<NameKind::Sound>;        // "DoorCloses"
using TemplateName = AssetName<NameKind::Template>;  // the file's name: "Lamp"
using TextId = AssetName<NameKind::Text>;            // "PLAY"
using ItemName = AssetName<NameKind::Item>;          // the id of the item's texts: "Golden Bazooka"
using FontName = AssetName<NameKind::Font>;          // "Latin"

// Called for every name read from a text file. tools/check uses it to verify names, the game to note which
// templates a file refers to.
using NameListener = void (*)(NameKind kind, const std::string& name, ReadContext& context);
extern NameListener onNameRead;

template <NameKind kind>
struct FieldTraits<AssetName<kind>> {
  static void Read(const Json& value, AssetName<kind>& field, ReadContext& context) {
    if (value.is_null())
      field.clear();
    else
      FieldTraits<std::string>::Read(value, field, context);
    if (onNameRead && !field.empty()) onNameRead(kind, field, context);
  }
  static void Copy(const AssetName<kind>& from, AssetName<kind>& to, const CopyContext&) { to = from; }
};

// --- In code

struct NameInCode {
  NameKind kind;
  const char* name;
};
// All asset names written in code, such as "Coins"_sound, whether or not that code ever runs.
std::vector<NameInCode>& NamesInCode();
bool ListNameInCode(const NameInCode& name);  // returns true, so that it can initialize `isListed`

namespace detail {

template <std::size_t size>
struct Literal {
  consteval Literal(const char (&from)[size]) { std::copy_n(from, size, text); }
  char text[size];
};

template <NameKind kind, Literal name>
inline const bool isListed = ListNameInCode({kind, name.text});

template <NameKind kind, Literal name>
AssetName<kind> MakeName() {
  static_cast<void>(&isListed<kind, name>);  // using isListed makes its initializer run at program start
  return std::string(name.text);
}

}  // namespace detail

template <detail::Literal name>
SoundName operator""_sound() {
  return detail::MakeName<NameKind::Sound, name>();
}
template <detail::Literal name>
TemplateName operator""_template() {
  return detail::MakeName<NameKind::Template, name>();
}

}  // namespace quill
