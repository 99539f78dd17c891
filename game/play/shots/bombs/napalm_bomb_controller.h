// A bomb that opens in the air and lets burning drops rain. A plane's template may name it in place of its
// own.
#pragma once

#include "game/play/shots/projectile.h"
#include "game/play/shots/spray.h"

namespace quill {

class NapalmBombController final : public Projectile {
 public:
  static void Describe(Type<NapalmBombController>& type);

  void ApplyBoost() override {}  // its drops are boosted
  void OnEnable() override;

 private:
  void Open();

  Spray fireDrops;
};

}  // namespace quill
