#include "game/ui/panels/money_animations.h"

#include <charconv>

#include "game/ui/sound/sound_manager.h"

namespace quill::MoneyAnimations {

namespace {

constexpr int steps = 40;  // for large changes; small ones count by one
constexpr double secondsPerStep = 0.02;
constexpr int stepsPerCoinSound = 4;

}  // namespace

std::string ParseLongToMoney(std::int64_t money) {
  constexpr std::size_t longestWithCommas = 10;
  std::string text = std::to_string(money);
  if (text.size() <= longestWithCommas)
    for (auto at = static_cast<int>(text.size()) - 3; at > 0; at -= 3) text.insert(at, 1, ',');
  return text;
}

std::int64_t ParseMoneyToLong(std::string_view money) {
  std::string digits;
  std::ranges::copy_if(money, std::back_inserter(digits), [](char c) { return c != ','; });
  std::int64_t value = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), value);
  return value;
}

Routine CountTo(Ref<Label> moneyText, std::int64_t amount) {
  std::int64_t shown = ParseMoneyToLong(moneyText->Text());
  const std::int64_t change = amount - shown;
  const std::int64_t step = std::abs(change) >= steps ? change / steps : (change > 0) - (change < 0);
  for (int i = 0; shown != amount; ++i) {
    co_await RealSeconds(secondsPerStep);
    if (!moneyText) co_return;
    if (i % stepsPerCoinSound == 0) SoundManager::PlayOnce("Coins"_sound);
    shown = std::abs(amount - shown) <= std::abs(step) ? amount : shown + step;
    moneyText->SetText(ParseLongToMoney(shown));
  }
}

}  // namespace quill::MoneyAnimations
