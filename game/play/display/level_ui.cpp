#include "game/play/display/level_ui.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/play/course/level_course.h"
#include "game/play/display/pause_menu_controller.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/view/background_selector.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(LevelUI);

namespace {

// Seconds until a hand points at the button to continue.
constexpr double handDelay = 5, beginnersHandDelay = 1;

}  // namespace

void LevelUI::Describe(Type<LevelUI>& type) {
  type.InheritFrom<SceneMenu>();
  type.AddFields<&LevelUI::nextStageBtn, &LevelUI::endLevelBtn, &LevelUI::display, &LevelUI::levelText,
                 &LevelUI::collectibleCounter, &LevelUI::healthValue, &LevelUI::collectible, &LevelUI::mana,
                 &LevelUI::nextStageIcon, &LevelUI::endLevelIcon, &LevelUI::nextStageBtnHand,
                 &LevelUI::endLevelBtnHand>();
}

// --- Setup

void LevelUI::OnStart() {
  Start(RemoveLoadingScreen());
  LevelProgression::OnceInitialized(*this, &LevelUI::Init);
}

// Removes the loading screen once the level is ready. If the level doesn't exist, returns to the map.
Routine LevelUI::RemoveLoadingScreen() {
  if (!LevelProgression::Instance()) {
    FadeManager::FadeOutDelayed(*this, FadeManager::usualTime,
                                [] { ScenesLoader::LoadScene(Scene::LevelMap, true); });
    co_return;
  }
  co_await Until([] {
    const BackgroundSelector* background = BackgroundSelector::Instance();
    return LevelProgression::Instance()->IsInitialized && (!background || background->backgroundLoaded);
  });
  FadeManager::FadeOutDelayed(*this, FadeManager::usualTime);
}

void LevelUI::Init() {
  SetUpCounters();
  Listen();
  ShowHealth();
  if (LevelProgression::Instance()->stars > 0) UpdateCollectibleCounter();
}

void LevelUI::Listen() {
  nextStageBtn->clicked.Add(this, [] { LevelCourse::Instance()->ContinueToNextStage(); });
  endLevelBtn->clicked.Add(this, &LevelUI::FinishLevelUnlessPaused);
  LevelEvents::wayOpened.Add(this, &LevelUI::ShowNextButton);
  LevelEvents::stagePassed.Add(this, [this] {
    nextStageBtn->Object().SetActive(false);
    endLevelBtn->Object().SetActive(false);
  });
  LevelEvents::collected.Add(this, &LevelUI::FlyToCounter);
  LevelEvents::hpChanged.Add(this, &LevelUI::ShowHealth);
  LevelEvents::respawnPlayer.Add(this, &LevelUI::ShowHealth);
}

void LevelUI::SetUpCounters() {
  const PlayedLevel& played = PlayedLevel::Current();
  if (played.IsTrial())
    Localizations::GetTranslation("000TRYIN", "Try-out", levelText.Get());
  else
    Localizations::GetTranslation("00000057", "Lvl {0}", levelText.Get(), false, false,
                                  std::to_string(played.number));
  Localizations::SetSize(*levelText);
  collectible->sprite = Sprites::Find(LevelSeries::Of(played).star);
  collectible->Object().SetActive(!played.IsTrial());
  collectibleCounter->Object().SetActive(!played.IsTrial());
  if (played.IsTrial()) mana->SetPosition(collectible->Object().Position());
  if (!played.IsTower()) return;
  constexpr Vec2 besideThePlate{236, 96};  // in the tower, the ceiling covers the counters' usual position
  for (SceneObject* each :
       {healthValue->Object().Parent(), &collectible->Object(), &collectibleCounter->Object()})
    each->SetLocalPosition(each->LocalPosition() + besideThePlate);
}

void LevelUI::ShowHealth() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (!player) return;
  const int now = std::max(0, player->healthPoints);
  healthValue->SetText("x" + std::to_string(now));
  if (std::exchange(shownHealth, now) <= now) return;
  SceneObject& heart = *healthValue->Object().Parent();
  Tween::KillAll(heart);
  Tween::Punch(heart, {0.35, 0.35}, 0.4, 6);
}

