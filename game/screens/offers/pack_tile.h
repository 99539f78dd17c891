// A tile of the gem shop that sells a random pack of a family. Once the player has bought that pack, the tile
// offers another one.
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
