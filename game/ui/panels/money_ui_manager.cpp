#include "game/ui/panels/money_ui_manager.h"

#include <cmath>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/coroutines_manager.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(MoneyUIManager);

namespace {

constexpr double flight = 0.8, latestStart = 0.5;
constexpr int strays = 100;  // units, from where a coin rests
constexpr int refreshRate = 60;
constexpr double standingStill = 0.1;  // below this time scale

}  // namespace

void MoneyUIManager::Purse::Describe(Type<Purse>& type) {
  type.Field("counter", &Purse::counter);
  type.Field("value", &Purse::value);
  type.Field("coins", &Purse::coins);
  type.Field("target", &Purse::target);
}

void MoneyUIManager::Describe(Type<MoneyUIManager>& type) {
  type.Field("gold", &MoneyUIManager::gold);
  type.Field("gems", &MoneyUIManager::gems);
  type.Field("fpsCounter", &MoneyUIManager::fpsCounter);
}

void MoneyUIManager::OnCreate() {
  Singleton::OnCreate();
  if (const Canvas* canvas = Get<Canvas>()) originalOrderIndex = canvas->order;
  for (Purse* purse : {&gold, &gems})
    for (const Ref<UiFrame>& each : purse->coins) purse->places.push_back(each->Position());
}

void MoneyUIManager::OnStart() {
  if (const PlayerProgress* progress = PlayerProgress::Instance()) {
    gold.value->SetText(MoneyAnimations::ParseLongToMoney(progress->Gold()));
    gems.value->SetText(MoneyAnimations::ParseLongToMoney(progress->Gems()));
  }
  SetFps(Storage::GetBool("FPSCounter"));
  if (ScenesLoader::CurrentScene == ScenesLoader::Level_Scene_Index) ShowButtons(false, true);
}

// --- Amounts

// A routine on the lasting host goes on while the bar is switched off.
void MoneyUIManager::Purse::Count(MoneyUIManager& bar, std::int64_t from, std::int64_t to, bool inRealTime,
                                  bool silent) {
  count.Stop();
  value->SetText(MoneyAnimations::ParseLongToMoney(from));
  Component* lasting = CoroutinesManager::Instance();
  Component& host = inRealTime && lasting ? *lasting : bar;
  count = host.Start(to >= from ? MoneyAnimations::IncreaseMoney(value, to - from, inRealTime, silent)
                                : MoneyAnimations::ReduceMoney(value, from - to, inRealTime));
}

void MoneyUIManager::IncreaseGold(std::int64_t amount, bool independentUpdate, bool disableSound) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  const std::int64_t before = progress.Gold();
  progress.SetGold(before + amount);
  gold.Count(*this, before, progress.Gold(), independentUpdate, disableSound);
}

void MoneyUIManager::IncreaseGems(std::int64_t amount, bool independentUpdate, bool disableSound) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  const std::int64_t before = progress.Gems();
  progress.SetGems(before + amount);
  gems.Count(*this, before, progress.Gems(), independentUpdate, disableSound);
}

void MoneyUIManager::ReduceGold(std::int64_t amount, bool independentUpdate) {
  IncreaseGold(-amount, independentUpdate);
}
void MoneyUIManager::ReduceGems(std::int64_t amount, bool independentUpdate) {
  IncreaseGems(-amount, independentUpdate);
}

void MoneyUIManager::ShowGold(bool independentUpdate) {
  gold.Count(*this, MoneyAnimations::ParseMoneyToLong(gold.value->Text()), PlayerProgress::Instance()->Gold(),
             independentUpdate);
}

void MoneyUIManager::ShowGems(bool independentUpdate) {
  gems.Count(*this, MoneyAnimations::ParseMoneyToLong(gems.value->Text()), PlayerProgress::Instance()->Gems(),
             independentUpdate);
}

// --- Flying coins

void MoneyUIManager::AnimateCoins(bool isCoin, bool isGems) {
  if (isCoin) gold.Fly(*this);
  if (isGems) gems.Fly(*this);
}

void MoneyUIManager::Purse::Fly(Component& bar) const {
  for (std::size_t i = 0; i < coins.size(); ++i) {
    SceneObject& coin = coins[i]->Object();
    const Vec2 astray(Random::looks.Range(-strays, strays), Random::looks.Range(-strays, strays));
    coins[i]->SetPosition(places[i] + astray);
    coin.SetActive(true);
    Tween::Move(coin, target->Object().Position(), flight)
        .With(Ease::InBack)
        .After(Random::looks.Range(0.0, latestStart))
        .InRealTime()
        .TiedTo(bar.Object())
        .Then([&coin] { coin.SetActive(false); });
  }
}

// --- Coming and going

void MoneyUIManager::ShowButtons(bool doShow, bool isImmediate) {
  if (areHidden != doShow) return;
  areHidden = !doShow;
  for (const Purse* purse : {&gold, &gems}) {
    if (isImmediate)
      purse->counter->SetActive(doShow);
    else if (doShow)
      UIEffects::PanelOpenTransition(*purse->counter, {.independentUpdate = true});
    else
      UIEffects::PanelCloseTransition(*purse->counter, {.independentUpdate = true});
  }
}

void MoneyUIManager::SetCanvasOrder(int order) {
  if (Canvas* canvas = Get<Canvas>()) canvas->order = order;
}

// --- Frame rate

void MoneyUIManager::SetFps(bool value) { fpsCounter->Object().SetActive(value); }

void MoneyUIManager::OnFrame() {
  if (!fpsCounter->Object().ActiveSelf()) return;
  deltaTime += (Time::RealDelta() - deltaTime) * 0.1;
  const bool runs = Time::Scale() > standingStill && deltaTime > 0;
  fpsCounter->SetText(fmt::format("FPS: {}", runs ? std::ceil(1 / deltaTime) : refreshRate));
}

}  // namespace quill
