#include "game/play/display/boss_health_ui.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "game/play/level/level_events.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(BossHeart);
COMPONENT(BossHealthUI);

namespace {

constexpr int maxWholeHearts = 5;
constexpr double heartWidth = 124, plateMargin = 32;
constexpr double heartDelay = 0.1, refillDelay = 0.5;
constexpr double fallTime = 0.5;
constexpr double burstPause = 0.15;  // seconds between two hearts
constexpr Vec2 fall{46, -120};

}  // namespace

// --- A heart

void BossHeart::Half::Describe(Type<Half>& type) { type.AddFields<&Half::picture>(); }

void BossHeart::Describe(Type<BossHeart>& type) {
  type.AddFields<&BossHeart::leftHalf, &BossHeart::rightHalf>();
}

void BossHeart::OnCreate() {
  for (Half* half : {&leftHalf, &rightHalf}) half->rest = half->picture->LocalPosition();
}

void BossHeart::Restore() {
  for (Half* half : {&leftHalf, &rightHalf}) {
    Tween::KillAll(*half->picture);
    half->picture->SetLocalPosition(half->rest);
    half->picture->SetLocalAngle(0);
    half->picture->Get<Image>()->SetAlpha(1);
    half->isIntact = true;
  }
}

void BossHeart::Break(Half& half, int side) {
  if (!std::exchange(half.isIntact, false)) return;
  SceneObject& picture = *half.picture;
  Tween::MoveLocal(picture, half.rest + Vec2{side * fall.x, fall.y}, fallTime).With(Ease::InBack);
  Tween::TurnLocal(picture, -50 * side, fallTime);
  Tween::Fade(*picture.Get<Image>(), 0, fallTime).With(Ease::InQuad);
}

// --- The row of hearts

void BossHealthUI::Describe(Type<BossHealthUI>& type) {
  type.AddFields<&BossHealthUI::background, &BossHealthUI::heartAnims>();
}

void BossHealthUI::OnCreate() {
  LevelEvents::bossWoke.Add(this, &BossHealthUI::Setup);
  LevelEvents::bossHurt.Add(this, &BossHealthUI::ReduceHp);
  LevelEvents::bossDied.Add(this, &BossHealthUI::Close);
}

void BossHealthUI::SetHealth(int health) {
  bossHp = health;
  destroyHalfHeart = health > maxWholeHearts;
  hearts = std::min<int>(destroyHalfHeart ? health / 2 : health, static_cast<int>(heartAnims.size()));
  isSetup = areHeartsAppearing = true;
  UiFrame& plate = *background->Get<UiFrame>();
  plate.SetSize({hearts * heartWidth + plateMargin, plate.Size().y});
}

void BossHealthUI::Setup(int health) {
  if (isSetup) return ResetHealth(health);
  isDead = false;
  SetHealth(health);
  const auto showHearts = [this] {
    for (int i = 0; i < hearts; ++i)
      UIEffects::PanelOpenTransition(heartAnims[i]->Object(), {.delay = heartDelay * i});
    // Hearts can only break once all of them have appeared.
    Invoke(&BossHealthUI::FinishAppearing, heartDelay * hearts);
  };
  UIEffects::PanelOpenTransition(*background, {.onComplete = showHearts});
}

void BossHealthUI::ResetHealth(int health) {
  bursting.Stop();
  // The boss's death has closed the panel.
  if (std::exchange(isDead, false)) UIEffects::PanelOpenTransition(*background);
  SetHealth(health);
  Start(Refill());
}

Routine BossHealthUI::Refill() {
  for (int i = 0; i < hearts; ++i) {
    co_await Seconds(refillDelay);
    UIEffects::PanelOpenTransition(heartAnims[i]->Object(), {.delay = heartDelay * i});
    heartAnims[i]->Restore();
  }
  areHeartsAppearing = false;
}

void BossHealthUI::ReduceHp(int damage) { Start(RemoveHealthPoints(damage)); }

Routine BossHealthUI::RemoveHealthPoints(int damage) {
  if (!isSetup || areHeartsAppearing) co_await Until([this] { return isSetup && !areHeartsAppearing; });
  for (; damage > 0 && !isDead; --damage) {
    RemoveHealthPoint();
    co_await Seconds(burstPause);
  }
}

void BossHealthUI::RemoveHealthPoint() {
  --bossHp;
  if (!destroyHalfHeart) {
    if (bossHp < 0 || bossHp >= hearts) return;
    heartAnims[bossHp]->BreakRightHalf();
    heartAnims[bossHp]->BreakLeftHalf();
    return;
  }
  for (int i = hearts - 1; i >= 0; --i) {
    BossHeart& heart = *heartAnims[i];
    if (heart.HasRightHalf()) return heart.BreakRightHalf();
    if (heart.HasLeftHalf()) return heart.BreakLeftHalf();
  }
}

void BossHealthUI::KillBoss(std::function<void()> onComplete) {
  if (std::exchange(isDead, true)) return;
  bursting = Start(&BossHealthUI::Burst, std::move(onComplete));
}

// Breaks the remaining hearts one by one. A single shot may wake and kill a boss, so this first waits until
// all hearts have appeared.
Routine BossHealthUI::Burst(std::function<void()> onComplete) {
  if (areHeartsAppearing) {
    co_await Until([this] { return !areHeartsAppearing; });
    co_await Seconds(burstPause);
  }
  for (int i = hearts - 1; i >= 0; --i) {
    BossHeart& heart = *heartAnims[i];
    if (!heart.HasLeftHalf()) continue;
    heart.BreakRightHalf();
    heart.BreakLeftHalf();
    co_await Seconds(burstPause);
  }
  co_await Seconds(fallTime);
  UIEffects::PanelCloseTransition(*background, {.onComplete = std::move(onComplete)});
}

void BossHealthUI::Reset() {
  if (!isSetup) return;
  bursting.Stop();
  if (background->ActiveSelf()) UIEffects::PanelCloseTransition(*background);
  for (const Ref<BossHeart>& heart : heartAnims) {
    heart->Restore();
    heart->Object().SetActive(false);
  }
  isSetup = isDead = false;
}

}  // namespace quill
