#include "game/play/effects/scorch_controller.h"

namespace quill {

COMPONENT(ScorchController);

namespace {

constexpr double flyingSpeed = 5;
constexpr double particlesPerUnit = 3;
constexpr int framesBeforeTrail = 2;  // otherwise, the jump to the followed object would leave a trail

}  // namespace

void ScorchController::OnCreate() {
  particle = Get<ParticleSystem>();
  Extinguish();
}

void ScorchController::Follow(Body* body, SceneObject* object) {
  fragmentRb = body;
  fragmentTransform = body ? nullptr : object;
  SetEnabled(true);
}

void ScorchController::Extinguish() {
  fragmentRb = nullptr;
  fragmentTransform = nullptr;
  if (particle) particle->rateOverDistance = 0;
  waitFrames = 0;
  isActivated = false;
  SetEnabled(false);
}

void ScorchController::OnFrame() {
  SceneObject* followed = fragmentRb ? &fragmentRb->Object() : fragmentTransform.Get();
  if (!followed || !followed->ActiveSelf()) return Extinguish();
  if (!isActivated) isActivated = !fragmentRb || fragmentRb->Speed() > flyingSpeed;
  if (!isActivated) return;
  Object().SetPosition(followed->Position());
  if (waitFrames < framesBeforeTrail)
    ++waitFrames;
  else if (particle)
    particle->rateOverDistance = particlesPerUnit;
}

}  // namespace quill
