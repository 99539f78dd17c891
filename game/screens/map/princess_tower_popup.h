// The popup at the tower's door. It leads inside, or names the level that unlocks the tower. After the
// princess has been saved, it leads back to the island.
#pragma once

#include <vector>

#include "engine/object/singleton.h"
#include "engine/render/sprite.h"
#include "engine/ui/label.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class PrincessTowerPopup final : public PopUp, public Singleton<PrincessTowerPopup> {
 public:
  static void Describe(Type<PrincessTowerPopup>& type);

  static bool IsTowerOpen();
  void OpenBeforeVisit();

  enum class Variant { Open, Closed, Saved };
  void Open(Variant variant);

  void OnStart() override;

 private:
  void OnOkClicked();
  void ShowPrincessSavedText();

  Ref<Label> title, unlockInfo, midLineLabel, btnText;
  Ref<Image> plate;                     // the title's background
  const Sprite* goldPlate = nullptr;    // replaces the title's background once the princess is saved
  std::vector<Ref<SceneObject>> texts;  // indexed by Variant
  Ref<SceneObject> lockedPrincess, unlockedPrincess;
  Ref<Button> okBtn;
  Variant variant = Variant::Open;
};

}  // namespace quill
