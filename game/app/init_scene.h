// Shows the loading bar while the game starts. Waits for the services, the player's progress, the cloud save
// and the store, each for a few seconds at most. Then opens the intro, the first level or the main menu.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/controls.h"

namespace quill {

class InitScene final : public Component {
 public:
  static void Describe(Type<InitScene>& type);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  Routine ShowAppOpenAd();
  Routine InitGame();
  Routine WaitForCloudSave();
  void StartGame();

  Ref<Slider> loadingSlider;  // 0 to 100
  Ref<SceneObject> offer;     // the membership offer
  double maxLoadingAllowed = 0;
  bool dataReady = false;  // true once the player's save is chosen: the local one or the cloud's
};

}  // namespace quill
