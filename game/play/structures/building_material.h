// What structures are made of: all that makes wood, stone, metal and glass splinter, sound, tear and crumble
// as they do. The table is in the .cpp; how the particles look is in the template "ParticleEmitter".
#pragma once

#include <string_view>

#include "engine/assets/names.h"
#include "engine/data/color.h"
#include "engine/data/vec2.h"
#include "engine/object/tag.h"

namespace quill {

class SceneObject;

struct BuildingMaterial {
  static const BuildingMaterial& Of(const SceneObject& object);  // by its tag

  void Hit(Vec2 position, int splinters, double speed) const;  // by a knock
  void Burst(Vec2 position, int splinters) const;              // by a shot or a blast
  void Crumble(Vec2 position) const;                           // the last of a piece

  Tag tag;     // of what is made of it
  Color torn;  // its inside, along the edge of a fragment

  void (*hit)(Vec2 position, int count, double speed) = nullptr;
  void (*burst)(Vec2 position, int count) = nullptr;
  void (*crumble)(Vec2 position) = nullptr;

  SoundName knockSound;
  SoundName breakSound;

  // For what is knocked about.
  int splinters = 5;                               // of a knock
  double shortestPause = 0.1, longestPause = 0.2;  // between two such
  // For what wears down (Barricade).
  double pieceMass = 4, pieceGravity = 3.6;  // when a cut structure falls apart
  bool smokesWhereHit = true;                // else in its middle
  bool isScorched = false;                   // by what breaks a large hole
};

}  // namespace quill
