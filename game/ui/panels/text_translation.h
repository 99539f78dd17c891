// Replaces a label's authored text with its translation whenever the object is enabled.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/ui/label.h"

namespace quill {

class TextTranslation final : public Component {
 public:
  static void Describe(Type<TextTranslation>& type);

  TextId TextID;
  ItemName OutfitID;     // an item whose name or description is shown in place of `TextID`
  Ref<Label> TextLabel;  // default: the label on the same object
  bool isFontBlack = false;
  bool disableAutoSize = true;   // later texts keep the font size chosen for this one
  bool resizeNextFrame = false;  // chooses the font size again a frame later, when layouts have settled
  bool isOutfitName = false;
  bool isOutfitDesc = false;

  void OnEnable() override;

 private:
  void ShowItemText();
  Routine ResizeNextFrame();
};

}  // namespace quill
