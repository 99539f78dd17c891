// Sweeps up pieces that were handed to it: when no more have come for a while, they go in a puff of smoke.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"

namespace quill {

class RemoveParticles final : public Component {
 public:
  static void Describe(Type<RemoveParticles>& type);

  TemplateName smokePrefab;

  void GetAllParticle(SceneObject& fragment);

 private:
  Routine Remove();

  std::vector<Ref<SceneObject>> particles;
  RoutineHandle timer;
};

}  // namespace quill
