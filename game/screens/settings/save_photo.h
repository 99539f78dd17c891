// The game is safe in the cloud, and to prove it the postman has his picture taken.
#pragma once

#include "engine/object/one.h"
#include "engine/ui/image.h"

namespace quill {

// Films the world without the interface, on request.
class ScreenShotCamera final : public Component, public One<ScreenShotCamera> {
 public:
  // Somebody amid what surrounds him. The picture is there once this frame has been drawn.
  const Sprite* GetTexture2D(const SceneObject& character);

  void OnCreate() override;

 private:
  Routine FilmOneFrame();
};

class ScreenShotCameraUI final : public Component, public One<ScreenShotCameraUI> {
 public:
  static void Describe(Type<ScreenShotCameraUI>& type);
  void TakePicture();  // as soon as no panel hides him

 private:
  Routine ShowAnimation();

  Ref<SceneObject> canvasHUD;  // with everything that can be seen of it
  Ref<SceneObject> holder;     // the print
  Ref<Image> image;
  Ref<SceneObject> blinkImage, checkMarkImage, saveText;
};

}  // namespace quill
