// A reference-counted flag: a RefCountedFlag is true while at least one ScopedHold of it exists.
//
//   ScopedHold pause = Time::Stop();  // lasts until `pause` is released, reassigned or destroyed
#pragma once

#include "engine/object/event.h"

namespace quill {

class ScopedHold {
 public:
  void Release() { token.reset(); }
  explicit operator bool() const { return token.use_count() > 0; }

 private:
  friend class RefCountedFlag;
  std::shared_ptr<void> token;
};

class RefCountedFlag {
 public:
  explicit operator bool() const { return !token.expired(); }
  Event<bool>& Changed() { return *changed; }

  [[nodiscard]] ScopedHold Acquire() {
    ScopedHold hold;
    hold.token = token.lock();
    if (hold) return hold;
    hold.token = std::shared_ptr<void>(nullptr, [changed = changed](void*) { changed->Raise(false); });
    token = hold.token;
    changed->Raise(true);
    return hold;
  }

 private:
  std::weak_ptr<void> token;
  std::shared_ptr<Event<bool>> changed = std::make_shared<Event<bool>>();
};

}  // namespace quill
