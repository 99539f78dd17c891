// Something that breaks: it shatters, or a round hole is cut into it and the rest holds on as a new
// structure. Once, whichever way comes first. Its pieces are cut when it breaks.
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

  int extraPoints = 0;      // random points inside the outline; more give smaller pieces
  int subshatterSteps = 0;  // how often every piece is cut again
  LayerNumber fragmentLayer;
  int orderInLayer = 0;
  ShatterType shatterType = ShatterType::Triangle;

  bool isBurnt = false;  // then nothing of it holds on, whatever hole is cut

  Event<SceneObject&> exploded;  // just before the object is destroyed

  bool HasExploded() const { return hasExploded; }
  const Sprite* Picture() const;  // that its pieces show

  // Every piece flies off and dissolves later.
  void Explode(bool hasScorch, ScorchType type, bool ignoreEachOtherColliders, bool decreaseGravity);
  // The pieces in the circle fall out.
  void ExplodeAtPosition(Vec2 circleOrigin, double circleRadius, bool hasScorch, ScorchType type);
  // It snaps in the middle, and nothing falls out.
  void Halve();
  // The pieces in the circle are gone at once.
  void Dig(Vec2 circleOrigin, double circleRadius);

  // --- For everything that breaks
  // A trail behind a body, or else behind an object.
  static void GetScorch(ScorchType type, Body* frag, SceneObject* fragTr = nullptr);
  // After a while the fragment crumbles, and waits out of sight for the next stage.
  static void DissolveParticle(Ref<SceneObject> fragment);
  static void DissolveParticle(Ref<SceneObject> fragment, double minTime, double maxTime);
  // After a while the fragment fades away and is destroyed.
  static void DissolveParticleWithShader(SceneObject& fragment, double minTime, double maxTime,
                                         double fadeDuration, bool removeCollider);

 private:
  std::vector<SceneObject*> CreateFragments();
  Body& SetFree(SceneObject& fragment, std::optional<ScorchType> scorch) const;
  // Takes the touched pieces out of the list, and makes a new structure of the others.
  void CutHole(Vec2 center, double radius, const std::function<void(SceneObject&)>& take);
  void Regroup(const std::vector<SceneObject*>& pieces);
  void End();

  bool hasExploded = false;
};

}  // namespace quill
