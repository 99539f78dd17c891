// Names of what lies under assets/. They read as plain strings, and the checker sees every one: those that
// text files give to fields, and those in code, which are literals of their own.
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
  // But not from "…", which nobody would check.
  AssetName(std::string text) : std::string(std::move(text)) {}
  AssetName(std::string_view text) : std::string(text) {}
};

using SpriteName = AssetName<NameKind::Sprite>;      // "trees/Oak/leaf"
using SheetName = AssetName<NameKind::Sheet>;        // the folder of its sprites: "trees/Oak"
using RigName = AssetName<NameKind::Rig>;            // the file's name: "archer"
using SoundName = AssetName<NameKind::Sound>;        // "DoorCloses"
using TemplateName = AssetName<NameKind::Template>;  // the file's name: "Lamp"
using TextId = AssetName<NameKind::Text>;            // "PLAY"
using ItemName = AssetName<NameKind::Item>;          // whose texts tell what it is: "Golden Bazooka"
using FontName = AssetName<NameKind::Font>;          // "Latin"

// Set by the checker while it loads all text files; in the game, the catalogue of templates listens.
using NameListener = void (*)(NameKind kind, const std::string& name, ReadContext& context);
extern NameListener onNameRead;

template <NameKind kind>
struct FieldTraits<AssetName<kind>> {
  static void Read(const Json& value, AssetName<kind>& field, ReadContext& context) {
    field = value.is_null() ? std::string() : value.get<std::string>();
    if (onNameRead && !field.empty()) onNameRead(kind, field, context);
  }
  static void Copy(const AssetName<kind>& from, AssetName<kind>& to, const CopyContext&) { to = from; }
};

// --- In code

struct NameInCode {
  NameKind kind;
  const char* name;
};
// All of them, whether or not the code that says them ever runs.
std::vector<NameInCode>& NamesInCode();

namespace detail {

template <std::size_t size>
struct Literal {
  consteval Literal(const char (&from)[size]) { std::copy_n(from, size, text); }
  char text[size];
};

template <NameKind kind, Literal name>
inline const bool isListed = (NamesInCode().push_back({kind, name.text}), true);

template <NameKind kind, Literal name>
AssetName<kind> Say() {
  static_cast<void>(&isListed<kind, name>);  // its mere mention lists it when the program starts
  return std::string(name.text);
}

}  // namespace detail

template <detail::Literal name>
SoundName operator""_sound() {
  return detail::Say<NameKind::Sound, name>();
}
template <detail::Literal name>
TemplateName operator""_template() {
  return detail::Say<NameKind::Template, name>();
}

}  // namespace quill
