#include "game/ui/panels/money_animations.h"

#include <charconv>

#include "game/ui/sound/sound_manager.h"

namespace quill::MoneyAnimations {

namespace {

constexpr int steps = 40;  // for large amounts; small ones count by one
constexpr double secondsAStep = 0.02;
constexpr int stepsACoin = 4;

Routine Count(Ref<Label> text, std::int64_t to, std::int64_t step, bool inRealTime, bool silent) {
  std::int64_t shown = ParseMoneyToLong(text->Text());
  for (int i = 0; step != 0 && (to - shown) * step > 0; ++i) {
    co_await (inRealTime ? RealSeconds(secondsAStep) : Seconds(secondsAStep));
    if (!text) co_return;
    if (!silent && i % stepsACoin == 0) SoundManager::PlayOnce(AudioType::Coins);
    shown = std::abs(to - shown) <= std::abs(step) ? to : shown + step;
    text->SetText(ParseLongToMoney(shown));
  }
}

std::int64_t StepOf(std::int64_t amount) { return std::abs(amount) >= steps ? amount / steps : 1; }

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
  std::copy_if(money.begin(), money.end(), std::back_inserter(digits), [](char c) { return c != ','; });
  std::int64_t value = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), value);
  return value;
}

Routine IncreaseMoney(Ref<Label> moneyText, std::int64_t increaseAmount, bool independentUpdate,
                      bool disableSound) {
  const std::int64_t shown = ParseMoneyToLong(moneyText->Text());
  return Count(moneyText, shown + std::max<std::int64_t>(0, increaseAmount), StepOf(increaseAmount),
               independentUpdate, disableSound);
}

Routine ReduceMoney(Ref<Label> moneyText, std::int64_t reduceAmount, bool independentUpdate) {
  const std::int64_t shown = ParseMoneyToLong(moneyText->Text());
  return Count(moneyText, std::max<std::int64_t>(0, shown - std::max<std::int64_t>(0, reduceAmount)),
               -StepOf(reduceAmount), independentUpdate, false);
}

}  // namespace quill::MoneyAnimations
