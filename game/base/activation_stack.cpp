#include "game/base/activation_stack.h"

namespace quill {

bool ActivationStack::Activate(const Caller& caller) {
  const bool wasActive = IsActive();
  if (!IsActivationAllowed() || !activationCallers.insert(caller).second || wasActive) return false;
  StateChanged.Raise(true);
  return true;
}

bool ActivationStack::TryDeactivate(const Caller& caller) {
  if (!activationCallers.erase(caller)) return false;
  if (!IsActive()) StateChanged.Raise(false);
  return !IsActive();  // a listener may have taken hold again
}

bool ActivationStack::TryAllowActivation(const Caller& caller) {
  deactivationCallers.erase(caller);
  return IsActivationAllowed();
}

}  // namespace quill
