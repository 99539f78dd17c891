// The button of a level on the map: its state, its stars, and the chest that waits behind it.
#pragma once

#include <array>
#include <vector>

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class MapLevelChest;

class Level final : public Component {
 public:
  static void Describe(Type<Level>& type);

  enum class State { Completed, Current, Locked };

  void Setup(int absoluteLevel, State newState);
  void Pop();  // answers a tap
  void RemoveChest();

 private:
  void SetupStars() const;
  void SetupChest() const;
  // Until it has been won.
  Routine Jump();
  Routine PointOut();

  Ref<Image> banner;
  Ref<Label> levelText;
  std::vector<Ref<Image>> stars;
  Ref<SceneObject> halo, arrow;            // of the next one to play
  std::array<const Sprite*, 3> sprites{};  // by state
  Ref<MapLevelChest> _levelChest;

  int level = 0;
  State state = State::Locked;
};

// A chest beside the road, which tells when it can be opened.
class MapLevelChest final : public Component {
 public:
  static void Describe(Type<MapLevelChest>& type);
  void Initialize(int level);

 private:
  void ShowChestInfo();
  void HideChestInfo();

  Ref<SceneObject> chestInfo;
  Ref<Label> chestInfoText;
  bool isInfoOpen = false;
};

}  // namespace quill
