// Shows how much gold or gems the player has, and runs to the new amount after every change.
#pragma once

#include "engine/object/hold.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"
#include "engine/ui/label.h"

namespace quill {

class MoneyCounter final : public Component {
 public:
  static void Describe(Type<MoneyCounter>& type);

  // Whoever tells of a gain in his own time lets the counter wait for him.
  Held waits;

  void OnCreate() override;
  void OnEnable() override;

 private:
  std::int64_t Amount() const;
  void Follow();

  bool isGems = false;
  Ref<Label> label;
  RoutineHandle count;
};

}  // namespace quill
