#include "game/screens/settings/save_photo.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/render/texture.h"
#include "engine/tween/tween.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ScreenShotCamera);
COMPONENT(ScreenShotCameraUI);

namespace {

constexpr int Width = 936, Height = 468;
// From the postman to the camera's center, so that pet and campfire are in the picture.
constexpr Vec2 cameraOffset{-1, 2.6};

}  // namespace

void ScreenShotCamera::OnCreate() { Get<Camera>()->SetEnabled(false); }

const Sprite* ScreenShotCamera::GetTexture2D(const SceneObject& character) {
  Object().SetPosition(character.Position() + cameraOffset);
  const auto picture = std::make_shared<Texture>(Width, Height);
  Get<Camera>()->target = picture;
  Start(&ScreenShotCamera::RenderOneFrame);
  return Sprites::Set("photo", picture, 100);
}

Routine ScreenShotCamera::RenderOneFrame() {
  Get<Camera>()->SetEnabled(true);
  co_await NextFrame();
  Get<Camera>()->SetEnabled(false);
}

void ScreenShotCameraUI::Describe(Type<ScreenShotCameraUI>& type) {
  using Self = ScreenShotCameraUI;
  type.AddChildReferences<&Self::canvasHUD, &Self::holder, &Self::image, &Self::blinkImage,
                          &Self::checkMarkImage, &Self::saveText>();
}

void ScreenShotCameraUI::TakePicture() { Start(&ScreenShotCameraUI::ShowAnimation); }

Routine ScreenShotCameraUI::ShowAnimation() {
  constexpr double untilHeIsSeen = 0.5, readingTime = 2;
  constexpr int blinkFrames = 3;
  co_await Until(PopUp::IsNothingOpen);
  co_await Seconds(untilHeIsSeen);
  const PlayerDynamicHolder* postman = PlayerDynamicHolder::Instance();
  if (!postman || !ScreenShotCamera::Instance()) co_return;
  image->sprite = ScreenShotCamera::Instance()->GetTexture2D(postman->Object());
  SoundManager::PlayOnce("Camera_Shutter"_sound);

  holder->SetLocalScale({1, 1});
  holder->SetLocalAngle(0);
  checkMarkImage->SetActive(false);
  saveText->SetActive(false);
  canvasHUD->SetActive(true);
  blinkImage->SetActive(true);
  for (int i = 0; i < blinkFrames; ++i) co_await NextFrame();
  blinkImage->SetActive(false);

  const double tilt = Random::cosmetic.Range(0, 2) == 0 ? -10 : 10;
  Tween::Scale(*holder, {0.5, 0.5}, 0.45).With(Ease::InBack);
  co_await Tween::TurnLocal(*holder, tilt, 0.5).With(Ease::InSine);
  UIEffects::PanelOpenTransition(*checkMarkImage);
  UIEffects::PanelOpenTransition(*saveText);
  co_await Seconds(readingTime);
  co_await Tween::Scale(*holder, {0, 0}, 0.5).With(Ease::InBack);
  canvasHUD->SetActive(false);
}

}  // namespace quill
