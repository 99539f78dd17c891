// Puts the translation in the place of an authored text whenever its object is switched on.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/ui/label.h"

namespace quill {

class TextTranslation final : public Component {
 public:
  static void Describe(Type<TextTranslation>& type);

  TextId TextID;
  ItemName OutfitID;     // in the place of a text
  Ref<Label> TextLabel;  // none: the one on the same object
  bool isFontBlack = false;
  bool disableAutoSize = true;   // later texts keep the size that this one gets
  bool resizeNextFrame = false;  // once layouts have settled
  bool isOutfitName = false;
  bool isOutfitDesc = false;

  void OnEnable() override;

 private:
  void ShowOutfit();
  Routine ResizeNextFrame();
};

}  // namespace quill
