// A figure's body: named in a template, it adds the parts of its rig as child objects (by the rig's names:
// "head", "armN", "gun" …), each with its picture in the rig's drawing order. The template's own children
// come on top.
//
//   { "fields": { "Figure": { "rig": "archer", "art": "enemies/Archer" }, "Animator": {} },
//     "children": { "gun": { "children": { "Muzzle": { "at": [1.5, 0] } } } } }
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class SpriteRenderer;

class Figure final : public Component {
 public:
  static void Describe(Type<Figure>& type);

  SceneObject* Part(std::string_view name) const;  // nothing when the rig has none of that name
  // The renderer that shows armour piece 0 to 19 on top of the bare figure.
  SpriteRenderer* Piece(int number) const;

  // Where a hand grips what it holds, in units of the held part.
  void SetGrip(std::string_view hand, Vec2 at);

  // Death: every limb becomes a free body where it is, held by its joints, with the rig's "limp" face and
  // spin.
  void GoLimp(Vec2 velocity);
  bool Limp() const { return limp; }

  std::string rig;  // file in assets/rigs
  std::string art;  // folder of its pictures

 private:
  bool limp = false;
};

}  // namespace quill
