// A hand that shows without words what to do: it taps, or it pulls and lets go.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Image;
struct Sprite;

class HintHand final : public Component {
 public:
  static void Describe(Type<HintHand>& type);

  Vec2 pull;  // how far it drags, in units; nothing: it taps

  void OnCreate() override;
  void OnEnable() override;

 private:
  Routine Tap();
  Routine Pull();
  void Press(bool down);
  void MakeLine();
  void DrawLine();  // to where the hand is

  Ref<Image> hand;
  const Sprite* pressed = nullptr;
  const Sprite* raised = nullptr;
  Ref<SceneObject> sparks;  // around the fingertip while it presses
  Ref<SceneObject> line;    // of those that pull
  std::vector<Ref<SceneObject>> dashes;
  Vec2 rest;
};

}  // namespace quill
