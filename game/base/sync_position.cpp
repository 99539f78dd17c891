#include "game/base/sync_position.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(SyncPosition);

void SyncPosition::Describe(Type<SyncPosition>& type) { type.AddFields<&SyncPosition::_target>(); }

void SyncPosition::OnLateFrame() {
  if (_target) Object().SetPosition(_target->Position());
}

}  // namespace quill
