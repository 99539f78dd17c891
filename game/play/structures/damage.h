// For brittle objects: shatters the object once too much has been cut out of it.
//
//   "DestructibleSprite": {}, "Explodable": {}, "Damage": { "value": 80 }
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Damage final : public Component {
 public:
  static void Describe(Type<Damage>& type);

  void OnCreate() override;

 private:
  void ShatterIfTooMuchIsCut() const;

  double value = 0;  // number of cells that can be cut out before it shatters; a square unit has 100
};

}  // namespace quill
