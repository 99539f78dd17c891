// Event<Args…> calls its listeners, in the order they were added, when it is raised. Destroying a listener's
// owner ends the subscription.
#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "engine/data/log.h"
#include "engine/object/method_key.h"
#include "engine/object/ref.h"

namespace quill {

template <class... Args>
class Event {
 public:
  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*method)(Args...)) {
    Push({owner, [owner, method](Args... args) { (owner->*method)(args...); }, method});
  }
  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*method)()) requires(sizeof...(Args) > 0) {
    Push({owner, [owner, method](Args...) { (owner->*method)(); }, method});
  }
  template <class Owner, class Function>
  requires std::is_invocable_v<Function, Args...>
  void Add(Owner* owner, Function function) { Push({owner, std::move(function), {}}); }
  // Without an owner: for services that live as long as the program.
  void Add(std::function<void(Args...)> function) { Push({nullptr, std::move(function), {}, true}); }

  template <class Owner, class Method>
  void Remove(Owner* owner, Method method) {
    const MethodKey key = method;
    RemoveIf([&](const Listener& each) { return each.owner == owner && each.key == key; });
  }
  void RemoveAll(RefTarget* owner) {
    RemoveIf([&](const Listener& each) { return each.owner == owner; });
  }
  void Clear() { listeners.reset(); }

  // Iterates over a snapshot, so listeners may add or remove listeners and destroy objects. A listener
  // removed during the loop is still called, unless its owner was destroyed.
  void Raise(Args... args) const {
    const auto snapshot = listeners;
    if (!snapshot) return;
    for (const Listener& each : *snapshot) {
      if (!each.Listens()) continue;
      try {
        each.call(args...);
      } catch (const std::exception& error) {
        Log::Error("A listener failed: {}", error.what());
      }
    }
  }

 private:
  struct Listener {
    Ref<RefTarget> owner;
    std::function<void(Args...)> call;
    MethodKey key;
    bool listensForever = false;

    bool Listens() const { return listensForever || owner; }
  };

  void Push(Listener listener) {
    std::vector<Listener>& all = MutableListeners();
    if (all.size() == all.capacity())
      std::erase_if(all, [](const Listener& each) { return !each.Listens(); });
    all.push_back(std::move(listener));
  }

  // Leaves empty entries, which Push() erases before the list would grow.
  template <class Condition>
  void RemoveIf(Condition leaves) {
    if (!listeners) return;
    for (Listener& each : MutableListeners())
      if (leaves(each)) each = {};
  }

  // The list to modify. It is copied first if a Raise() is still iterating over it.
  std::vector<Listener>& MutableListeners() {
    if (!listeners)
      listeners = std::make_shared<std::vector<Listener>>();
    else if (listeners.use_count() > 1)
      listeners = std::make_shared<std::vector<Listener>>(*listeners);
    return *listeners;
  }

  std::shared_ptr<std::vector<Listener>> listeners;
};

}  // namespace quill
