// What a pack looks like: its own picture, or a crate around the single item that it is about.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/image.h"

namespace quill {

struct Product;

class PackPicture final : public Component {
 public:
  static void Describe(Type<PackPicture>& type);
  void Show(const Product& pack);  // one that holds more than money

 private:
  Ref<Image> image;
  Ref<SceneObject> crate;
  Ref<Image> piece;  // that lies in it
};

}  // namespace quill
