// Background music: one track for menus and one for levels, which has a march for boss levels.
#pragma once

#include "engine/object/component.h"
#include "engine/tween/tween.h"

namespace quill {

class AudioSource;

class Music final : public Component {
 public:
  Ref<AudioSource> menuMusic, levelMusic;

  void Follow();  // call it after a scene change; keeps playing if the track stays the same
  void Begin();   // starts at a random phrase
  void Stop();
  void GiveWay(double seconds);  // mutes the level music during a jingle

 private:
  const Ref<AudioSource>& Tune() const;
  Routine ResetLevelMusic(double delay);
  Tween& Fade(AudioSource& tune, double volume, double seconds);

  bool isMarch = false;  // the level music was started at the boss march
  RoutineHandle levelMusicReturn;
  Tween menuFade, levelFade;
};

}  // namespace quill
