// The bar with the player's gold and gems. It only shows: PlayerProgress::Give changes them.
#pragma once

#include <array>
#include <vector>

#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/time/frame_rate.h"
#include "engine/ui/frame.h"
#include "game/profile/save/storage.h"
#include "game/ui/panels/money_counter.h"

namespace quill {

class MoneyUIManager final : public Component, public One<MoneyUIManager> {
 public:
  static void Describe(Type<MoneyUIManager>& type);

  Ref<MoneyCounter> gold, gems;

  // --- Nothing happens where there is no bar.
  static void AnimateCoins(bool isCoin, bool isGems);  // they fly into the counters
  // The counters, which wait as long as they are hidden.
  static void ShowButtons(bool doShow, bool isImmediate);
  static bool AreButtonsShown() { return Instance() && !Instance()->hidden[0]; }
  static void ShowPluses();  // where it started without them

  void SetCanvasOrder(int order);  // above a popup
  void SetCanvasOrderToOrigin() { SetCanvasOrder(originalOrderIndex); }

  static constexpr Storage::Flag showsFps{"FPSCounter"};  // by the player's choice
  void SetFps(bool value);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  std::vector<Ref<UiFrame>> goldCoins, gemCoins;  // rest hidden in the middle of the screen
  Ref<Label> fpsCounter;
  int originalOrderIndex = 0;
  std::array<Hold, 2> hidden;
  FrameRate rate;
};

}  // namespace quill
