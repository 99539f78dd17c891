// Air mail: crosses the view above the places that the finger has chosen, and leaves there what it carries.
// Where the ground is too high, it crashes: its crew flees, it burns, and three seconds later it bangs once
// more.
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
  virtual void Deliver(bool hasCrashed) = 0;  // every frame of the flight, and once at a crash

  bool IsDue(Vec2 mark) const;  // what comes out now would land there, or beyond

  Ref<SceneObject> hatch;

 private:
  void Flight();
  void CrashPlane();
  Routine BurnOut(std::vector<Ref<SceneObject>> wreck);

  // At a crash the first shatters, the second goes out, the third flies at the screen.
  Ref<Explodable> cockpit;
  Ref<SceneObject> glass, propeller;
  Ref<Explodable> burntBody;  // shatters in the second explosion
  bool isFlying = false;
};

// Drops a bomb at each place.
class BomberPlaneController final : public SkillPlane {
 public:
  static void Describe(Type<BomberPlaneController>& type);

 private:
  void Deliver(bool hasCrashed) override;

  TemplateName bomb;
  std::size_t dropped = 0;
};

// Pours fire from the first place to the last.
class NapalmPlaneController final : public SkillPlane {
 public:
  static void Describe(Type<NapalmPlaneController>& type);

 private:
  void Launch() override;
  void Deliver(bool hasCrashed) override;

  Ref<ParticleSystem> fire;
  bool pours = false;
};

}  // namespace quill
