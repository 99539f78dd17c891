// Created where the punch gun's fist hits: more fists, which strike around that place within a second.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "game/play/hits/explosion.h"

namespace quill {

class Punches final : public Component, public Explosion {
 public:
  static void Describe(Type<Punches>& type);

  double _punchesRadius = 10;
  int _punchesCount = 10;

  void OnStart() override;

 private:
  Routine Land();

  TemplateName _punchesVfxPrefab;  // shows where the next fist strikes
};

}  // namespace quill