void LevelUI::UpdateCollectibleCounter() {
  collectibleCounter->SetText("x" + std::to_string(LevelProgression::Instance()->stars));
  PulseCollectibleCounter(1.6);
}

void LevelUI::PulseCollectibleCounter(double scale) {
  SceneObject& counter = collectibleCounter->Object();
  Tween::KillAll(counter);
  counter.SetLocalScale({scale, scale});
  Tween::Scale(counter, {1, 1}, 0.4).With(Ease::OutBack);
}

void LevelUI::FlyToCounter(Vec2 position) {
  UpdateCollectibleCounter();
  constexpr int sparks = 6;
  // Times in seconds, distances in pixels.
  constexpr double firstStart = 0.25, pause = 0.05, flight = 0.5, strays = 70, swing = 260;
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const Vec2 from = camera->ToScreen(position);
  const Vec2 to = collectible->Object().Position();
  for (int i = 0; i < sparks; ++i) {
    const Vec2 start = from + Random::cosmetic.PointInUnitCircle() * strays;
    SceneObject* spark =
        Assets::Instantiate("CounterSpark"_template, {.position = start, .parent = &display->Object()});
    if (!spark) return;
    const Vec2 handle =
        start + Vec2{Random::cosmetic.Range(-swing, swing), Random::cosmetic.Range(-swing, 0.0)};
    Tween::Bezier(*spark, handle, Lerp(start, to, 0.7), to, flight)
        .With(Ease::InQuad)
        .After(firstStart + i * pause)
        .EachFrame([spark] { spark->SetActive(true); })
        .Then([this, spark] {
          spark->Destroy();
          PulseCollectibleCounter(1.25);
        });
  }
}

// --- The buttons to continue

void LevelUI::ShowNextButton(bool isEndLevel) {
  SceneObject& button = (isEndLevel ? endLevelBtn : nextStageBtn)->Object();
  const Ref<SceneObject> icon = isEndLevel ? endLevelIcon : nextStageIcon;
  if (button.ActiveSelf()) return;
  UIEffects::PanelOpenTransition(button, {.speed = 2});
  UIEffects::PanelOpenTransition(*icon, {.speed = 2});
}

void LevelUI::FinishLevelUnlessPaused() {
  const PauseMenuController* pause = PauseMenuController::Instance();
  if (!pause || (!pause->IsOverPauseBtn() && !pause->isPaused)) LevelCourse::Instance()->Finish();
}

void LevelUI::DeactivateButtons() { nextStageBtn->SetInteractable(false); }

// Points a hand at a button that hasn't been tapped for a while.
void LevelUI::RemindToTap(const Ref<Button>& button, const Ref<SceneObject>& hand) {
  if (!button->Object().ActiveSelf()) {
    hand->SetActive(false);
    return;
  }
  if (Input::PointerDown()) showNextBtnHandTimer = 0;
  if (hand->ActiveSelf()) return;
  showNextBtnHandTimer += Time::Delta();
  const bool isBeginner = LevelSeries::islands.HighestWon() <= 1;
  if (showNextBtnHandTimer <= (isBeginner ? beginnersHandDelay : handDelay)) return;
  showNextBtnHandTimer = 0;
  hand->SetActive(true);
}

void LevelUI::OnFrame() {
  RemindToTap(nextStageBtn, nextStageBtnHand);
  RemindToTap(endLevelBtn, endLevelBtnHand);
}

// --- Hiding the display

void LevelUI::SetLevelUIShown(bool on) {
  if (!Instance()) return;
  quill::CanvasGroup& display = *Instance()->display;
  display.SetAlpha(on);
  display.interactable = display.blocksTouches = on;
}

bool LevelUI::IsMenuShown() const { return SceneMenu::IsMenuShown() && display->interactable; }

void LevelUI::OnMenuSwitched(bool shown) {
  displayToggled.Raise(shown);
  PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance();
  if (holder && !shown) holder->HideSpeechInstantly();
}

}  // namespace quill
