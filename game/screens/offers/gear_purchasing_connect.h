// Restores earlier purchases. While the store is asked, an animated ring covers the screen and blocks input.
// The object destroys itself when it is done.
#pragma once

#include <vector>

#include "engine/object/singleton.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace quill {

class GearPurchasingConnect final : public Component, public Singleton<GearPurchasingConnect> {
 public:
  static void Describe(Type<GearPurchasingConnect>& type);
  static void ShowGear();

  void OnStart() override;
  void OnFrame() override;

 private:
  Routine Restore();
  void Say(std::string_view id);
  void HideGear();

  Ref<SceneObject> body;                 // the animated ring
  std::vector<Ref<Image>> ringSegments;  // clockwise
  Ref<Label> text;
  double startedAt = 0;
};

// Put this on a button to restore purchases with it.
class RestoreButton final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
