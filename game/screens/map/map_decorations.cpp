#include "game/screens/map/map_decorations.h"

#include "engine/data/random.h"
#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/start/strings.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(IslandFloater);
COMPONENT(FollowRoute);
COMPONENT(TotemController);
COMPONENT(QyxGameAd);
COMPONENT(ChangeWorldTutorialHand);

namespace {

constexpr int handNeededFrom = 200;  // completed levels
constexpr Storage::Number shownGame{"QyxGamesAds"};
constexpr Storage::Flag isHandUsed{"ChangeWorldTutorialHand+"};

}  // namespace

void IslandFloater::Describe(Type<IslandFloater>& type) { type.AddFields<&IslandFloater::floatUp>(); }

void IslandFloater::OnStart() {
  const double distance = Random::cosmetic.Range(10.0, 25.0);
  Tween::MoveLocalY(Object(), Object().LocalPosition().y + (floatUp ? distance : -distance),
                    Random::cosmetic.Range(2.0, 4.0))
      .With(Ease::Linear)
      .After(Random::cosmetic.Range(0.0, 0.5))
      .BackAndForth();
}

void FollowRoute::Describe(Type<FollowRoute>& type) {
  type.AddFields<&FollowRoute::routes, &FollowRoute::speedModifier>();
}

void FollowRoute::OnStart() {
  if (!routes.empty()) Start(&FollowRoute::Fly);
}

Routine FollowRoute::Fly() {
  for (std::size_t route = 0;; route = (route + 1) % routes.size()) {
    const auto point = [curve = routes[route]](int i) { return curve->Child(i)->Position(); };
    for (double t = 0; t < 1;) {
      t = std::min(1.0, t + Time::Delta() * speedModifier);
      Object().SetPosition(Bezier(point(0), point(1), point(2), point(3), t));
      co_await NextFrame();
    }
  }
}

void FollowRoute::DrawDebug(Pencil& pencil) const {
  constexpr int dots = 20;
  for (const Ref<SceneObject>& route : routes) {
    const auto point = [&](int i) { return route->Child(i)->Position(); };
    for (int i = 0; i <= dots; ++i)
      pencil.DrawDot(Bezier(point(0), point(1), point(2), point(3), static_cast<double>(i) / dots), {});
    pencil.DrawLine(point(0), point(1), {});
    pencil.DrawLine(point(2), point(3), {});
  }
}

void TotemController::Describe(Type<TotemController>& type) {
  type.AddFields<&TotemController::manaQuantity, &TotemController::timerText>();
}

void TotemController::OnStart() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress || !progress->IsMageRescued()) Object().SetActive(false);
}

void TotemController::OnFrame() {
  const PlayerProgress& progress = *PlayerProgress::Instance();
  const int mana = progress.CurrentMana(), most = progress.MaxMana();
  const int waited = static_cast<int>(progress.ManaRechargeElapsed());
  const int seconds = mana < most ? std::max(0, progress.Time_To_Gain_Mana_In_Seconds() - waited) : 0;
  if (mana == shownMana && seconds == shownSeconds) return;
  shownMana = mana;
  shownSeconds = seconds;
  manaQuantity->SetText(fmt::format("{}/{}", mana, most));
  timerText->SetText(mana < most ? fmt::format("{:02}:{:02}", seconds / 60, seconds % 60)
                                 : Localizations::GetTranslation("00000047", "Max"));
}

void QyxGameAd::Describe(Type<QyxGameAd>& type) {
  type.AddFields<&QyxGameAd::qyxGameImage, &QyxGameAd::qyxGameTitle>();
}

int QyxGameAd::Shown() {
  return std::clamp<int>(shownGame, 0, static_cast<int>(Strings::QyxGames.size()) - 1);
}

void QyxGameAd::OnStart() {
  Show();
  Get<Button>()->clicked.Add(this, &QyxGameAd::OpenQYXGameAd);
}

void QyxGameAd::Show() {
  qyxGameImage->sprite = Sprites::Find("map/markers/game-" + std::to_string(Shown()));
  qyxGameTitle->SetText(Strings::QyxGameAdTexts[Shown()]);
}

void QyxGameAd::OpenQYXGameAd() {
  UIManager::DisableUI();
  Device::OpenLink(Strings::QyxGames[Shown()]);
  shownGame = (Shown() + 1) % static_cast<int>(Strings::QyxGames.size());
  Show();
}

void ChangeWorldTutorialHand::Describe(Type<ChangeWorldTutorialHand>& type) {
  type.AddFields<&ChangeWorldTutorialHand::_button>();
}

void ChangeWorldTutorialHand::OnStart() {
  if (LevelSeries::islands.HighestWon() < handNeededFrom || isHandUsed) return Object().SetActive(false);
  _button->clicked.Add(this, [this] {
    isHandUsed = true;
    Object().SetActive(false);
  });
}

}  // namespace quill
