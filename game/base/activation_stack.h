// A switch that many hands hold: it is on while at least one of them does. Each holds it once, under its own
// name or as a component.
#pragma once

#include <set>
#include <string>

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class ActivationStack {
 public:
  class Caller {
   public:
    Caller(const char* name) : key(name) {}
    Caller(const std::string& name) : key(name) {}
    Caller(Component& component) : key(std::to_string(Ref<Component>(component).Identity())) {}
    bool operator<(const Caller& other) const { return key < other.key; }

   private:
    std::string key;
  };

  bool IsActive() const { return !activationCallers.empty(); }
  int StackState() const { return static_cast<int>(activationCallers.size()); }
  bool IsActivationAllowed() const { return deactivationCallers.empty(); }

  bool Activate(const Caller& caller);       // true when this switched it on
  bool TryDeactivate(const Caller& caller);  // true when it is off now

  // While somebody disallows it, nobody can take hold; who holds it already, keeps it.
  bool DisallowActivation(const Caller& caller) { return deactivationCallers.insert(caller).second; }
  bool TryAllowActivation(const Caller& caller);

  Event<bool> StateChanged;

 private:
  std::set<Caller> activationCallers;
  std::set<Caller> deactivationCallers;
};

}  // namespace quill
