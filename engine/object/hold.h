// A reference-counted flag: a Held is true while at least one Hold of it exists.
//
//   Hold pause = Time::Stop();  // lasts until `pause` is released, reassigned or destroyed
#pragma once

#include "engine/object/event.h"

namespace quill {

class Hold {
 public:
  void Release() { token.reset(); }
  explicit operator bool() const { return token.use_count() > 0; }

 private:
  friend class Held;
  std::shared_ptr<void> token;
};

class Held {
 public:
  explicit operator bool() const { return !token.expired(); }
  Event<bool>& Changed() { return *changed; }

  [[nodiscard]] Hold Take() {
    Hold hold;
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
