// After the game has been saved to the cloud, takes a picture of the postman to confirm it.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/image.h"

namespace quill {

// A camera that renders the world without the interface, on request.
class ScreenShotCamera final : public Component, public Singleton<ScreenShotCamera> {
 public:
  // Takes a picture of a character and its surroundings. The sprite is complete once this frame has been
  // drawn.
  const Sprite* GetTexture2D(const SceneObject& character);

  void OnCreate() override;

 private:
  Routine RenderOneFrame();
};

class ScreenShotCameraUI final : public Component, public Singleton<ScreenShotCameraUI> {
 public:
  static void Describe(Type<ScreenShotCameraUI>& type);
  void TakePicture();  // waits until no panel covers the postman

 private:
  Routine ShowAnimation();

  Ref<SceneObject> canvasHUD;  // contains everything that is visible
  Ref<SceneObject> holder;     // the printed photo
  Ref<Image> image;
  Ref<SceneObject> blinkImage, checkMarkImage, saveText;
};

}  // namespace quill
