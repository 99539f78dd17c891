// Sells the removal of ads.
#pragma once

#include "engine/object/singleton.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class NoAdsPopup final : public PopUp, public Singleton<NoAdsPopup> {
 public:
  static void Describe(Type<NoAdsPopup>& type);
  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void ShowPrice();

  Ref<Button> buyBtn;
  Ref<SceneObject> gold;  // the gold that comes with the purchase
};

}  // namespace quill
