// The wizard with its staff, and the demon with its gun. The first shots rarely hit.
#pragma once

#include "game/play/enemies/soldiers/thrower.h"

namespace quill {

class WizardController final : public Thrower {
 public:
  static void Describe(Type<WizardController>& type);

 protected:
  void Swing() override;

 private:
  void Shoot() { Throw("FireballShoot"_sound); }  // called by the clip
};

}  // namespace quill
