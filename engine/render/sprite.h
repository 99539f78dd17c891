// A sprite is a named rectangle of an atlas page, with a pivot and a size in world units.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/type.h"

namespace quill {

class SceneObject;
class Texture;

// The edges of a rectangle in a texture, 0 to 1 from the top left.
struct Uv {
  float left = 0, top = 0, right = 1, bottom = 1;
};

struct Sprite {
  std::string name;
  Texture* texture = nullptr;  // null for an unknown sprite, which is never drawn
  Uv uv;
  Rect box;             // in units relative to the pivot, y up
  double density = 48;  // pixels per unit
  double sliceLeft = 0, sliceTop = 0, sliceRight = 0, sliceBottom = 0;  // nine-slice borders, in units
  double fillFrom = 0, fillTo = 1;       // the part of the width, 0 to 1, that a progress bar fills
  double solidBottom = 0, solidTop = 0;  // between these heights the sprite is opaque over its whole width
  // A triangle strip around the visible pixels, set when they fill much less than the box. Its points come in
  // pairs, one on each edge of the strip, 0 to 1 from the top left.
  std::vector<Vec2> outline;

  Vec2 Size() const { return box.Size(); }
  bool IsSliced() const { return sliceLeft + sliceTop + sliceRight + sliceBottom > 0; }
};

// Sprites are never destroyed, so plain pointers to them are safe.
namespace Sprites {

// Takes a name such as "trees/oak/leaf". Returns null for an empty name. An unknown name is logged once and
// gets a sprite of size 1 that draws nothing.
const Sprite* Find(std::string_view name);
bool Exists(std::string_view name);

// Creates a sprite from a picture made at run time, or replaces the one of that name wherever it is shown.
// The pivot is in the center.
const Sprite* Set(const std::string& name, std::shared_ptr<Texture> texture, double density = 48);

// Reskins a sheet: each of its sprites now looks like the one of the same name in the sheet `as`, if there is
// one. Reskin("objects/wood", "objects/wood-2") gives wood the look of season 2, and Reskin("objects/wood",
// "objects/wood") restores the original.
void Reskin(std::string_view sheet, std::string_view as);

// Adds the atlas of a content pack that has been downloaded.
void AddPages(const std::filesystem::path& bakedFolder);

// Loads the atlas pages of all sprites in the tree on a worker thread, and keeps them in memory until another
// scene opens. Without it, the first frame that draws one of them has to wait. Inactive interface elements
// are left out, since most popups never open; to load an inactive popup, pass the popup itself.
void Preload(const SceneObject& tree);

// Frees the pages that haven't been drawn since the last call, except for those from Preload().
void FreeIdlePages();
std::size_t LoadedBytes();  // graphics memory that the atlas pages use

}  // namespace Sprites

// Text files refer to a sprite by its name: "sprite": "trees/oak/leaf".
template <>
struct FieldTraits<const Sprite*> {
  static void Read(const Json& value, const Sprite*& field, ReadContext& context);
  static void Copy(const Sprite* const& from, const Sprite*& to, const CopyContext&) { to = from; }
};

}  // namespace quill
