// Where the postman's pet sits while he is in a menu. Without a pet his duck is there.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

struct Pet;

class PetPlace final : public Component {
 public:
  static void Describe(Type<PetPlace>& type);

  void Show(const Pet* pet);  // until something is bought or equipped

  void OnStart() override;

 private:
  void ShowOwn();

  bool showsPets = true;  // otherwise the duck alone, and nobody in her place
  Ref<SceneObject> duck, figure;
  const Pet* shown = nullptr;
};

}  // namespace quill
