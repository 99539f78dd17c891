#include "game/screens/rewards/ui_chest.h"

#include "engine/object/fields.h"
#include "engine/time/delays.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(UIChest);

namespace {

constexpr double lidTime = 0.1;
constexpr double rattleTime = 0.4;

// Prefixes of the chests' sprites, indexed by ChestType.
constexpr std::array art{"metal", "gold", "wooden", "level", "vip", "silver", "crystal-gold"};

}  // namespace

void UIChest::Describe(Type<UIChest>& type) {
  type.AddFields<&UIChest::closed, &UIChest::opened, &UIChest::lid, &UIChest::inside, &UIChest::glow,
                 &UIChest::front, &UIChest::vfx, &UIChest::rewardsCount, &UIChest::rewardsAmountInChest>();
}

const Sprite* UIChest::Art(const char* part) const {
  return Sprites::Find(fmt::format("ui/currency/{}-{}", art.at(static_cast<std::size_t>(type)), part));
}

void UIChest::Close(ChestType newType) {
  type = newType;
  CloseLid();
  closed->sprite = Art("closed");
  lid->sprite = Art("lid");
  inside->sprite = Art("inside");
  glow->sprite = Art("glow");
  front->sprite = Art("open");
  closed->SetAlpha(1);
  opened->SetAlpha(0);
  rewardsCount->SetActive(false);
}

void UIChest::Open() {
  CloseLid();
  // Fades the open chest in before the closed one fades out. If both were translucent, the background would
  // show through.
  Tween::Fade(*opened, 1, lidTime).InRealTime();
  Tween::Fade(*closed, 0, lidTime).After(lidTime).InRealTime();
  const auto burst = [this] {
    for (const Ref<ParticleSystem>& each : vfx) each->Play();
  };
  Delays::Invoke(*this, 2 * lidTime, burst, true);
}

void UIChest::Rattle() {
  closed->overrideSprite = Art("shake");
  Delays::Invoke(
      *this, rattleTime, [this] { CloseLid(); }, true);
}

void UIChest::CloseLid() { closed->overrideSprite = nullptr; }

void UIChest::ShowCount(int rewards) {
  rewardsAmountInChest->SetText(std::to_string(rewards));
  if (!rewardsCount->ActiveSelf()) UIEffects::PanelOpenTransition(*rewardsCount, {.independentUpdate = true});
}

void UIChest::HideCount() { UIEffects::PanelCloseTransition(*rewardsCount, {.independentUpdate = true}); }

}  // namespace quill
