// Small popups that several screens share.
#pragma once

#include "engine/object/one.h"
#include "engine/render/sprite.h"
#include "engine/ui/label.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class Image;
struct Sprite;

// With a button that says yes to what stands there.
class OkPopup : public PopUp {
 public:
  static void Describe(Type<OkPopup>& type);
  void OnStart() override;

  Ref<Button> okBtn;
};

// What an ad has added to a level's reward.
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

// Whoever asks for a video where none is ready gets this. The gem shop brings one into a level that has its
// own.
class PopupNoVideo final : public OkPopup, public One<PopupNoVideo> {
 public:
  void OnStart() override;
};

// Nothing can be saved any more. Told once, and again if it comes back.
class NotSavedPopup final : public OkPopup {
 public:
  void OnFrame() override;
};

// Whoever wants to buy something while the store can't be reached gets this. It comes back two seconds after
// every try, until the store has opened.
class PopupNoConnection final : public PopUp, public One<PopupNoConnection> {
 public:
  static void Describe(Type<PopupNoConnection>& type);
  void OnStart() override;

 private:
  void TryAgain();
  void RetryConnection();

  Ref<Button> tryAgainBtn;
};

// Offers the gem shop to a player who has too little.
class PopupNoMoney final : public PopUp {
 public:
  static void Describe(Type<PopupNoMoney>& type);

  bool isGold = false;  // what is missing, gold or gems; set it before opening

  // The shop shall open where gold, or else gems, are sold.
  static inline Event<bool> ShopWanted;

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
