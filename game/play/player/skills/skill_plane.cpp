#include "game/play/player/skills/skill_plane.h"

#include "engine/object/fields.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/play/structures/wreck.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BomberPlaneController);
COMPONENT(NapalmPlaneController);

namespace {

constexpr double wideView = 2;                               // seconds
constexpr double flightTime = 4, diveTime = flightTime / 2;  // lowest in the middle of the view
constexpr double lowestPart = 0.8;                           // of the view's half height

}  // namespace

void SkillPlane::Describe(Type<SkillPlane>& type) {
  type.Inherit<SkillAim>();
  type.Inherit<Explosion>();
  type.Fields<&SkillPlane::hatch, &SkillPlane::bodyParts>();
}

void SkillPlane::OnStart() { Object().SetPosition(Object().Position() - Vec2{500, 0}); }  // out of sight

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
  SoundManager::PlayOnce("Bomber_Plane"_sound);
  Object().SetPosition({middle.x - 3 * size, top});
  Tween::MoveX(Object(), middle.x + 3 * size, flightTime).Then([this] { Object().Destroy(); });
  Tween::MoveY(Object(), lowestPart * size, diveTime).Then([this, top] {
    Tween::MoveY(Object(), top + 5, diveTime);
  });
}

void SkillPlane::OnFrame() {
  if (isFlying) Deliver(false);
}

void SkillPlane::OnTrigger(const Trigger& touch) {
  if (isFlying && touch.other && touch.other->tag == Tags::Ground) CrashPlane();
}

void SkillPlane::CrashPlane() {
  constexpr Vec2 push{30, 15};
  isFlying = false;
  Deliver(true);
  Burst(Object().Position());
  Tween::KillAll(Object());
  for (const Ref<SceneObject>& each : bodyParts)
    if (each) Wreck{.push = push, .spin = -200, .scorch = ScorchType::Fire}.Release(*each);
  Object().Destroy();
}

// --- Bombs

void BomberPlaneController::Describe(Type<BomberPlaneController>& type) {
  type.Inherit<SkillPlane>();
  type.Fields<&BomberPlaneController::bomb>();
}

// A bomb is due when, from here, it would land on its mark.
void BomberPlaneController::Deliver(bool hasCrashed) {
  const Vec2 from = hatch->Position();
  const auto isDue = [&](Vec2 mark) {
    const double g = Physics::gravity.y * gravityScale, v = velocity.y, height = mark.y - from.y;
    const double time = (v + std::sqrt(std::max(v * v + 2 * g * height, 0.0))) / -g;
    return from.x + velocity.x * time >= mark.x;
  };
  for (; !hasCrashed && dropped < drops.size() && isDue(drops[dropped].to); ++dropped) Throw(bomb, from);
}

// --- Fire

void NapalmPlaneController::Describe(Type<NapalmPlaneController>& type) {
  type.Inherit<SkillPlane>();
  type.Fields<&NapalmPlaneController::fire>();
}

void NapalmPlaneController::Deliver(bool hasCrashed) {
  const double x = Object().Position().x;
  const bool isOver = x > drops.front().from.x && x < drops.back().from.x && !hasCrashed;
  if (pours == isOver) return;
  pours = isOver;
  pours ? fire->Play() : fire->Stop();
}

}  // namespace quill
