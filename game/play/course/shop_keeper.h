// The old shopkeeper, whom the beets have locked up in his own stall. He is freed when the last stage of
// level 3 is won. On the level map he only stands and calls.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Animator;
class Speech;

class ShopKeeper final : public Component {
 public:
  static void Describe(Type<ShopKeeper>& type);

  void OnStart() override;
  void OnFrame() override;

 private:
  void Free();

  enum State { idle, wave, kick, push, openCage };  // values of the animator's "state" parameter

  // --- Called by animation clips
  void ChangeState();
  void OpenCage() { state = idle; }
  void OpenSound();
  void SayHelp();
  void SaySaveMe();

  void UnlockCage();
  void DropLock();

  Ref<Animator> anim;
  Ref<Speech> speech;
  State state = idle;
  bool isFree = false;
};

}  // namespace quill
