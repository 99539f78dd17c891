// Event<Args…> tells its listeners that something happened. A subscription ends by itself with its owner.
#pragma once

#include <array>
#include <cstring>
#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "engine/data/log.h"
#include "engine/object/ref.h"

namespace quill {

template <class... Args>
class Event {
 public:
  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*method)(Args...)) {
    Push({owner, [owner, method](Args... args) { (owner->*method)(args...); }, KeyOf(method)});
  }
  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*method)()) requires(sizeof...(Args) > 0) {
    Push({owner, [owner, method](Args...) { (owner->*method)(); }, KeyOf(method)});
  }
  template <class Owner, class Function>
  requires std::is_invocable_v<Function, Args...>
  void Add(Owner* owner, Function function) { Push({owner, std::move(function), {}}); }
  // For services that live as long as the program.
  void Add(std::function<void(Args...)> function) { Push({nullptr, std::move(function), {}, true}); }

  template <class Owner, class Method>
  void Remove(Owner* owner, Method method) {
    const Key key = KeyOf(method);
    Change([&](const Listener& each) { return each.owner == owner && each.key == key; });
  }
  void RemoveAll(Handled* owner) {
    Change([&](const Listener& each) { return each.owner == owner; });
  }
  void Clear() { listeners.reset(); }

  // Walks a snapshot: listeners may come, go and die meanwhile.
  void Raise(Args... args) const {
    const auto snapshot = listeners;
    if (!snapshot) return;
    for (const Listener& each : *snapshot) {
      if (!each.permanent && !each.owner) continue;
      try {
        each.call(args...);
      } catch (const std::exception& error) {
        Log::Error("A listener failed: {}", error.what());
      }
    }
  }

  bool HasListeners() const {
    return listeners && std::any_of(listeners->begin(), listeners->end(),
                                    [](const Listener& each) { return each.permanent || each.owner; });
  }

 private:
  using Key = std::array<unsigned char, 16>;

  struct Listener {
    Ref<Handled> owner;
    std::function<void(Args...)> call;
    Key key;
    bool permanent = false;
  };

  template <class Method>
  static Key KeyOf(Method method) {
    static_assert(sizeof(method) <= sizeof(Key));
    Key key{};
    std::memcpy(key.data(), &method, sizeof(method));
    return key;
  }

  void Push(Listener listener) {
    Change([](const Listener& each) { return !each.permanent && !each.owner; });
    listeners->push_back(std::move(listener));
  }

  template <class Condition>
  void Change(Condition isGone) {
    auto changed = std::make_shared<std::vector<Listener>>();
    if (listeners)
      for (const Listener& each : *listeners)
        if (!isGone(each)) changed->push_back(each);
    listeners = std::move(changed);
  }

  std::shared_ptr<std::vector<Listener>> listeners;
};

}  // namespace quill
