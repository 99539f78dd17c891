// Fills the sky with clouds when a level starts, and adds another one from time to time.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/data/random.h"
#include "engine/object/component.h"
#include "engine/render/sprite.h"

namespace quill {

class CloudController final : public Component {
 public:
  static void Describe(Type<CloudController>& type);

  std::vector<TemplateName> clouds;
  std::vector<const Sprite*> pictures;  // replace the templates' own sprites, unless empty

  void OnCreate() override;
  void OnStart() override { Start(&CloudController::FillSky); }

 private:
  Routine FillSky();
  void SpawnCloud(bool isInitial);

  Random::Stream chance{0};  // its own RNG stream, so that other random effects don't change the sky
  double lastStagePositionX = 0;
  int cloudCounter = 0;  // clouds spawned so far
};

// Drifts to the left and is destroyed when it is far behind the camera.
class Cloud final : public Component {
 public:
  static void Describe(Type<Cloud>& type);

  double speed = 0;  // units per physics step
  // When the camera moves, the cloud moves this fraction of the way in the opposite direction; negative: in
  // the same direction.
  double parallaxEffect = 0;

  void OnStart() override;
  void AdjustToNextWater(double rise);  // moves up or down with the water level

  void OnLateFrame() override;

 private:
  double cameraX = 0;
};

}  // namespace quill
