#include "game/screens/shop/shop_category.h"

#include "engine/object/fields.h"
#include "engine/time/delays.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ShopCategory);

namespace {

constexpr double flight = 0.3;
constexpr double away = 533, awayScale = 0.5;
constexpr double tellingTime = 2;
constexpr int aboveHints = 453;

}  // namespace

void ShopCategory::Describe(Type<ShopCategory>& type) {
  type.AddChildReferences<&ShopCategory::exclamationMark>();
  type.AddOptionalChildReferences<&ShopCategory::lock, &ShopCategory::mark, &ShopCategory::unit>();
  type.AddFields<&ShopCategory::hint>();
}

void ShopCategory::OnCreate() {
  if (unit) usualOrder = unit->Get<Canvas>()->order;
  GetInChildren<Button>(true)->clicked.Add(this, [this] { isLocked ? ExplainLock() : chosen.Raise(); });
}

void ShopCategory::Lock() {
  isLocked = true;
  for (Image* each : GetInChildren<Button>(true)->Object().GetAllInChildren<Image>(true)) each->grey = true;
  lock->SetActive(true);
  lock->Get<Image>()->grey = false;
}

void ShopCategory::ShowNewMark(bool on) { exclamationMark->SetActive(on && !isLocked); }
void ShopCategory::ShowAsOpenTab(bool on) { mark->SetActive(on); }

void ShopCategory::SlideIn(double delay) const { Fly(0, 1, delay); }
void ShopCategory::SlideOut(double delay) const { Fly(away, awayScale, delay); }

void ShopCategory::DrawAboveHint(bool above) const {
  unit->Get<Canvas>()->order = above ? aboveHints : usualOrder;
}

void ShopCategory::Fly(double x, double scale, double delay) const {
  Tween::KillAll(*unit);
  Tween::Scale(*unit, {scale, scale}, flight).With(Ease::OutBack).After(delay);
  Tween::MoveLocalX(*unit, x, flight).After(delay);
}

void ShopCategory::ExplainLock() {
  if (std::exchange(isExplainingLock, true)) return;
  Delays::Invoke(
      *this, tellingTime, [this] { isExplainingLock = false; }, false);
  SoundManager::PlayOnce("Locked_Button"_sound);
  Tween::ShakePosition(*lock, 0.4, {.strength = {15, 15}});
  if (!hint) return;
  UiFrame& frame = *hint->Get<UiFrame>();
  const auto close = [&frame] {
    UIEffects::CanvasCloseTransition(frame, frame.Get<CanvasGroup>(), frame.Get<Canvas>(), {.delay = 1});
  };
  UIEffects::CanvasOpenTransition(frame, frame.Get<CanvasGroup>(), frame.Get<Canvas>(),
                                  {.onComplete = close});
}

}  // namespace quill
