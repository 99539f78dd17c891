// Shows how much gold or gems the player has. After a change it counts up or down to the new amount.
#pragma once

#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"
#include "engine/ui/label.h"

namespace quill {

class MoneyCounter final : public Component {
 public:
  static void Describe(Type<MoneyCounter>& type);

  // While a ScopedHold of this flag exists, the counter keeps showing the old amount. Hold it while a reward
  // is still being animated.
  RefCountedFlag isFrozen;

  void OnCreate() override;
  void OnEnable() override;

 private:
  std::int64_t Amount() const;
  void CountToAmount();

  bool isGems = false;
  Ref<Label> label;
  RoutineHandle count;
};

}  // namespace quill
