// Makes an object breakable: it shatters, or loses the fragments within a circle while the others become new
// structures (Remains). Each object breaks only once; its fragments are created at that moment.
#pragma once

#include <optional>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/physics/layers.h"
#include "game/play/effects/scorch_type.h"

namespace quill {

class Body;
struct Sprite;

NAMED_ENUM(ShatterType, Triangle, Voronoi)

class Explodable final : public Component {
 public:
  static void Describe(Type<Explodable>& type);

  int extraPoints = 0;      // random points inside the outline; more points give smaller fragments
  int subshatterSteps = 0;  // how often each fragment is cut again
  LayerNumber fragmentLayer;
  int orderInLayer = 0;
  ShatterType shatterType = ShatterType::Triangle;

  bool isBurnt = false;  // if true, any hole shatters the whole object

  Event<SceneObject&> exploded;  // raised just before the object is destroyed

  bool HasExploded() const { return hasExploded; }
  const Sprite* Picture() const;  // sprite that the fragments show

  // All fragments fly off and dissolve later.
  void Explode(bool hasScorch, ScorchType type, bool ignoreEachOtherColliders, bool decreaseGravity);
  // The fragments within the circle fall out.
  void ExplodeAtPosition(Vec2 circleOrigin, double circleRadius, bool hasScorch, ScorchType type);
  // Breaks in the middle into two new structures. Nothing falls out.
  void BreakInHalves();
  // The fragments within the circle disappear at once.
  void Dig(Vec2 circleOrigin, double circleRadius);

  // --- Helpers for everything that breaks
  // Attaches a trail of fire or smoke to a body, or to `fragTr` if `frag` is null.
  static void GetScorch(ScorchType type, Body* frag, SceneObject* fragTr = nullptr);
  // Crumbles the fragment after a random time (seconds; 2 to 5 by default). It is then deactivated, and
  // destroyed when the next stage begins.
  static void DissolveParticle(Ref<SceneObject> fragment);
  static void DissolveParticle(Ref<SceneObject> fragment, double minTime, double maxTime);
  // Fades the fragment out after a random time in seconds, and destroys it.
  static void DissolveParticleWithShader(SceneObject& fragment, double minTime, double maxTime,
                                         double fadeDuration, bool removeCollider);

 private:
  std::vector<SceneObject*> CreateFragments();
  Body& ReleaseFragment(SceneObject& fragment, std::optional<ScorchType> scorch) const;
  // Passes the fragments within the circle to `take`, and makes new structures of the others.
  void CutHole(Vec2 center, double radius, const std::function<void(SceneObject&)>& take);
  void GroupConnectedPieces(const std::vector<SceneObject*>& pieces);
  void BlowAwayDecorations();  // signs, pennants and the like, which would vanish together with the object
  void End();

  bool hasExploded = false;
};

}  // namespace quill
