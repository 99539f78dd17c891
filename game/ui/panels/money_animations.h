// Formats amounts of money, and counts a label up or down to a new amount.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/time/routine.h"
#include "engine/ui/label.h"

namespace quill::MoneyAnimations {

std::string ParseLongToMoney(std::int64_t money);  // 1234567 becomes "1,234,567"
std::int64_t ParseMoneyToLong(std::string_view money);

// Counts from the amount the label shows, in real time: Start(MoneyAnimations::CountTo(text, 1000)).
Routine CountTo(Ref<Label> moneyText, std::int64_t amount);

}  // namespace quill::MoneyAnimations
