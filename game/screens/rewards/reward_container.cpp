#include "game/screens/rewards/reward_container.h"

#include <algorithm>
#include <array>

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "game/screens/rewards/chest_menu_controller.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(RewardContainer);

namespace {

constexpr Vec2 swollen{1.2, 1.2};
constexpr double launchHeight = 100;
constexpr double moveTime = 0.1;

// The largest amount that each picture stands for. For even more, the last picture is used.
constexpr std::array goldTiers{200, 500, 1000, 2000, 5000};
constexpr std::array gemsTiers{20, 50, 100, 200, 500};

const Sprite* PictureFor(const std::vector<const Sprite*>& pictures, const std::array<int, 5>& tiers,
                         int amount) {
  return pictures.at(std::lower_bound(tiers.begin(), tiers.end(), amount) - tiers.begin());
}

}  // namespace

void RewardContainer::Describe(Type<RewardContainer>& type) {
  type.AddFields<&RewardContainer::background, &RewardContainer::itemImage, &RewardContainer::quantity,
                 &RewardContainer::backgrounds, &RewardContainer::gold, &RewardContainer::gems,
                 &RewardContainer::particle>();
}

void RewardContainer::Setup(RewardType kind, int newAmount, const Sprite* picture, std::string text) {
  hasReward = true;
  amount = newAmount;
  background->sprite = backgrounds.at(static_cast<std::size_t>(kind));
  itemImage->sprite = picture;
  quantity->SetAutoSize(true);
  quantity->SetText(std::move(text));
}

void RewardContainer::SetupMoney(RewardType kind, int newAmount) {
  const Sprite* picture = kind == RewardType::Gold ? PictureFor(gold, goldTiers, newAmount)
                                                   : PictureFor(gems, gemsTiers, newAmount);
  Setup(kind, newAmount, picture, MoneyAnimations::ParseLongToMoney(newAmount));
}

void RewardContainer::SetupAmmo(const SpareShots& shots) {
  Setup(RewardType::Ammo, shots.amount, Sprites::Find(shots.weapon->projectileImageRef),
        std::to_string(shots.amount));
}

void RewardContainer::SetupItem(const GameItem& item) {
  const auto* texts = Localizations::GetOutfitTranslation(item.name);
  Setup(RewardType::Armor, 0, Sprites::Find(item.imageRef), texts ? texts->Name : "");
}

void RewardContainer::ResetContainer() {
  hasReward = false;
  Tween::KillAll(Object());
  Get<UiFrame>()->SetPosition({});
  Object().SetActive(false);
}

void RewardContainer::Launch(double delta) {
  if (!hasReward) return;
  SoundManager::PlayOnce("Drop_Chest_Item"_sound);
  const auto settle = [this, delta] {
    Tween::MoveLocal(Object(), Object().LocalPosition() + Vec2{delta, launchHeight}, moveTime)
        .With(Ease::OutBack)
        .After(0.2)
        .InRealTime();
    Tween::Scale(Object(), {1, 1}, moveTime).With(Ease::OutBack).After(0.3).InRealTime().Then([this] {
      particle->Play();
      if (ChestMenuController* screen = ChestMenuController::Instance()) screen->Shake();
    });
  };
  UIEffects::PanelOpenTransition(
      Object(),
      {.speed = 3, .delay = 0.1, .onComplete = settle, .oldScale = swollen, .independentUpdate = true});
}

void RewardContainer::Move(double delta) {
  const double x = Object().LocalPosition().x;
  Tween::MoveLocalX(Object(), x - delta, moveTime).With(Ease::OutBack).After(0.5).InRealTime();
}

void RewardContainer::DoubleReward() {
  if (hasReward && amount > 0) Start(MoneyAnimations::CountTo(quantity, 2 * amount));
}

}  // namespace quill
