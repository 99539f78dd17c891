// The bar with the player's gold and gems. Whatever a screen pays or takes before the player's eyes goes
// through it, so that the counters follow.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"

namespace quill {

class MoneyUIManager final : public Singleton<MoneyUIManager> {
 public:
  static void Describe(Type<MoneyUIManager>& type);

  // The player has the new amount at once, the counter follows; in real time with independentUpdate.
  void IncreaseGold(std::int64_t amount, bool independentUpdate = false, bool disableSound = false);
  void ReduceGold(std::int64_t amount, bool independentUpdate = false);
  void IncreaseGems(std::int64_t amount, bool independentUpdate = false, bool disableSound = false);
  void ReduceGems(std::int64_t amount, bool independentUpdate = false);
  // For what was paid before it is shown: the counter catches up with what the player has.
  void ShowGold(bool independentUpdate = false);
  void ShowGems(bool independentUpdate = false);

  void AnimateCoins(bool isCoin, bool isGems);  // they fly into the counters; changes no amount

  void ShowButtons(bool doShow, bool isImmediate);  // the counters
  bool AreHidden() const { return areHidden; }

  void SetCanvasOrder(int order);  // above a popup
  void SetCanvasOrderToOrigin() { SetCanvasOrder(originalOrderIndex); }

  void SetFps(bool value);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  struct Purse {
    static void Describe(Type<Purse>& type);
    void Count(MoneyUIManager& bar, std::int64_t from, std::int64_t to, bool inRealTime, bool silent = false);
    void Fly(Component& bar) const;

    Ref<SceneObject> counter;
    Ref<Label> value;
    std::vector<Ref<UiFrame>> coins;  // rest hidden where they set out from
    Ref<UiFrame> target;
    std::vector<Vec2> places;
    RoutineHandle count;
  };

  Purse gold, gems;
  Ref<Label> fpsCounter;
  int originalOrderIndex = 0;
  bool areHidden = false;
  double deltaTime = 0;  // smoothed
};

}  // namespace quill
