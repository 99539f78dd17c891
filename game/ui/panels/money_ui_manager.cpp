#include "game/ui/panels/money_ui_manager.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "game/base/open_scene.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(MoneyUIManager);

namespace {

constexpr double flight = 0.8, latestStart = 0.5;
constexpr double coinSpread = 100;  // interface units

// Moves a coin from a random position near its parent to the counter's icon.
void Fly(const Ref<UiFrame>& coin, const MoneyCounter& counter) {
  SceneObject& object = coin->Object();
  coin->SetPosition(
      {Random::cosmetic.Range(-coinSpread, coinSpread), Random::cosmetic.Range(-coinSpread, coinSpread)});
  object.SetActive(true);
  Tween::Move(object, counter.Object().Find("Icon")->Position(), flight)
      .With(Ease::InBack)
      .After(Random::cosmetic.Range(0.0, latestStart))
      .InRealTime()
      .Then([&object] { object.SetActive(false); });
}

}  // namespace

void MoneyUIManager::Describe(Type<MoneyUIManager>& type) {
  using Bar = MoneyUIManager;
  type.AddChildReferences<&Bar::gold, &Bar::gems, &Bar::goldCoins, &Bar::gemCoins, &Bar::fpsCounter>();
}

void MoneyUIManager::OnCreate() {
  if (const Canvas* canvas = Get<Canvas>()) originalOrderIndex = canvas->order;
}

void MoneyUIManager::OnStart() {
  SetFps(showsFps);
  if (ScenesLoader::IsInLevel()) ShowButtons(false, true);
}

void MoneyUIManager::AnimateCoins(bool isCoin, bool isGems, const SceneObject* source) {
  const MoneyUIManager* bar = Instance();
  if (!bar) return;
  if (source)
    for (const auto* coins : {&bar->goldCoins, &bar->gemCoins})
      coins->front()->Object().Parent()->SetPosition(source->Position());
  if (isCoin)
    for (const Ref<UiFrame>& each : bar->goldCoins) Fly(each, *bar->gold);
  if (isGems)
    for (const Ref<UiFrame>& each : bar->gemCoins) Fly(each, *bar->gems);
}

void MoneyUIManager::ShowButtons(bool doShow, bool isImmediate) {
  MoneyUIManager* bar = Instance();
  if (!bar || AreCountersHidden() != doShow) return;
  for (const Ref<MoneyCounter>& counter : {bar->gold, bar->gems}) {
    if (isImmediate)
      counter->Object().SetActive(doShow);
    else if (doShow)
      UIEffects::PanelOpenTransition(counter->Object(), {.independentUpdate = true});
    else
      UIEffects::PanelCloseTransition(counter->Object(), {.independentUpdate = true});
  }
  if (doShow)
    bar->hidden = {};
  else
    bar->hidden = {bar->gold->isFrozen.Acquire(), bar->gems->isFrozen.Acquire()};
}

void MoneyUIManager::ShowPlusButtons() {
  if (const MoneyUIManager* bar = Instance())
    for (const Ref<MoneyCounter>& counter : {bar->gold, bar->gems})
      UIEffects::PanelOpenTransition(*counter->Object().Find("Plus"));
}

void MoneyUIManager::SetCanvasOrder(int order) {
  if (Canvas* canvas = Get<Canvas>()) canvas->order = order;
}

void MoneyUIManager::SetFps(bool value) { fpsCounter->Object().SetActive(value); }

void MoneyUIManager::OnFrame() {
  if (!fpsCounter->Object().ActiveSelf()) return;
  rate.Sample();
  fpsCounter->SetText(fmt::format("FPS: {}", Time::IsStopped() ? Screen::RefreshRate() : rate.PerSecond()));
}

}  // namespace quill
