// The tune of the open scene: one in menus, another in levels, where bosses have a march of their own.
#pragma once

#include "engine/object/component.h"

namespace quill {

class AudioSource;

class Music final : public Component {
 public:
  Ref<AudioSource> menuMusic, levelMusic;

  void Follow();  // another scene has opened: its tune goes on, or begins
  void Begin();   // somewhere in the middle, where a phrase does
  void Stop();
  void GiveWay(double seconds);  // to a jingle

 private:
  const Ref<AudioSource>& Tune() const;
  Routine ComeBack(double delay);

  bool isMarch = false;                     // what the level's began with
  int lastInMenus = -1, lastInLevels = -1;  // of the phrases at which a tune may begin
  RoutineHandle levelMusicReturn;
};

}  // namespace quill
