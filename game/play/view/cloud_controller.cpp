#include "game/play/view/cloud_controller.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/open_scene.h"
#include "game/play/level/level_progression.h"
#include "game/play/view/camera_controller.h"
#include "game/play/view/daylight.h"

namespace quill {

COMPONENT(CloudController);
COMPONENT(Cloud);

namespace {

constexpr int cloudsPerStage = 5;
constexpr int spawnSortOrder = -4180;
constexpr int heights = 60;  // successive clouds cycle through this many sort orders, all behind the land
constexpr double despawnMargin = 100;

double CameraX() {
  const Camera* camera = Camera::Main();
  return camera ? camera->Object().Position().x : 0;
}

}  // namespace

void CloudController::Describe(Type<CloudController>& type) {
  type.AddFields<&CloudController::clouds, &CloudController::pictures>();
}

void CloudController::OnCreate() {
  constexpr int many = 1'000'000;
  chance = Random::Stream(Random::cosmetic.Range(0, many));
}

Routine CloudController::FillSky() {
  if (clouds.empty() || !ScenesLoader::IsInLevel()) co_return;
  co_await Until([] { return LevelProgression::Instance() && LevelProgression::Instance()->IsInitialized; });
  const std::vector<Stage>& stages = LevelProgression::Instance()->_stages;
  if (!stages.empty()) lastStagePositionX = stages.back().cameraXPosition;
  for (std::size_t i = 0; i < cloudsPerStage * stages.size(); ++i) SpawnCloud(true);
  for (double pause = 3;; pause = chance.Range(20.0, 40.0)) {
    co_await Seconds(pause);
    SpawnCloud(false);
  }
}

void CloudController::SpawnCloud(bool isInitial) {
  constexpr double margin = 20, lowest = -4, highest = 12;
  double x = lastStagePositionX + 2 * CameraController::CurrentStageCameraSize() + margin;
  if (isInitial) x *= chance.Value();
  const TemplateName chosen = RandomValue(clouds, chance);
  SceneObject* cloud = Assets::Instantiate(chosen, {.position = Vec2{x, chance.Range(lowest, highest)}});
  auto* picture = cloud ? cloud->Get<SpriteRenderer>() : nullptr;
  if (!picture) return;
  if (!pictures.empty()) picture->sprite = RandomValue(pictures, chance);
  if (picture->order == spawnSortOrder) picture->order += 1 + cloudCounter++ % heights;
}

void Cloud::Describe(Type<Cloud>& type) { type.AddFields<&Cloud::speed, &Cloud::parallaxEffect>(); }

void Cloud::OnStart() {
  cameraX = CameraX();
  auto* picture = Get<SpriteRenderer>();
  if (const Daylight* hour = Daylight::Current(); hour && picture) hour->TintSprite(*picture);
}

void Cloud::AdjustToNextWater(double rise) { Tween::MoveY(Object(), Object().Position().y + rise, 1); }

// Moves per frame: in physics steps, clouds would jitter while the camera moves.
void Cloud::OnLateFrame() {
  const double view = CameraX();
  Vec2 position = Object().Position();
  position.x -=
      speed * Time::Delta() / Time::physicsStep + (view - std::exchange(cameraX, view)) * parallaxEffect;
  Object().SetPosition(position);
  if (position.x < view - despawnMargin) Object().Destroy();
}

}  // namespace quill
