// Amounts on the screen: how they are written, and how they count up and down.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/time/routine.h"
#include "engine/ui/label.h"

namespace quill::MoneyAnimations {

std::string ParseLongToMoney(std::int64_t money);  // 1234567: "1,234,567"
std::int64_t ParseMoneyToLong(std::string_view money);

// Start them on whatever shall host them: Start(MoneyAnimations::IncreaseMoney(…)).
Routine IncreaseMoney(Ref<Label> moneyText, std::int64_t increaseAmount, bool independentUpdate = false,
                      bool disableSound = false);
Routine ReduceMoney(Ref<Label> moneyText, std::int64_t reduceAmount, bool independentUpdate = false);

}  // namespace quill::MoneyAnimations
