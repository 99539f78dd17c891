#include "engine/anim/animator_events_adapter.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"

namespace quill {

COMPONENT(AnimatorEventsAdapter);
COMPONENT(PlayRandomTime);

void AnimatorEventsAdapter::Describe(Type<AnimatorEventsAdapter>& type) {
  type.AddMethods<&AnimatorEventsAdapter::Ev>();
}

void PlayRandomTime::Describe(Type<PlayRandomTime>& type) { type.AddFields<&PlayRandomTime::_stateName>(); }

void PlayRandomTime::OnEnable() { Get<Animator>()->Play(_stateName, Random::cosmetic.Value()); }

}  // namespace quill
