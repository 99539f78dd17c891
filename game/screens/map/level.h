// A level's button on the map, with the level's state, its stars, and the chest behind it.
#pragma once

#include <array>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class MapLevelChest;
class Speech;

enum class LevelState { Completed, Current, Locked };

class Level final : public Component {
 public:
  static void Describe(Type<Level>& type);

  void Setup(int absoluteLevel, LevelState newState);
  void Pop();  // feedback for a tap
  void TellWhyLocked();
  Routine DropChest();  // lets the chest fall into place, unless it is already there
  void RemoveChest();

 private:
  void SetupStars() const;
  void SetupChest() const;
  // Draw attention to the next level to play.
  Routine Jump();
  Routine UpdateArrow();
  void ShowHand();

  Ref<Image> banner;
  Ref<Label> levelText;
  std::vector<Ref<Image>> stars;
  Ref<SceneObject> halo, arrow;            // shown on the next level to play
  std::array<const Sprite*, 3> sprites{};  // indexed by LevelState
  Ref<MapLevelChest> _levelChest;

  int level = 0;
  LevelState state = LevelState::Locked;
};

// The button of a level on the map.
class MarkerButton final : public Button {
 public:
  Event<> tappedWhileDisabled;

  bool OnPointerClick(const PointerEvent&) override;
};

// A chest beside the road. Tapping a chest tells which level opens it. A film strip marks a chest that costs
// a video, and a parcel stands for a pack that is for sale.
class MapLevelChest final : public Component {
 public:
  static void Describe(Type<MapLevelChest>& type);
  void ShowChestOrParcel(int level) const;
  void Initialize(int level);

 private:
  Ref<SceneObject> chest, film, parcel;
};

// The map's only speech bubble. It moves to whatever was tapped last.
class MapBubble final : public Component, public Singleton<MapBubble> {
 public:
  static void Describe(Type<MapBubble>& type);
  void Say(SceneObject& from, const char* textId, const char* defaultText, int level = 0);

 private:
  void KeepInsideMap() const;

  Ref<Speech> speech;
  Ref<SceneObject> speaker;  // the object at which the bubble last appeared
};

}  // namespace quill
