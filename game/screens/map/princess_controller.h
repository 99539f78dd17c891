// The princess at the top of her tower: asks for her hero until he stands before her.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/label.h"

namespace quill {

class PrincessController final : public Component {
 public:
  static void Describe(Type<PrincessController>& type);

  void GetSaved();

  void OnStart() override;

 private:
  Routine WhereIsHero();
  Routine Thank();
  void Say(const char* textId, const char* defaultText);

  Ref<SceneObject> speechBox;
  Ref<Label> text;  // in it
  RoutineHandle calling;
};

}  // namespace quill
