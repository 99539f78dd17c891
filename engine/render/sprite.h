// A sprite is a named piece of an atlas page, with its pivot and its size in the world.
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

// The four edges of a rectangle of a texture, 0 to 1 from the top left.
struct Uv {
  float left = 0, top = 0, right = 1, bottom = 1;
};

struct Sprite {
  std::string name;
  Texture* texture = nullptr;  // nothing for an unknown sprite, which is never drawn
  Uv uv;
  Rect box;                                                             // in units about the pivot, y up
  double density = 48;                                                  // pixels in a unit
  double sliceLeft = 0, sliceTop = 0, sliceRight = 0, sliceBottom = 0;  // a nine-slice's borders, in units
  double fillFrom = 0, fillTo = 1;       // the part of the width in which a bar grows
  double solidBottom = 0, solidTop = 0;  // between them a very wide picture hides what lies behind
  // A band that holds all there is to see, where that is much less than the box: its two edges at each bend,
  // 0 to 1 from the top left.
  std::vector<Vec2> outline;

  Vec2 Size() const { return box.Size(); }
  bool IsSliced() const { return sliceLeft + sliceTop + sliceRight + sliceBottom > 0; }
};

// Sprites live as long as the program, so plain pointers to them are safe.
namespace Sprites {

// "trees/oak/leaf". An empty name gives nothing. An unknown one is logged once and gives a sprite of
// size 1 that draws nothing.
const Sprite* Find(std::string_view name);
bool Exists(std::string_view name);

// Makes a sprite of a picture that arose at run time, or replaces that of the same name: who shows it sees
// the new one. The pivot is in its middle.
const Sprite* Set(const std::string& name, std::shared_ptr<Texture> texture, double density = 48);

// From now on everything that names a sprite of one sheet shows its namesake of the other, where there is
// one: Dress("objects/wood", "objects/wood-2"). Dressed as itself, a sheet looks as it was drawn.
void Dress(std::string_view sheet, std::string_view as);

// Those of a pack that has arrived.
void AddPages(const std::filesystem::path& bakedFolder);

// Unpacks the pages of all that the objects below can show, on a thread and one after the other, and keeps
// them until another scene opens. Of the interface it's what they show now: most popups never open, but a
// hidden one that is asked for itself is about to. Without it, the frame that first draws one of them waits
// for its page.
void Prepare(const SceneObject& tree);

// Other pages that were not drawn since the last call make room.
void DropIdlePages();
std::size_t LoadedBytes();  // of graphics memory that the pages hold

}  // namespace Sprites

// Text files name a sprite: "sprite": "trees/oak/leaf".
template <>
struct FieldTraits<const Sprite*> {
  static void Read(const Json& value, const Sprite*& field, ReadContext& context);
  static void Copy(const Sprite* const& from, const Sprite*& to, const CopyContext&) { to = from; }
};

}  // namespace quill
