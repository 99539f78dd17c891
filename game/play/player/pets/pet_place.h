// Where the postman's pet sits while he is in a menu.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

struct Pet;

class PetPlace final : public Component {
 public:
  static void Describe(Type<PetPlace>&) {}

  void Show(const Pet* pet);  // until something is bought or equipped

  void OnStart() override;

 private:
  void ShowOwn();

  const Pet* shown = nullptr;
};

}  // namespace quill
