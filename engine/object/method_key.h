// Tells methods apart: calls and listeners that were given one are found again by it.
#pragma once

#include <array>
#include <cstring>

namespace quill {

class MethodKey {
 public:
  MethodKey() = default;  // no method's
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
