#include "game/ui/panels/money_counter.h"

#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/money_animations.h"

namespace quill {

COMPONENT(MoneyCounter);

void MoneyCounter::Describe(Type<MoneyCounter>& type) {
  type.AddFields<&MoneyCounter::isGems>();
  type.AddChildReferences<&MoneyCounter::label>();
}

void MoneyCounter::OnCreate() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;
  label->SetText(MoneyAnimations::ParseLongToMoney(Amount()));
  progress->moneyChanged.Add(this, &MoneyCounter::CountToAmount);
  isFrozen.Changed().Add(this, &MoneyCounter::CountToAmount);
}

// The amount may have changed while the counter was inactive.
void MoneyCounter::OnEnable() {
  if (PlayerProgress::Instance()) CountToAmount();
}

std::int64_t MoneyCounter::Amount() const {
  const PlayerProgress& progress = *PlayerProgress::Instance();
  return isGems ? progress.Gems() : progress.Gold();
}

void MoneyCounter::CountToAmount() {
  if (isFrozen) return;
  count.Stop();
  count = Start(MoneyAnimations::CountTo(label, Amount()));
}

}  // namespace quill
