// Fills the sky with clouds, and sends another one now and then.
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
  std::vector<const Sprite*> pictures;  // for them, where they shall not show their own

  void OnCreate() override;
  void OnStart() override { Start(&CloudController::FillSky); }

 private:
  Routine FillSky();
  void SpawnCloud(bool isInitial);

  Random::Stream chance{0};  // its own, so that the sky is the same whatever else a level shows
  double lastStagePositionX = 0;
  int cloudCounter = 0;  // sent so far
};

// Drifts to the left until it is far behind.
class Cloud final : public Component {
 public:
  static void Describe(Type<Cloud>& type);

  double speed = 0;           // units in a physics step
  double parallaxEffect = 0;  // goes against the camera by this part of its way; below 0, along with it

  void OnStart() override;
  void AdjustToNextWater(double rise);  // it keeps its height above the sea

  void OnLateFrame() override;

 private:
  double cameraX = 0;
};

}  // namespace quill
