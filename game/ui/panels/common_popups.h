// Small popups that several screens share.
#pragma once

#include "engine/object/singleton.h"
#include "engine/render/sprite.h"
#include "engine/ui/label.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class Image;
struct Sprite;

// A message with one button, which closes it.
class OkPopup : public PopUp {
 public:
  static void Describe(Type<OkPopup>& type);
  void OnStart() override;

  Ref<Button> okBtn;
};

// Shows how much extra gold or gems the player got for watching an ad after a level.
class RewardIncreasedPopup final : public OkPopup {
 public:
  static void Describe(Type<RewardIncreasedPopup>& type);
  using OkPopup::OpenPopup;
  void OpenPopup(bool isGold, int value, bool independentUpdate, std::function<void()> onComplete = {});

 private:
  Ref<Label> contentText;
  Ref<Image> itemImage;
  std::vector<const Sprite*> itemSprites;  // gold, gems
};

// Opens when the player asks for a video and none is ready. The gem shop brings a second instance into
// levels; only the one returned by `Instance()` reacts.
class PopupNoVideo final : public OkPopup, public Singleton<PopupNoVideo> {
 public:
  void OnStart() override;
};

// Warns that progress can't be saved. It opens once, and again only if saving has worked in between.
class NotSavedPopup final : public OkPopup {
 public:
  void OnFrame() override;
};

// Opens when the player tries to buy something while the store can't be reached. After a retry it opens again
// two seconds later if the store is still closed.
class PopupNoConnection final : public PopUp, public Singleton<PopupNoConnection> {
 public:
  static void Describe(Type<PopupNoConnection>& type);
  void OnStart() override;

 private:
  void TryAgain();
  void RetryConnection();

  Ref<Button> tryAgainBtn;
};

// Tells the player that their gold or gems don't suffice, and offers to open the shop.
class PopupNoMoney final : public PopUp {
 public:
  static void Describe(Type<PopupNoMoney>& type);

  bool isGold = false;  // true if gold is missing, false for gems; set it before opening

  static inline Event<bool> ShopRequested;  // opens the gem shop; true scrolls to the gold, false to the gems

  void OnStart() override;
  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;
  void ClosePopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;

 private:
  void OpenCrystalsShop();

  void ShowTexts();

  Ref<Button> yesBtn;
  Ref<Label> title, text;
  bool isInLevel = false;
};

}  // namespace quill
