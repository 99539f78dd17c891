// What the main menu opens by itself when the game has been started: one thing after the other.
#pragma once

#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace quill {

class LaunchOffers final : public Component {
 public:
  static void Describe(Type<LaunchOffers>&) {}
  void OnStart() override;

 private:
  Routine Show();
};

}  // namespace quill
