// The button of a level on the map: its state, its stars, and the chest that waits behind it.
#pragma once

#include <array>
#include <vector>

#include "engine/object/one.h"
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
  void Pop();  // answers a tap
  void TellWhyLocked();
  Routine DropChest();  // that didn't stand there before
  void RemoveChest();

 private:
  void SetupStars() const;
  void SetupChest() const;
  // Until it has been won.
  Routine Jump();
  Routine PointOut();
  void ShowHand();

  Ref<Image> banner;
  Ref<Label> levelText;
  std::vector<Ref<Image>> stars;
  Ref<SceneObject> halo, arrow;            // of the next one to play
  std::array<const Sprite*, 3> sprites{};  // by state
  Ref<MapLevelChest> _levelChest;

  int level = 0;
  LevelState state = LevelState::Locked;
};

// What a level is tapped on.
class MarkerButton final : public Button {
 public:
  Event<> tappedTooSoon;  // while it was not interactable

  bool OnPointerClick(const PointerEvent&) override;
};

// A chest beside the road, which tells when it can be opened. One for a video bears a film, and what is for
// sale lies there as a parcel.
class MapLevelChest final : public Component {
 public:
  static void Describe(Type<MapLevelChest>& type);
  void ShowContents(int level) const;
  void Initialize(int level);

 private:
  Ref<SceneObject> chest, film, parcel;
};

// Speaks for whatever was tapped last.
class MapBubble final : public Component, public One<MapBubble> {
 public:
  static void Describe(Type<MapBubble>& type);
  void Say(SceneObject& from, const char* textId, const char* defaultText, int level = 0);

 private:
  void StayOnLand() const;

  Ref<Speech> speech;
  Ref<SceneObject> speaker;  // the last one
};

}  // namespace quill
