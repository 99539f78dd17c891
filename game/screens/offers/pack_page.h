// Shows what a pack contains and what it costs.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"

namespace quill {

class PackPicture;
struct Product;

class PackPage final : public Component {
 public:
  static void Describe(Type<PackPage>& type);
  void Setup(const Product& product);

 private:
  void AddItemCard(const AnyItem& item);
  void AddMoneyCard(const TemplateName& card, int amount);

  Ref<PackPicture> picture;
  Ref<SceneObject> items;
  Ref<SceneObject> gems, gold, noAds;
  Ref<Label> price;
  Ref<Button> buyBtn;
};

}  // namespace quill
