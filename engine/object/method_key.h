// Identifies a member function, so that listeners and delayed calls can be looked up by their method.
#pragma once

#include <array>
#include <cstring>

namespace quill {

class MethodKey {
 public:
  MethodKey() = default;  // equals no method
  template <class Method, class Owner>
  MethodKey(Method Owner::*method) {
    static_assert(sizeof(method) <= sizeof(bytes));
    std::memcpy(bytes.data(), &method, sizeof(method));
  }
  bool operator==(const MethodKey&) const = default;

 private:
  std::array<unsigned char, 16> bytes{};
};

}  // namespace quill
