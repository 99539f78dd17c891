#include "game/play/player/skills/choose_location.h"

#include <fmt/format.h>

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/play/view/camera_controller.h"

namespace quill {

COMPONENT(ChooseLocation);

void ChooseLocation::Describe(Type<ChooseLocation>& type) {
  type.InheritFrom<ChooseNukeLocation>();
  type.AddFields<&ChooseLocation::title, &ChooseLocation::sight, &ChooseLocation::target, &ChooseLocation::x,
                 &ChooseLocation::y, &ChooseLocation::northText, &ChooseLocation::eastText,
                 &ChooseLocation::randomValues, &ChooseLocation::N_TEXT, &ChooseLocation::E_TEXT,
                 &ChooseLocation::N_Seconds, &ChooseLocation::E_Seconds>();
}

void ChooseLocation::OnStart() {
  constexpr double seconds = 1, least = 0.1, most = 0.85;
  const auto swing = [](Image& gauge, double time, Ease ease) {
    Tween::Value(&gauge, most, least, time, [&gauge](double value) { gauge.fill = value; })
        .With(ease)
        .BackAndForth();
  };
  swing(*randomValues.at(0), seconds, Ease::OutQuad);
  swing(*randomValues.at(1), 2 * seconds, Ease::InOutBounce);
}

void ChooseLocation::OnFrame() {
  if (Input::PointerDownInScene()) isAiming = true;
  if (!isAiming) return;
  const Vec2 finger = Input::PointerPosition();
  Follow(finger);
  AimAt(finger);
  if (Input::PointerUp()) LaunchShots();
}

void ChooseLocation::Follow(Vec2 finger) const {
  constexpr double secondsPerUnit = 0.3;
  title->SetActive(false);
  sight->SetActive(true);
  const Vec2 at = sight->GetInParents<Canvas>()->ToWorld(finger);
  target->SetPosition(at);
  x->SetPosition({x->Position().x, at.y});
  y->SetPosition({at.x, y->Position().y});
  const Camera& camera = *Camera::Main();
  const Vec2 seconds = (camera.ToWorld(finger) - camera.Object().Position()) * secondsPerUnit;
  northText->SetText(fmt::format("{}{:.2f}″", N_TEXT, seconds.y + N_Seconds));
  eastText->SetText(fmt::format("{}{:.2f}″", E_TEXT, seconds.x + E_Seconds));
}

void ChooseLocation::Launch() {
  constexpr double wideView = 2;  // seconds
  isAiming = false;
  sight->SetActive(false);
  CameraController::ZoomOutForSkill(wideView, [self = Ref(this)] {
    if (self) self->ChooseNukeLocation::Launch();
  });
}

}  // namespace quill
