// Small things that bring the maps to life.
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/base/sketched.h"

namespace quill {

// Floats up and down, each at its own pace.
class IslandFloater final : public Component {
 public:
  static void Describe(Type<IslandFloater>& type);
  void OnStart() override;

 private:
  bool floatUp = false;  // first
};

// Flies along curves, one after another, again and again. A curve's four points are the children of its
// route: where it begins, two that draw it to them, and where it ends.
class FollowRoute final : public Component, public Sketched {
 public:
  static void Describe(Type<FollowRoute>& type);
  void OnStart() override;
  void Sketch(Pencil& pencil) const override;

 private:
  Routine Fly();

  std::vector<Ref<SceneObject>> routes;
  double speedModifier = 0.5;  // curves a second
};

// The totem by the road: how much mana there is, and when the next point comes.
class TotemController final : public Component {
 public:
  static void Describe(Type<TotemController>& type);
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Label> manaQuantity, timerText;
  int shownMana = -1, shownSeconds = -1;
};

// A board that shows one of our other games. A tap leads to it, and the next one takes its place.
class QyxGameAd final : public Component {
 public:
  static void Describe(Type<QyxGameAd>& type);
  void OnStart() override;

 private:
  static int Shown();
  void Show();
  void OpenQYXGameAd();

  Ref<Image> qyxGameImage;
  Ref<Label> qyxGameTitle;
};

// Points at a button that the player has never used.
class ChangeWorldTutorialHand final : public Component {
 public:
  static void Describe(Type<ChangeWorldTutorialHand>& type);
  void OnStart() override;

 private:
  Ref<Button> _button;
};

}  // namespace quill
