// The picture of a pack: its own, or else a crate with its first item.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/image.h"

namespace quill {

struct Product;

class PackPicture final : public Component {
 public:
  static void Describe(Type<PackPicture>& type);
  void Show(const Product& pack);  // the pack must have a picture or contain an item

 private:
  Ref<Image> image;
  Ref<SceneObject> crate;
  Ref<Image> piece;  // the item in the crate
};

}  // namespace quill
