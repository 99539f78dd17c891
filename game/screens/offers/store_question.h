// The question with which the simulated store confirms a purchase. The panel destroys itself after the
// answer. See Store::SetConfirmationDialog.
#pragma once

#include "engine/ui/button.h"

namespace quill {

class StoreQuestion final : public Component {
 public:
  static void Describe(Type<StoreQuestion>& type);
  static void AskToConfirmPurchase(std::function<void(bool yes)> answered);

  void OnStart() override;

 private:
  void Answer(bool yes);

  Ref<Button> yesBtn, noBtn;
  std::function<void(bool yes)> answered;
};

}  // namespace quill
