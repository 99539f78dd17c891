// Asks the store for everything that the player has ever paid for. Meanwhile a light runs round a ring, and
// nothing can be tapped. Comes and goes by itself.
#pragma once

#include <vector>

#include "engine/object/one.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace quill {

class GearPurchasingConnect final : public Component, public One<GearPurchasingConnect> {
 public:
  static void Describe(Type<GearPurchasingConnect>& type);
  static void ShowGear();

  void OnStart() override;
  void OnFrame() override;

 private:
  Routine Restore();
  void Say(std::string_view id);
  void HideGear();

  Ref<SceneObject> body;             // the ring
  std::vector<Ref<Image>> gearCell;  // clockwise
  Ref<Label> text;
  double startedAt = 0;
};

// Any button that does this.
class RestoreButton final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
