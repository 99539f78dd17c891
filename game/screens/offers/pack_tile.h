// A tile of the gem shop that leads to one of some packs, as long as one of them is left.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/purchase_type.h"

namespace quill {

class PackTile final : public Component {
 public:
  static void Describe(Type<PackTile>& type);
  void OnStart() override;

 private:
  void Refresh();

  std::vector<PurchaseType> packs;
  Ref<Image> image;
  Ref<Label> title;
  Ref<Button> btn;
  PurchaseType shown{};
};

}  // namespace quill
