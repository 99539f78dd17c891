// Base of skills with a plane, which crosses the view and drops its load on the chosen positions. If it
// touches the ground, it crashes: the crew flees, the wreck burns, and explodes again after three seconds.
#pragma once

#include "engine/render/particle_system.h"
#include "game/play/hits/explosion.h"
#include "game/play/player/skills/skill_aim.h"
#include "game/play/structures/explodable.h"

namespace quill {

class SkillPlane : public SkillAim, public Explosion {
 public:
  static void Describe(Type<SkillPlane>& type);

  void OnStart() override;
  void OnFrame() override;
  void OnTrigger(const Trigger& touch) override;

 protected:
  void Launch() override;
  // Drops what is due. Called in every frame of the flight, and at a crash.
  virtual void DropLoad(bool hasCrashed) = 0;

  bool IsDue(Vec2 mark) const;  // true if a load dropped now would land at `mark` or beyond

  Ref<SceneObject> hatch;

 private:
  void Flight();
  void CrashPlane();
  Routine BurnWreck(std::vector<Ref<SceneObject>> wreck);

  // At a crash, the cockpit breaks, the glass disappears, and the propeller flies towards the screen.
  Ref<Explodable> cockpit;
  Ref<SceneObject> glass, propeller;
  Ref<Explodable> burntBody;  // breaks in the second explosion
  bool isFlying = false;
};

// Drops a bomb on each marked position.
class BomberPlaneController final : public SkillPlane {
 public:
  static void Describe(Type<BomberPlaneController>& type);

 private:
  void DropLoad(bool hasCrashed) override;

  TemplateName bomb;
  std::size_t dropped = 0;
};

// Drops burning napalm from the first marked position to the last.
class NapalmPlaneController final : public SkillPlane {
 public:
  static void Describe(Type<NapalmPlaneController>& type);

 private:
  void Launch() override;
  void DropLoad(bool hasCrashed) override;

  Ref<ParticleSystem> fire;
  bool pours = false;
};

}  // namespace quill
