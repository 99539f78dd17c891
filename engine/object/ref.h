// Ref<T>: a weak reference to an object that may be destroyed at any time. It then reads as null.
#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <vector>

namespace quill {

// Base class of everything a Ref can point to. An object occupies a slot in a table of generations; its Refs
// are valid as long as the slot's generation matches theirs.
class RefTarget {
 public:
  RefTarget(const RefTarget&) = delete;
  RefTarget& operator=(const RefTarget&) = delete;

  // Makes all Refs to this object read as null. Its memory may be freed later.
  void MarkDestroyed();
  bool IsDestroyed() const { return generations[slot] != generation; }

 protected:
  RefTarget();
  virtual ~RefTarget();

 private:
  template <class T>
  friend class Ref;

  static std::vector<std::uint32_t>& generations;

  std::uint32_t slot;
  std::uint32_t generation;
};

[[noreturn]] void ThrowEmptyReference();

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : target(target) {
    if (!target) return;
    const RefTarget* base = RefTargetOf(target);
    slot = base->slot;
    generation = base->generation;
  }
  Ref(T& target) : Ref(&target) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
      : target(other.target), slot(other.slot), generation(other.generation) {}

  T* Get() const { return target && RefTarget::generations[slot] == generation ? target : nullptr; }
  // Dereferencing a null Ref throws, which ends the current hook or callback and is logged.
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* alive = Get();
    if (!alive) [[unlikely]]
      ThrowEmptyReference();
    return *alive;
  }
  explicit operator bool() const { return Get() != nullptr; }

  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }
  bool operator==(std::nullptr_t) const { return Get() == nullptr; }

  // Ordering and hash stay the same when the target is destroyed, so that a Ref can be a map key.
  struct Less {
    bool operator()(const Ref& a, const Ref& b) const {
      return a.slot != b.slot ? a.slot < b.slot : a.generation < b.generation;
    }
  };
  std::uint64_t Identity() const { return (std::uint64_t{generation} << 32) | slot; }

 private:
  template <class U>
  friend class Ref;

  static const RefTarget* RefTargetOf(const T* target) {
    if constexpr (std::is_base_of_v<RefTarget, T>)
      return target;
    else
      return dynamic_cast<const RefTarget*>(target);  // T is an interface that a component implements
  }

  T* target = nullptr;
  std::uint32_t slot = 0;
  std::uint32_t generation = 0;
};

}  // namespace quill

template <class T>
struct std::hash<quill::Ref<T>> {
  std::size_t operator()(const quill::Ref<T>& ref) const {
    return std::hash<std::uint64_t>()(ref.Identity());
  }
};

template <class T>
struct std::less<quill::Ref<T>> : quill::Ref<T>::Less {};
