// The comic that tells the story before the first level: ten pictures on three pages. It can be skipped once
// the first page is complete.
#pragma once

#include <array>

#include "engine/assets/names.h"
#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/button.h"

namespace quill {

class CanvasGroup;
class Image;

class IntroManager final : public Component {
 public:
  static void Describe(Type<IntroManager>& type);

  void OnStart() override;
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;

 private:
  Routine Story();
  void SkipStory();
  void FadeOutPictures(int first, int last);
  void StartFirstLevel();
  SceneObject& Picture(int index) const { return story[index]->Object(); }

  std::array<Ref<SpriteRenderer>, 10> story;
  Ref<Image> logo;  // left over from the loading screen; fades out when the first picture appears
  Ref<CanvasGroup> skip;
  Ref<Button> skipBtn;
  SoundName introSound;
  RoutineHandle storyRoutine;
  ScopedHold timeStop;
};

}  // namespace quill
