#include "game/play/view/camera_controller.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/base/open_scene.h"
#include "game/play/level/stage.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(CameraController);

namespace {

constexpr double defaultSize = 18;
constexpr double maxWidening = 10;
constexpr double headroom = 1;                       // units above a shot's highest point
constexpr double roomFloor = -10, roomCeiling = 14;  // y of the tower rooms' floor and ceiling
// Fractions of the screen's height that buttons cover.
constexpr double buttonsAbove = 0.135, buttonsBelow = 0.15;
constexpr double stageMoveTime = 2, closeUpTime = 1;
constexpr double wideningTime = 1, narrowingTime = 2;

bool InFlight(const Ref<SceneObject>& projectile) { return projectile && projectile->ActiveInHierarchy(); }

}  // namespace

void CameraController::Describe(Type<CameraController>& type) {
  type.AddFields<&CameraController::transitionParticle, &CameraController::s3_clouds>();
}

void CameraController::OnCreate() {
  shown = Object().Position();
  stage = view = {shown, GetCamera().size};
}

void CameraController::OnStart() {
  if (s3_clouds) s3_clouds->SetActive(PlayedLevel::Current().Season() == 3);
  if (!ScenesLoader::IsInLevel()) stage.size = view.size = defaultSize;
  Show();
}

void CameraController::OnFrame() {
  AdaptViewToNewAspect();
  WidenTowards(closeUp || isCameraMoving ? 0 : LargestHeightRequest() - stage.size);
}

// Keeps the level's width when the window or a folding screen changes its shape.
void CameraController::AdaptViewToNewAspect() {
  const double before = std::exchange(aspect, GetCamera().Aspect());
  if (before == 0 || before == aspect || !ScenesLoader::IsInLevel()) return;
  if (PlayedLevel::Current().IsTower()) return ShowRoom();
  for (View* each : {&stage, &view}) each->size *= before / aspect;
  Show();
}

void CameraController::Show() {
  const Vec2 before = std::exchange(shown, view.middle + Vec2{0, widening});
  // Moves relative to the current position, so that a running shake continues undisturbed.
  Object().SetPosition(Object().Position() + shown - before);
  const double size = GetCamera().size = view.size + widening;
  if (!s3_clouds || !s3_clouds->ActiveInHierarchy()) return;
  s3_clouds->SetLocalScale({size * 0.1, size * 0.1});
  s3_clouds->SetLocalPosition({0, size});
}

// --- Stages

bool CameraController::IsCameraMoving() { return Instance() && Instance()->isCameraMoving; }
double CameraController::CurrentStageCameraSize() { return Instance() ? Instance()->stage.size : 0; }
double CameraController::OrthographicSize(double stageSize) const {
  return 2 * stageSize / GetCamera().Aspect();
}

void CameraController::EnterLevel(double xPosition, double stageSize) {
  if (PlayedLevel::Current().IsTower()) return ShowRoom();
  stage = view = {{xPosition, 0}, OrthographicSize(stageSize > 0 ? stageSize : defaultSize)};
  Show();
}

// Shots bounce off the room's corners, so no button may cover these on any screen.
void CameraController::ShowRoom() {
  const double lowest = (roomCeiling - roomFloor) / (1 - buttonsAbove - buttonsBelow) / 2;
  const double size = std::max(OrthographicSize(defaultSize), lowest);
  stage = view = {{0, std::max(0.0, roomCeiling - size * (1 - 2 * buttonsAbove))}, size};
  Show();
}

void CameraController::MoveCamera(double xPosition, double stageSize, std::function<void()> onComplete) {
  isCameraMoving = true;
  if (transitionParticle) transitionParticle->SetActive(true);
  stage = {{xPosition, 0}, OrthographicSize(stageSize)};
  closeUp.reset();
  heightRequests.clear();  // these requests were for the previous stage
  MoveView(stageMoveTime).Then([this, onComplete = std::move(onComplete)] {
    if (transitionParticle) transitionParticle->SetActive(false);
    isCameraMoving = false;
    if (onComplete) onComplete();
  });
}

Tween CameraController::MoveView(double seconds) {
  return Tween::Steps(&Object(), seconds, [this, from = view](double progress) {
    const View& to = closeUp ? *closeUp : stage;
    view = {Lerp(from.middle, to.middle, progress), Lerp(from.size, to.size, progress)};
    Show();
  });
}

void CameraController::ZoomPosition(Vec2 position, double size, double seconds) {
  CameraController* camera = Instance();
  if (!camera) return;
  camera->closeUp = {position, size};
  camera->MoveView(closeUpTime);
  camera->Invoke(&CameraController::EndCloseUp, seconds);
}

