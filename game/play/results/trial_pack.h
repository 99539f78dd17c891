// A pack that contains the tried item, shown as a picture or piece by piece, with its price.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class Image;
struct Product;

class TrialPack final : public Component {
 public:
  static void Describe(Type<TrialPack>& type);
  void Setup(const Product& pack, int number);

 private:
  void ShowPicture(const Product& pack) const;
  void ShowPieces(const Product& pack) const;

  Ref<Label> packName;
  Ref<SceneObject> discount;
  Ref<Button> buyBtn, infoBtn;
  Ref<Image> packImage;                        // picture of a pack that belongs to a `PackFamily`
  Ref<SceneObject> weaponParent, skillParent;  // show the item of a pack without a `PackFamily`
  Ref<SceneObject> pieces, gemsReward, noAds;
};

}  // namespace quill
