// Many small pictures that fly, turn, fade and go: splinters, smoke, sparks, rain. Smoke of an explosion:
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

// A value drawn anew for every particle. Text files write a number or [from, to].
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

  double time = 0;  // seconds after the start of each round
  ValueRange count = 10;
};

class ParticleSystem : public Renderer {
 public:
  static void Describe(Type<ParticleSystem>& type);

  // --- When
  double duration = 1;  // of a round of emission
  bool loops = false;
  bool playsAtOnce = true;      // whenever the object is switched on
  bool inRealTime = false;      // also while the game is paused
  double rate = 0;              // particles a second
  double rateOverDistance = 0;  // particles for each unit that the object moves
  std::vector<ParticleBurst> bursts;
  int most = 500;  // living at once; older ones are never cut short for new ones

  // --- Where and how fast
  EmissionShape shape = EmissionShape::Point;
  Vec2 shapeSize{1, 1};             // a circle's radius, a box's width and height
  Ref<SpriteRenderer> shapeSprite;  // particles start on its opaque box
  ValueRange speed = 1;
  double direction = 90;    // degrees, in the object's own frame
  double spread = 360;      // the whole angle around the direction
  bool outwards = false;    // from the shape's middle instead
  double gravity = 0;       // units/s² downwards in the world
  double drag = 0;          // the share of speed lost in a second
  bool inWorld = true;      // particles stay behind when the object moves
  bool localScale = false;  // only the object's own scale counts, not those above it

  // --- Looks; lists run over a particle's life, evenly spaced
  std::vector<const Sprite*> sprites;  // each particle takes one of them
  std::vector<const Sprite*> frames;   // or plays all of these once
  ValueRange lifetime = 1;
  ValueRange size = 1;  // of the sprite's drawn size
  std::vector<double> sizes;
  Color color;
  std::vector<Color> startColors;  // each particle takes one of them
  std::vector<Color> colors;
  ValueRange angle = 0;
  ValueRange spin = 0;       // degrees a second
  bool facesFlight = false;  // its x axis follows the velocity
  double stretch = 0;        // longer along the flight by this share per unit of speed

  // --- Touch
  bool reportsHits = false;  // what a particle hits hears OnParticleHit, and that is its end
  LayerMask hitLayers;
  double bounce =
      0;  // the share of its speed with which a particle jumps off what it hits; 0: it goes through

  // All of these include the systems on objects below.
  void Play() { PlayAll(Object()); }
  static void PlayAll(const SceneObject& object);
  void Stop();   // living particles fade as they would
  void Clear();  // takes living particles away
  bool IsPlaying() const { return playing; }
  void SetSeed(int seed) { chance = static_cast<std::uint32_t>(seed) | 1; }  // of its own chance

  bool IsAlive() const { return playing || !particles.empty(); }
  int Count() const { return static_cast<int>(particles.size()); }

  // Emits now, playing or not: at the object, at a point with or without the shape laid around it, or with a
  // velocity of the caller's.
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
  struct Particle {             // in the world, or in the object's own frame
    Vec2 at, before, velocity;  // before: a frame ago
    float age, lifetime, size, angle, spin;
    Color color;
    const Sprite* sprite;
    bool lies = false;  // where it has come to rest
  };

  void Restart();
  void EmitDue(double seconds);
  void StartBursts();
  void EmitBursts(double until);
  void Add(Vec2 position, Vec2 velocity);
  void Move(double seconds);
  void BounceOff();
  void Bounce(Particle& particle, const Physics::Hit& hit) const;
  bool Hits(Vec2 from, Vec2 to, std::vector<Ref<SceneObject>>& hit) const;
  Vec2 PointOfShape(Vec2 center);
  double Scale() const;
  Affine Frame() const;  // from where the particles are to the world
  double Chance();       // 0 to 1
  double Side();         // the same, for directions
  double Pick(const ValueRange& range);

  std::vector<Particle> particles;
  bool playing = false;
  double played = 0;  // seconds of this round
  double burst = 0;   // so far this round's bursts are out
  double owed = 0;    // a part of a particle that is not emitted yet
  Vec2 lastPosition;
  std::uint32_t chance = 1;
  double side = 0;
};

}  // namespace quill
