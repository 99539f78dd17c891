// The picture of a chest: closed, or open with its treasure and a badge that counts the remaining rewards.
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "engine/render/particle_system.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/rewards_manager.h"

namespace quill {

class CanvasGroup;
class Image;
struct Sprite;

class UIChest final : public Component {
 public:
  static void Describe(Type<UIChest>& type);

  void Close(ChestType type);
  void Open();
  void Rattle();  // shakes the lid for a moment
  void ShowCount(int rewards);
  void HideCount();

 private:
  const Sprite* Art(const char* part) const;
  void CloseLid();

  Ref<Image> closed;
  Ref<CanvasGroup> opened;
  Ref<Image> lid, inside, glow, front;  // parts of the open chest
  std::vector<Ref<ParticleSystem>> vfx;
  Ref<SceneObject> rewardsCount;
  Ref<Label> rewardsAmountInChest;
  ChestType type{};
};

}  // namespace quill
