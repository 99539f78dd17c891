// A pack with what was tried: as a picture, or piece by piece, and its price.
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
  Ref<Image> packImage;                        // of a named pack
  Ref<SceneObject> weaponParent, skillParent;  // the one thing in all the others
  Ref<SceneObject> pieces, gemsReward, noAds;
};

}  // namespace quill
