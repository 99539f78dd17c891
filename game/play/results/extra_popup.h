// Offers more of something that has run out: two amounts to buy, and a third for watching a video. Game time
// is stopped meanwhile.
#pragma once

#include <array>

#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

struct Weapon;

// One offer: an amount and its price.
class ExtraTile final : public Component {
 public:
  static void Describe(Type<ExtraTile>& type);

  Ref<Label> quantityText;
  Ref<Button> buyBtn;
  Ref<Image> icon;  // currency of the price
  Ref<SceneObject> vipPriceTag, projectileImage;
};

class ExtraPopup : public PopUp {
 public:
  static void Describe(Type<ExtraPopup>& type);

  void OnStart() override;
  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;
  void ClosePopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;

 protected:
  struct Offer {
    int amount = 0;
    int price = 0;  // halved for VIP members; unused for the video
  };
  void Show(const std::array<Offer, 3>& offers, bool areForGold);
  // What the player keeps after this level. It is saved in the same step as the payment. Empty for things
  // that only last for this level.
  virtual Grant GrantKeptAfterLevel(int /*amount*/) const { return {}; }
  virtual void Deliver(int /*amount*/) {}               // hands over things that only last for this level
  virtual void ReportChosenOffer(int offer) const = 0;  // to the analytics
  virtual void OnVideoWatched() {}
  virtual bool IsFull() const { return false; }  // true: buying more would be a waste

  std::vector<Ref<ExtraTile>> tiles;
  Ref<OkPopup> received;  // shown after a video

 private:
  int PriceOf(int offer) const;
  void ShowPrices();
  void Buy(int offer);
  void Receive();

  Ref<PopupNoMoney> noMoney;
  std::array<Offer, 3> offers;
  bool isPriceInGold = false;
  ScopedHold timeStop;
};

// Offers extra ammunition for money or a video. Each weapon can be refilled by one video per level.
class PopupExtraAmmo final : public ExtraPopup {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void Setup(Weapon* weapon);
  void Deliver(int amount) override;
  void ReportChosenOffer(int offer) const override;
  void OnVideoWatched() override { weaponsRefilledByVideo.push_back(weapon); }

  Weapon* weapon = nullptr;
  std::vector<const Weapon*> weaponsRefilledByVideo;
};

class PopupExtraMana final : public ExtraPopup {
 public:
  static void Describe(Type<PopupExtraMana>& type);
  void OnStart() override;

 private:
  void Setup();
  bool IsFull() const override;
  Grant GrantKeptAfterLevel(int amount) const override { return {.mana = amount}; }
  void ReportChosenOffer(int offer) const override;

  int manaPrice = 6;                  // in gems
  std::vector<int> amounts{1, 5, 5};  // for the two purchases and for the video
};

}  // namespace quill
