// A hand that demonstrates a gesture without words: a tap, or a pull and its release.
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

  Vec2 pull;  // where the hand drags to, relative to its start; zero: the hand taps instead

  void OnCreate() override;
  void OnEnable() override;

 private:
  Routine Tap();
  Routine Pull();
  void Press(bool down);
  void CreateDashes();
  void DrawLine();  // from the start to the hand

  Ref<Image> hand;
  const Sprite* pressed = nullptr;
  const Sprite* raised = nullptr;
  Ref<SceneObject> sparks;  // shown at the fingertip while it presses
  Ref<SceneObject> line;    // parent of the dashes; shown during a pull
  std::vector<Ref<SceneObject>> dashes;
  Vec2 rest;
};

}  // namespace quill
