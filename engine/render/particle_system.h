// Emits and draws many small sprites that fly, turn, fade and disappear: splinters, smoke, sparks, rain. The
// smoke of an explosion:
//
//   "ParticleSystem": { "order": 300, "bursts": [{ "time": 0.05, "count": 14 }],
//     "sprites": ["effects/explosions/smoke-1", "effects/explosions/smoke-2"],
//     "shape": "Circle", "shapeSize": 1.5, "outwards": true, "speed": [4, 12], "drag": 4, "gravity": -2,
//     "lifetime": [0.8, 1.6], "size": [0.7, 1.3], "sizes": [0.3, 1, 1.2], "angle": [0, 360],
//     "colors": ["#ffffff", "#ffffff", "#ffffff00"] }
#pragma once

#include <cstdint>
#include <vector>

#include "engine/data/color.h"
#include "engine/physics/queries.h"
#include "engine/render/renderer.h"
#include "engine/render/sprite.h"

namespace quill {

class SpriteRenderer;

NAMED_ENUM(EmissionShape, Point, Circle, Box, Sprite)

// A random value, chosen anew for every particle. Text files write a number or [from, to].
struct ValueRange {
  double from = 0;
  double to = 0;

  ValueRange() = default;
  ValueRange(double value) : from(value), to(value) {}
  ValueRange(double from, double to) : from(from), to(to) {}
};

template <>
struct FieldTraits<ValueRange> {
  static void Read(const Json& value, ValueRange& field, ReadContext& context);
  static void Copy(const ValueRange& from, ValueRange& to, const CopyContext&) { to = from; }
};

struct ParticleBurst {
  static void Describe(Type<ParticleBurst>& type);

  double time = 0;  // seconds after the start of each cycle
  ValueRange count = 10;
};

class ParticleSystem : public Renderer {
 public:
  static void Describe(Type<ParticleSystem>& type);

  // --- Emission
  double duration = 1;  // seconds of one emission cycle
  bool loops = false;
  bool playsAtOnce = true;      // starts whenever the object is enabled
  bool inRealTime = false;      // keeps running while the game is paused
  double rate = 0;              // particles per second
  double rateOverDistance = 0;  // particles per unit that the object moves
  std::vector<ParticleBurst> bursts;
  int most = 500;  // limit of living particles; at the limit, no new ones are emitted

  // --- Start position and movement
  EmissionShape shape = EmissionShape::Point;
  Vec2 shapeSize{1, 1};             // x is a circle's radius; x and y are a box's width and height
  Ref<SpriteRenderer> shapeSprite;  // for EmissionShape::Sprite: particles start inside its box
  ValueRange speed = 1;
  double direction = 90;    // degrees, in local coordinates
  double spread = 360;      // degrees, the full angle centered on the direction
  bool outwards = false;    // particles fly away from the shape's center, not in `direction`
  double gravity = 0;       // units/s², downwards in the world
  double drag = 0;          // speed decays by exp(-drag) per second
  bool inWorld = true;      // particles stay behind when the object moves
  bool localScale = false;  // ignores the scale of the object's parents

  // --- Appearance. `frames`, `sizes` and `colors` are spread evenly over a particle's life.
  std::vector<const Sprite*> sprites;  // each particle gets a random one
  std::vector<const Sprite*> frames;   // used instead of `sprites`: an animation, played once per particle
  ValueRange lifetime = 1;
  ValueRange size = 1;  // factor on the sprite's own size
  std::vector<double> sizes;
  Color color;
  std::vector<Color> startColors;  // each particle gets a random one
  std::vector<Color> colors;
  ValueRange angle = 0;
  ValueRange spin = 0;       // degrees per second
  bool facesFlight = false;  // the x axis follows the velocity
  double stretch = 0;        // per unit of speed, the sprite gets longer by this share of its length

  // --- Collisions
  bool reportsHits = false;  // calls OnParticleHit on the object hit; solid ones end the particle
  LayerMask hitLayers;
  double bounce = 0;  // share of its speed with which a particle bounces off; 0 lets it pass through

  // These functions include the particle systems on all objects below. `Play` skips systems that still have
  // something to emit.
  void Play() { PlayAll(Object()); }
  static void PlayAll(const SceneObject& object);
  void Stop();   // living particles remain until the end of their lifetime
  void Clear();  // removes all living particles
  bool IsPlaying() const { return playing; }
  void SetSeed(int seed) { chance = static_cast<std::uint32_t>(seed) | 1; }  // of this system's own RNG

  bool IsAlive() const { return playing || !particles.empty(); }
  int Count() const { return static_cast<int>(particles.size()); }

  // These functions emit at once, even if the system isn't playing: at the object; at a given point,
  // optionally spread over the shape; or with a given velocity.
  void Emit(int count);
  void EmitAt(Vec2 position, int count, bool withShape = true);
  void EmitAt(Vec2 position, Vec2 velocity);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override;
  Rect Bounds() const override;
  void Draw(DrawList& list) const override;

 private:
  struct Particle {             // in world or local coordinates, see inWorld
    Vec2 at, before, velocity;  // before: one frame ago
    float age, lifetime, size, angle, spin;
    Color color;
    const Sprite* sprite;
    bool isAtRest = false;  // after bouncing
  };

  void Restart();
  bool HasEmittedAll() const;
  void EmitDue(double seconds);
  void EmitInitialBursts();
  void EmitBursts(double until);
  void Add(Vec2 position, Vec2 velocity);
  void Move(double seconds);
  void BounceParticles();
  void Bounce(Particle& particle, const Physics::Hit& hit) const;
  bool Hits(Vec2 from, Vec2 to, std::vector<Ref<SceneObject>>& hit) const;
  Vec2 RandomPointInShape(Vec2 center);
  double Scale() const;
  Affine Frame() const;  // from the particles' coordinates to the world
  double Chance();       // random, 0 to 1
  double Side();         // random, 0 to 1, for a particle's direction; successive values are spread evenly
  double Pick(const ValueRange& range);

  std::vector<Particle> particles;
  bool playing = false;
  double played = 0;  // seconds of this cycle
  double burst = 0;   // this cycle's bursts before this time have been emitted
  double owed = 0;    // fraction of a particle, carried over to the next frame
  Vec2 lastPosition;
  std::uint32_t chance = 1;
  double side = 0;
};

}  // namespace quill
