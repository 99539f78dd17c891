// A tile of the gem shop for any one pack of a family, and for the next one when that is sold.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/services/store/products.h"

namespace quill {

class PackTile final : public Component {
 public:
  static void Describe(Type<PackTile>& type);
  void OnStart() override;

 private:
  void Refresh();

  PackFamily family{};
  Ref<Image> image;
  Ref<Label> title;
  Ref<Button> btn;
  PurchaseType shown{};
};

}  // namespace quill
