// Something that waits for the remote services. It stands below the ServiceComponentsWrapper's object.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ServiceComponent : public Component {
 public:
  // The values have arrived, or won't. May come twice: a late answer follows the time-out's failure.
  virtual void FetchCompleteHandle(bool success) = 0;
};

}  // namespace quill
