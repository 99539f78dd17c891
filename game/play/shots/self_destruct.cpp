#include "game/play/shots/self_destruct.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(SelfDestruct);

void SelfDestruct::Describe(Type<SelfDestruct>& type) { type.AddFields<&SelfDestruct::selfdestruct_in>(); }

void SelfDestruct::OnStart() {
  if (selfdestruct_in != 0) Object().Destroy(selfdestruct_in);
}

}  // namespace quill
