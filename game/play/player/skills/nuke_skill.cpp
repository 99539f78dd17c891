#include "game/play/player/skills/nuke_skill.h"

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/structures/remains.h"
#include "game/play/view/camera_controller.h"

namespace quill {

COMPONENT(ChooseNukeLocation);
COMPONENT(NukeController);
COMPONENT(NukeFlash);

void ChooseNukeLocation::Describe(Type<ChooseNukeLocation>& type) {
  type.InheritFrom<SkillAim>();
  type.AddFields<&ChooseNukeLocation::bomb>();
}

void ChooseNukeLocation::Launch() {
  constexpr double above = 20, fallTime = 2.2;
  Throw(bomb, drops[0].from + Vec2{0, above});
  Object().Destroy(fallTime);
}

// Hidden when play moves on: the flash would cover the way to the next stage.
void NukeFlash::OnStart() {
  if (CameraController::IsCameraMoving()) return Object().SetActive(false);
  LevelEvents::stagePassed.Add(this, [this] { Object().SetActive(false); });
  SpriteRenderer& light = *Get<SpriteRenderer>();
  Tween::Fade(light, 1, 0.2).Then([&light] {
    Tween::Fade(light, 0, 1).After(0.2).Then([&light] { light.Object().Destroy(); });
  });
}

// Stays in front of the camera. Otherwise, the light of an explosion off the screen would end before the view
// does.
void NukeFlash::OnLateFrame() {
  if (const Camera* camera = Camera::Main()) Object().SetPosition(camera->Object().Position());
}

void NukeController::Describe(Type<NukeController>& type) {
  type.InheritFrom<BasicRocketController>();
  type.AddFields<&NukeController::killerBlastRadius, &NukeController::killerBlastForce>();
}

void NukeController::OnStart() {
  if (const LevelProgression* level = LevelProgression::Instance()) stage = level->stageIndex;
}

void NukeController::OnTrigger(const Trigger& trigger) {
  if (trigger.other && trigger.other->tag == Tags::Ground) Explode(trigger.otherCollider.Get());
}

// Without ground below, the bomb explodes at the view's lower edge.
void NukeController::OnFrame() {
  const Camera* camera = Camera::Main();
  if (camera && Object().Position().y < camera->View().min.y) return Explode(nullptr);
  BasicRocketController::OnFrame();
}

void NukeController::Explode(const Collider* other) {
  const Vec2 center = Object().Position();
  DamageArgs hit{.Type = KillerType::Nuke,
                 .BossDamage = bossDamage,
                 .BalkDamage = DamageArgs::damageThatBreaksAll,
                 .From = center,
                 .Blast = Destruction{DestructionType::Damage_100_Percent, killerBlastRadius,
                                      ScorchType::RandomOrNothing}};
  const auto shatter = [&](const SceneObject& thing, Vec2 place) {
    hit.Point = place;
    if (thing.ActiveInHierarchy() && Distance(place, center) < killerBlastRadius) Strike(thing, hit);
  };
  for (const SceneObject* each : SkillActivator::BreakableObjects()) shatter(*each, each->Position());
  for (const Remains* each : World::FindAll<Remains>())
    shatter(each->Object(), each->Get<Body>()->WorldMassCenter());
  if (const LevelProgression* level = LevelProgression::Instance(); level && level->stageIndex == stage)
    for (const Ref<Enemy>& each : level->GetAliveEnemies()) {
      if (!each) continue;  // a previous hit may have killed this enemy too
      hit.Point = each->Middle();
      Strike(each->Object(), hit);
    }
  BlastController::Spawn(center, killerBlastRadius, killerBlastForce, blastLifetime, -100);
  BasicRocketController::Explode(other);
}

}  // namespace quill
