// Background music: one track for menus and one for levels. The level track contains a march, where
// it starts in boss levels.
#pragma once

#include "engine/object/component.h"
#include "engine/tween/tween.h"

namespace quill {

class AudioSource;

class Music final : public Component {
 public:
  Ref<AudioSource> menuMusic, levelMusic;

  void UpdateTrack();  // call it after a scene change; keeps playing if the track stays the same
  void StartTrack();   // at a random phrase, or at the march in boss levels
  void Stop();
  void MuteForJingle(double seconds);  // mutes the level music

 private:
  const Ref<AudioSource>& CurrentTrack() const;
  Routine ResetLevelMusic(double delay);
  Tween& Fade(AudioSource& tune, double volume, double seconds);

  bool startedAtBossMarch = false;  // the level track started at the march for boss levels
  RoutineHandle unmuting;
  Tween menuFade, levelFade;
};

}  // namespace quill
