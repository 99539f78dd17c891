// A bomb that opens in the air and releases burning drops. Can replace the normal bomb in a bomber plane's
// template.
#pragma once

#include "game/play/shots/projectile.h"
#include "game/play/shots/spray.h"

namespace quill {

class NapalmBombController final : public Projectile {
 public:
  static void Describe(Type<NapalmBombController>& type);

  void ApplyBoost() override {}  // the drops are boosted instead
  void OnEnable() override;

 private:
  void Open();

  Spray fireDrops;
};

}  // namespace quill
