#include "game/play/player/skills/skill_plane.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/level/level_progression.h"
#include "game/play/structures/sleep_rigidbody2d.h"
#include "game/play/structures/wreck.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BomberPlaneController);
COMPONENT(NapalmPlaneController);

namespace {

constexpr double wideView = 2;                               // seconds
constexpr double flightTime = 4, diveTime = flightTime / 2;  // seconds; the plane is lowest in mid-flight
constexpr double lowestPart = 0.8;  // the plane's lowest y position, as a share of half the view's height

// The pigeon that flew the plane runs away.
void Flee(SceneObject& pigeon) {
  constexpr double goneAfter = 1.8;
  pigeon.SetParent(nullptr);
  pigeon.Get<Animator>()->SetBool("crashed", true);
  pigeon.Destroy(goneAfter);
}

// Throws a part out of the level past the camera, growing all the way.
void ThrowAtScreen(SceneObject& part) {
  constexpr double up = 0.45, down = 0.85, largest = 25, turn = 500;
  const Vec2 middle = Camera::Main()->Object().Position();
  const double side = Random::cosmetic.Range(0, 2) ? 1 : -1;
  const Vec2 top = middle + Vec2{side * 15, Random::cosmetic.Range(10.0, 20.0)};
  const Vec2 below =
      middle + Vec2{side * Random::cosmetic.Range(45.0, 65.0), Random::cosmetic.Range(-50.0, -40.0)};
  part.SetParent(nullptr);
  Tween::TurnBy(part, side * turn, up + down).With(Ease::Linear);
  Tween::Scale(part, {largest, largest}, up + down).With(Ease::Linear).Then([&part] { part.Destroy(); });
  Tween::Move(part, top, up).With(Ease::Linear).Then([&part, below] {
    Tween::Move(part, below, down).With(Ease::Linear);
  });
}

}  // namespace

void SkillPlane::Describe(Type<SkillPlane>& type) {
  type.InheritFrom<SkillAim>();
  type.InheritFrom<Explosion>();
  type.AddFields<&SkillPlane::hatch, &SkillPlane::cockpit, &SkillPlane::glass, &SkillPlane::propeller,
                 &SkillPlane::burntBody>();
}

void SkillPlane::OnStart() {
  Object().SetPosition(Object().Position() - Vec2{500, 0});                       // out of view
  for (Body* each : GetInChildren<Figure>()->Limbs()) each->SetSimulated(false);  // until the plane crashes
}

void SkillPlane::Launch() {
  CameraController::ZoomOutForSkill(wideView, [self = Ref(this)] {
    if (self) self->Flight();
  });
}

void SkillPlane::Flight() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const Vec2 middle = camera->Object().Position();
  const double size = camera->size, top = middle.y + size;
  isFlying = true;
  SoundManager::PlayPausable("Bomber_Plane"_sound);
  Object().SetPosition({middle.x - 3 * size, top});
  Tween::MoveX(Object(), middle.x + 3 * size, flightTime).Then([this] { EndSkill(); });
  Tween::MoveY(Object(), lowestPart * size, diveTime).Then([this, top] {
    Tween::MoveY(Object(), top + 5, diveTime);
  });
}

void SkillPlane::OnFrame() {
  if (isFlying) DropLoad(false);
}

bool SkillPlane::IsDue(Vec2 mark) const {
  const Vec2 from = hatch->Position();
  const double g = Physics::gravity.y * gravityScale, v = velocity.y, height = mark.y - from.y;
  const double time = (v + std::sqrt(std::max(v * v + 2 * g * height, 0.0))) / -g;
  return from.x + velocity.x * time >= mark.x;
}

void SkillPlane::OnTrigger(const Trigger& touch) {
  if (isFlying && touch.other && touch.other->tag == Tags::Ground) CrashPlane();
}

void SkillPlane::CrashPlane() {
  constexpr Vec2 push{30, 15};
  isFlying = false;
  DropLoad(true);
  Tween::KillAll(Object());
  Figure& plane = *GetInChildren<Figure>();
  for (Figure* each : plane.Object().GetAllInChildren<Figure>())
    if (each != &plane) Flee(each->Object());
  plane.BecomeRagdoll();
  glass->SetActive(false);
  cockpit->Explode(false, ScorchType::Fire, false, false);
  ThrowAtScreen(*propeller);
  std::vector<Ref<SceneObject>> wreck;
  for (Body* each : plane.Limbs()) {
    if (auto* joint = each->Get<HingeJoint>()) joint->SetEnabled(false);
    Wreck{.push = push, .spin = -200, .scorch = ScorchType::Fire, .crumbles = false}.Release(each->Object());
    wreck.emplace_back(&each->Object());
  }
  Burst(Object().Position());
  Start(BurnWreck(std::move(wreck)));
}

// The first part is the largest; it explodes a second time.
Routine SkillPlane::BurnWreck(std::vector<Ref<SceneObject>> wreck) {
  constexpr double burning = 5, flicker = 0.2, untilSecondBang = 3, fading = 2;
  for (const Ref<SceneObject>& each : wreck) {
    Tween::Tint(*each->Get<SpriteRenderer>(), {0, 0, 0, 1}, burning);
    Explodable::DissolveParticleWithShader(*each, burning, burning, fading, true);
  }
  for (double time = 0; time < burning; time += flicker) {
    if (time >= untilSecondBang && burntBody && wreck.front()) {
      burntBody->Object().SetActive(true);
      burntBody->Object().SetParent(nullptr);
      burntBody->Explode(true, ScorchType::Fire, false, false);
      Burst(wreck.front()->Position());
      wreck.front()->Destroy();
    }
    for (const Ref<SceneObject>& each : wreck)
      if (each) ParticleEmitter::BurnWood(each->Get<SpriteRenderer>());
    co_await Seconds(flicker);
  }
  Object().Destroy();
}

// --- Bombs

void BomberPlaneController::Describe(Type<BomberPlaneController>& type) {
  type.InheritFrom<SkillPlane>();
  type.AddFields<&BomberPlaneController::bomb>();
}

void BomberPlaneController::DropLoad(bool hasCrashed) {
  for (; !hasCrashed && dropped < drops.size() && IsDue(drops[dropped].to); ++dropped)
    Throw(bomb, hatch->Position());
}

// --- Fire

void NapalmPlaneController::Describe(Type<NapalmPlaneController>& type) {
  type.InheritFrom<SkillPlane>();
  type.AddFields<&NapalmPlaneController::fire>();
}

// Bodies must stay awake to fall when the napalm burns what they stand on.
void NapalmPlaneController::Launch() {
  if (const LevelProgression* level = LevelProgression::Instance())
    for (SleepRigidbody2D* each : level->InCurrentStage<SleepRigidbody2D>()) each->SetEnabled(false);
  SkillPlane::Launch();
}

void NapalmPlaneController::DropLoad(bool hasCrashed) {
  const bool isOver = !hasCrashed && IsDue(drops.front().to) && !IsDue(drops.back().to);
  if (pours == isOver) return;
  pours = isOver;
  pours ? fire->Play() : fire->Stop();
}

}  // namespace quill
