#include "game/play/structures/building_material.h"

#include "engine/object/scene_object.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"

namespace quill {

namespace {

const BuildingMaterial materials[] = {
    {
        .tag = Tags::Wood,
        .torn = Color::FromHex("#FFE3AD"),
        .hit = &ParticleEmitter::WoodHit,
        .burst = &ParticleEmitter::WoodBurst,
        .emitCrumbs = &ParticleEmitter::WoodDisintegration,
        .impactSound = "Wood_Collision"_sound,
        .breakSound = "Wood_Destruction"_sound,
        .shortestPause = 0.1,
        .longestPause = 0.2,
        .pieceMass = 4,
        .pieceGravity = 3.6,
        .smokesWhereHit = true,
        .fragmentsSmolder = false,
    },
    {
        .tag = Tags::Stone,
        .torn = Color::FromHex("#DFE2F0"),
        .hit = &ParticleEmitter::StoneHit,
        .burst = &ParticleEmitter::StoneBurst,
        .emitCrumbs = &ParticleEmitter::StoneDisintegration,
        .impactSound = "Stone_Collision"_sound,
        .breakSound = "Stone_Destruction"_sound,
        .shortestPause = 0.15,
        .longestPause = 0.25,
        .pieceMass = 5,
        .pieceGravity = 3.7,
        .smokesWhereHit = false,
        .fragmentsSmolder = true,
    },
    {
        .tag = Tags::Metal,
        .torn = Color::FromHex("#FFB04D"),
        .hit = &ParticleEmitter::MetalHit,
        .burst = &ParticleEmitter::MetalBurst,
        .emitCrumbs = &ParticleEmitter::MetalDisintegration,
        .impactSound = "Metal_Hit"_sound,
        .splinters = 10,
        .pieceMass = 6,
        .pieceGravity = 3.7,
        .smokesWhereHit = false,
        .fragmentsSmolder = true,
    },
    {
        .tag = Tags::Glass,
        .torn = Color::FromHex("#E4FFF8"),
        .emitCrumbs = &ParticleEmitter::StoneDisintegration,
        .impactSound = "Stone_Collision"_sound,
        .breakSound = "BottleShatter"_sound,
    },
};
const BuildingMaterial anythingElse{
    .torn = Color::FromHex("#FFE3AD"),
    .emitCrumbs = &ParticleEmitter::DefaultDisintegration,
};

}  // namespace

const BuildingMaterial& BuildingMaterial::Of(const SceneObject& object) {
  for (const BuildingMaterial& each : materials)
    if (each.tag == object.tag) return each;
  return anythingElse;
}

void BuildingMaterial::Hit(Vec2 position, int splinters, double speed) const {
  if (hit) hit(position, splinters, speed);
}
void BuildingMaterial::Burst(Vec2 position, int splinters) const {
  if (burst) burst(position, splinters);
}
void BuildingMaterial::EmitCrumbs(Vec2 position) const { emitCrumbs(position); }

}  // namespace quill
