// A loose part that will crumble. It carries nothing: soon after a piece of the level has come down on it, it
// crumbles, and with it the rubble that it lies on.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Rubble final : public Component {
 public:
  void OnContact(const Contact& contact) override;

 private:
  void GiveWay();

  bool hasGivenWay = false;
};

}  // namespace quill
