#include "game/play/view/camera_controller.h"

#include "engine/object/fields.h"
#include "game/base/open_scene.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/played.h"

namespace quill {

COMPONENT(CameraController);

namespace {

constexpr double usualSize = 18;
constexpr double mostWidening = 10;
constexpr double stageMoveTime = 2;

bool StageEnded() {
  const LevelProgression* level = LevelProgression::Instance();
  return level && level->stageEnded;
}

bool InFlight(const Ref<SceneObject>& projectile) { return projectile && projectile->ActiveInHierarchy(); }

}  // namespace

void CameraController::Describe(Type<CameraController>& type) {
  type.Fields<&CameraController::transitionParticle, &CameraController::s3_clouds>();
}

void CameraController::OnCreate() { place = Object().Position(); }

void CameraController::OnStart() {
  if (s3_clouds) s3_clouds->SetActive(Played::Now().Season() == 3);
  if (!isSizeSet && !ScenesLoader::IsInLevel()) SetSize(usualSize);
  if (cameraSize == 0) UpdateSizeParameters();
}

// A level is as wide as before when the window or a folding screen changes its shape.
void CameraController::OnFrame() {
  const double before = std::exchange(aspect, Lens().Aspect());
  if (before == 0 || before == aspect || !ScenesLoader::IsInLevel()) return;
  const double growth = before / aspect;
  cameraSize *= growth;
  SetView(Lens().size * growth, place.y * growth);
}

void CameraController::EnterLevel(double stageSize) {
  if (!isSizeSet) SetSize(OrthographicSize(stageSize > 0 ? stageSize : usualSize));
  UpdateSizeParameters();
}

double CameraController::OrthographicSize(double stageSize) const { return 2 * stageSize / Lens().Aspect(); }
void CameraController::UpdateSizeParameters() { cameraSize = Lens().size; }

void CameraController::SetSize(double size) {
  Lens().size = size;
  SetS3CloudsSize(size);
}

void CameraController::SetS3CloudsSize(double size) {
  if (!s3_clouds || !s3_clouds->ActiveInHierarchy()) return;
  s3_clouds->SetLocalScale({size * 0.1, size * 0.1});
  s3_clouds->SetLocalPosition({0, size});
}

// A shake that is under way goes on, and leaves no trace when it ends.
void CameraController::MoveTo(Vec2 newPlace) {
  Object().SetPosition(Object().Position() + newPlace - place);
  place = newPlace;
}

Tween CameraController::Glide(Vec2 to, double seconds) {
  return Tween::To(
      &Object(), to, seconds, [this] { return place; }, [this](Vec2 now) { MoveTo(now); });
}

void CameraController::SetView(double size, double y) {
  SetSize(size);
  MoveTo({place.x, y});
}

void CameraController::MoveCamera(double xPosition, double stageSize, std::function<void()> onComplete) {
  isCameraMoving = true;
  if (transitionParticle) transitionParticle->SetActive(true);
  const double size = OrthographicSize(stageSize);
  if (size != Lens().size) {
    cameraSize = size;
    Tween::Value(&Object(), Lens().size, size, stageMoveTime, [this](double value) { SetSize(value); });
  }
  Glide({xPosition, 0}, stageMoveTime).Then([this, onComplete = std::move(onComplete)] {
    if (transitionParticle) transitionParticle->SetActive(false);
    isCameraMoving = false;
    if (onComplete) onComplete();
  });
}

double CameraController::GetCameraSize(double highestY) const {
  return highestY < cameraSize ? cameraSize : std::min(highestY + 1, cameraSize + mostWidening);
}

void CameraController::FollowProjectile(double highestY, SceneObject* projectile) {
  if (!projectile || highestY <= cameraSize || (canFollowProjectile && !canFollowProjectile())) return;
  followRoutine.Stop();
  followRoutine = Start(&CameraController::Follow, highestY, Ref(projectile));
}

Routine CameraController::Follow(double highestY, Ref<SceneObject> projectile) {
  while (InFlight(projectile) && projectile->Position().y <= cameraSize - mostWidening) co_await NextFrame();
  if (!InFlight(projectile) || isCameraMoving || isZoomedOut) co_return;
  currentProjectile = projectile;
  projectileTween.Kill();
  // The lower edge of the view stays where it is.
  projectileTween = Tween::Value(&Object(), Lens().size, GetCameraSize(highestY), 1, [=, this](double size) {
                      if (InFlight(projectile) && currentProjectile == projectile && !isCameraMoving)
                        SetView(size, size - cameraSize);
                    }).Then([=, this, stageHadEnded = StageEnded()] {
    if (currentProjectile == projectile && StageEnded() == stageHadEnded)
      Start(&CameraController::ResetCameraSize, projectile);
  });
}

Routine CameraController::ResetCameraSize(Ref<SceneObject> projectile) {
  while (InFlight(projectile) && projectile->Position().y >= cameraSize) co_await NextFrame();
  if (isCameraMoving) co_return;  // to a view of its own
  const auto height = [projectile] { return InFlight(projectile) ? projectile->Position().y : 0; };
  const double before = height();
  co_await PhysicsStep();
  const double after = height();
  // The faster it falls, the faster the view follows.
  const double time = before == 0 || after == 0 ? 2 : 1 / (std::abs(before - after) + 0.2);
  const double fromY = place.y, fromSize = Lens().size;
  Tween::Value(&Object(), fromSize, cameraSize, time, [=, this, stageHadEnded = StageEnded()](double size) {
    if (currentProjectile == projectile && !isCameraMoving && !isZoomedOut && StageEnded() == stageHadEnded)
      SetView(size, fromY - (fromSize - size));
  });
}

void CameraController::ZoomOutForSkill(double delay, double distance, std::function<void()> onStart,
                                       std::function<void()> onComplete) {
  Start(WidenForSkill(delay, distance, std::move(onStart), std::move(onComplete)));
}

Routine CameraController::WidenForSkill(double delay, double distance, std::function<void()> onStart,
                                        std::function<void()> onComplete) {
  while (isCameraMoving || isZoomedOut) co_await NextFrame();
  isZoomedOut = true;
  if (onStart) onStart();
  const double lowerEdge = place.y - Lens().size;
  Tween::Value(&Object(), Lens().size, cameraSize + distance, 1, [=, this](double size) {
    SetView(size, lowerEdge + size);
    if (isCameraMoving) isZoomedOut = false;
  }).Then([=, this, stageHadEnded = StageEnded()] {
    if (onComplete) onComplete();
    if (!isCameraMoving) ReturnFromSkill(delay, lowerEdge, stageHadEnded);
  });
}

void CameraController::ReturnFromSkill(double delay, double lowerEdge, bool stageHadEnded) {
  Tween::Value(&Object(), Lens().size, cameraSize, 1,
               [=, this](double size) {
                 if (isZoomedOut && !isCameraMoving && StageEnded() == stageHadEnded)
                   SetView(size, lowerEdge + size);
                 else
                   isZoomedOut = false;
               })
      .After(delay)
      .Then([this] { isZoomedOut = false; });
}

void CameraController::ZoomPosition(Vec2 position, double size, double time, double delay) {
  Glide(position, time).After(delay);
  Tween::To(
      &Object(), size, time, [this] { return Lens().size; }, [this](double value) { SetSize(value); })
      .After(delay);
}

void CameraController::ShowStage() {
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  if (stage) ZoomPosition({stage->cameraXPosition, 0}, cameraSize, 1, 0);
}

void CameraController::ShakeCamera(double strength, double seconds) {
  if (!Instance()) return;
  SceneObject& camera = Instance()->Object();
  Tween::ShakePosition(camera, seconds, {.strength = {strength, strength}});
  Tween::ShakeAngle(camera, seconds / 2, {.strength = {strength, strength}});
}

}  // namespace quill
