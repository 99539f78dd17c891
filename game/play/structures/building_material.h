// Properties of building materials: how wood, stone, metal and glass splinter, sound and crumble. The table
// is in the .cpp file; the look of the particles is defined in the template "ParticleEmitter".
#pragma once

#include <string_view>

#include "engine/assets/names.h"
#include "engine/data/color.h"
#include "engine/data/vec2.h"
#include "engine/object/tag.h"

namespace quill {

class SceneObject;

struct BuildingMaterial {
  static const BuildingMaterial& Of(const SceneObject& object);  // chosen by the object's tag

  void Hit(Vec2 position, int splinters, double speed) const;  // splinters of an impact
  void Burst(Vec2 position, int splinters) const;              // splinters of a shot or blast
  void EmitCrumbs(Vec2 position) const;                        // last particles of a dissolving piece

  Tag tag;     // of objects made of this material
  Color torn;  // color of the broken edge of a fragment

  void (*hit)(Vec2 position, int count, double speed) = nullptr;
  void (*burst)(Vec2 position, int count) = nullptr;
  void (*emitCrumbs)(Vec2 position) = nullptr;

  SoundName impactSound;
  SoundName breakSound;

  // Used by `ImpactEffects`:
  int splinters = 5;                               // per impact
  double shortestPause = 0.1, longestPause = 0.2;  // seconds between two impacts with splinters
  // Used by `Barricade`:
  double pieceMass = 4, pieceGravity = 3.6;  // of the parts of a structure that falls apart
  bool smokesWhereHit = true;                // false: smoke rises from the object's center
  bool fragmentsSmolder = false;             // fragments from large holes trail fire or smoke
};

}  // namespace quill
