// Fields that name something under assets/. They read as plain strings; the checker sees every one that a
// text file gives and looks whether the thing exists.
#pragma once

#include <string>
#include <utility>

#include "engine/object/fields.h"

namespace quill {

enum class NameKind { Sprite, Sound, Template, Text };

// Set by the checker while it loads all text files; empty in the game.
using NameListener = void (*)(NameKind kind, const std::string& name, ReadContext& context);
extern NameListener onNameRead;

template <NameKind kind>
struct AssetName : std::string {
  using std::string::string;
  AssetName() = default;
  AssetName(std::string text) : std::string(std::move(text)) {}
};

using SpriteName = AssetName<NameKind::Sprite>;      // "trees/Oak/leaf"
using SoundName = AssetName<NameKind::Sound>;        // "DoorCloses"
using TemplateName = AssetName<NameKind::Template>;  // the file's name: "Lamp"
using TextId = AssetName<NameKind::Text>;            // "PLAY"

template <NameKind kind>
struct FieldTraits<AssetName<kind>> {
  static void Read(const Json& value, AssetName<kind>& field, ReadContext& context) {
    field = value.is_null() ? std::string() : value.get<std::string>();
    if (onNameRead && !field.empty()) onNameRead(kind, field, context);
  }
  static void Copy(const AssetName<kind>& from, AssetName<kind>& to, const CopyContext&) { to = from; }
};

}  // namespace quill
