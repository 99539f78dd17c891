// Brings the game up behind a loading bar: waits for the services, the player's progress, the cloud save and
// the store, each at most for some seconds, then opens the story, the first level or the main menu.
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
  Ref<SceneObject> offer;     // of membership
  double maxLoadingAllowed = 0;
  bool dataReady = false;  // it is settled with which save this run goes on
};

}  // namespace quill