void CameraController::EndCloseUp() {
  if (!closeUp) return;  // the next stage has already ended the close-up
  closeUp.reset();
  MoveView(closeUpTime);
}

// --- A taller view

CameraController::HeightRequest CameraController::RequestViewHalfHeight(double halfHeight) {
  const HeightRequest wish = std::make_shared<const double>(halfHeight);
  heightRequests.push_back(wish);
  return wish;
}

double CameraController::LargestHeightRequest() {
  std::erase_if(heightRequests, [](const auto& each) { return each.expired(); });
  double largest = stage.size;
  for (const auto& each : heightRequests) largest = std::max(largest, *each.lock());
  return largest;
}

// Moves `widening` like a damped spring, so that it starts gently and a new goal causes no jerk.
void CameraController::WidenTowards(double goal) {
  constexpr double nearly = 0.01;
  if (widening == goal) return;
  const double stiffness =
      7 / (goal > widening ? wideningTime : narrowingTime);  // gets 99% of the way in that time
  const double time = Time::Delta(), left = widening - goal;
  const double push = (wideningSpeed + stiffness * left) * time, damping = std::exp(-stiffness * time);
  wideningSpeed = (wideningSpeed - stiffness * push) * damping;
  widening = goal + (left + push) * damping;
  if (std::abs(widening - goal) < nearly && std::abs(wideningSpeed) < nearly) widening = goal;
  Show();
}

void CameraController::FollowProjectile(double highestY, SceneObject& projectile) {
  CameraController* camera = Instance();
  if (!camera || !ScenesLoader::IsInLevel() || PlayedLevel::Current().IsTower())
    return;  // no shot leaves the view there, because tower rooms have a ceiling
  const double size = camera->HalfHeightToShow(highestY);
  if (size > camera->stage.size) camera->Start(&CameraController::Follow, size, Ref(projectile));
}

// Half the height that the view needs to show `highestY` below the bar at the top. The lower edge stays in
// place, so each unit added here raises the upper edge by two.
double CameraController::HalfHeightToShow(double highestY) const {
  const double belowBar = stage.size * (1 - 2 * Stage::bar);
  return std::max(highestY + headroom, stage.size + (highestY - belowBar) / 2 / (1 - Stage::bar));
}

Routine CameraController::Follow(double size, Ref<SceneObject> projectile) {
  double y = projectile->Position().y;
  const auto hasFallen = [&] {
    const double before = std::exchange(y, projectile->Position().y);
    return y < before && y < stage.size;
  };
  while (InFlight(projectile) && projectile->Position().y <= stage.size - maxWidening) co_await NextFrame();
  if (!InFlight(projectile) || isCameraMoving) co_return;
  const HeightRequest wish = RequestViewHalfHeight(std::min(size, stage.size + maxWidening));
  while (InFlight(projectile) && !hasFallen()) co_await NextFrame();
}

void CameraController::ZoomOutForSkill(double seconds, std::function<void()> strike) {
  CameraController* camera = Instance();
  if (!camera) return strike();
  camera->Start(&CameraController::WidenForSkill, seconds, std::move(strike));
}

Routine CameraController::WidenForSkill(double seconds, std::function<void()> strike) {
  while (isCameraMoving) co_await NextFrame();
  const HeightRequest wish = RequestViewHalfHeight(stage.size + maxWidening);
  co_await Seconds(wideningTime);
  strike();
  co_await Seconds(seconds);
}

// --- Shaking

// Weakens shakes that follow each other closely. Otherwise a volley or a row of barrels would make the
// picture flicker.
void CameraController::ShakeCamera(double strength, double seconds) {
  constexpr double memory = 0.5;  // seconds until a shake no longer weakens the next one
  // A shake soon after a stronger one still gets this strength, or its own if that is lower.
  constexpr double rumble = 0.4;
  CameraController* camera = Instance();
  if (!camera) return;
  const double left = camera->lastShake * std::max(0.0, 1 - (Time::Now() - camera->lastShakeAt) / memory);
  const double more = std::max(strength - left, std::min(strength, rumble));
  if (strength > left) {
    camera->lastShake = strength;
    camera->lastShakeAt = Time::Now();
  }
  Tween::ShakePosition(camera->Object(), seconds, {.strength = {more, more}});
  Tween::ShakeAngle(camera->Object(), seconds / 2, {.strength = {more, more}});
}

}  // namespace quill
