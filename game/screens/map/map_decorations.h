// Small animated objects on the maps.
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/base/debug_drawable.h"

namespace quill {

// Floats up and down at a random speed.
class IslandFloater final : public Component {
 public:
  static void Describe(Type<IslandFloater>& type);
  void OnStart() override;

 private:
  bool floatUp = false;  // whether the movement starts upward
};

// Flies along Bézier curves, one after another, in an endless loop. Each route has four children: the start,
// two control points, and the end.
class FollowRoute final : public Component, public DebugDrawable {
 public:
  static void Describe(Type<FollowRoute>& type);
  void OnStart() override;
  void DrawDebug(Pencil& pencil) const override;

 private:
  Routine Fly();

  std::vector<Ref<SceneObject>> routes;
  double speedModifier = 0.5;  // in routes per second: at 0.5, each route takes two seconds
};

// The totem by the road. Shows the player's mana and the time until the next point.
class TotemController final : public Component {
 public:
  static void Describe(Type<TotemController>& type);
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Label> manaQuantity, timerText;
  int shownMana = -1, shownSeconds = -1;
};

// A board that advertises one of our other games. A tap opens that game's page, and the board then shows the
// next game.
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

// A hand that points at a button until the player has used it.
class ChangeWorldTutorialHand final : public Component {
 public:
  static void Describe(Type<ChangeWorldTutorialHand>& type);
  void OnStart() override;

 private:
  Ref<Button> _button;
};

}  // namespace quill
