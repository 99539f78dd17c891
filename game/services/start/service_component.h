// Base class of components that need the remote configuration. They must be on the object of the
// `ServiceComponentsWrapper` or on its children.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ServiceComponent : public Component {
 public:
  // Called when the values have arrived, or failed to. May be called twice, since a late success can follow
  // the failure reported after the timeout.
  virtual void FetchCompleteHandle(bool success) = 0;
};

}  // namespace quill
