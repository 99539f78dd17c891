// The bar that shows the player's gold and gems. It never changes them: `PlayerProgress::Give` does.
#pragma once

#include <array>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/time/frame_rate.h"
#include "engine/ui/frame.h"
#include "game/profile/save/storage.h"
#include "game/ui/panels/money_counter.h"

namespace quill {

class MoneyUIManager final : public Component, public Singleton<MoneyUIManager> {
 public:
  static void Describe(Type<MoneyUIManager>& type);

  Ref<MoneyCounter> gold, gems;

  // --- The static functions do nothing in a scene without the bar.
  // Coins fly into the counters, from `source` or else from the middle of the screen.
  static void AnimateCoins(bool isCoin, bool isGems, const SceneObject* source = nullptr);
  // Shows or hides the counters. Hidden counters keep the old amount until they are shown again.
  static void ShowButtons(bool doShow, bool isImmediate);
  static bool AreCountersHidden() { return Instance() && Instance()->hidden[0]; }
  static void ShowPlusButtons();  // buttons that lead to the shop; levels start without them

  void SetCanvasOrder(int order);  // draws the bar above a popup
  void SetCanvasOrderToOrigin() { SetCanvasOrder(originalOrderIndex); }

  static constexpr Storage::Flag showsFps{"FPSCounter"};  // set by the player in the settings
  void SetFps(bool value);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  std::vector<Ref<UiFrame>> goldCoins, gemCoins;  // fly into the counters; inactive until `AnimateCoins`
  Ref<Label> fpsCounter;
  int originalOrderIndex = 0;
  std::array<ScopedHold, 2> hidden;
  FrameRate rate;
};

}  // namespace quill
