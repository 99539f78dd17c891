// Asks a player who owns a part of a set whether to buy all of it anyway.
#pragma once

#include "game/profile/progress/grant.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class PopUpAlreadyHasItem final : public PopUp {
 public:
  static void Describe(Type<PopUpAlreadyHasItem>& type);

  void Show(const std::vector<AnyItem>& owned, std::function<void()> buyAnyway);

  void OnStart() override;

 private:
  std::vector<Ref<Image>> images;
  Ref<Button> buyAnywayBtn;
  std::function<void()> buy;
};

}  // namespace quill
