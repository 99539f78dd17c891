// The princess at the top of the tower. She calls for her hero until the postman reaches her.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"

namespace quill {

class Speech;

class PrincessController final : public Component {
 public:
  static void Describe(Type<PrincessController>& type);

  Routine GetSaved();  // ends when the rescue is announced

  void OnStart() override;

 private:
  Routine WhereIsHero();

  Ref<Speech> speech;
  RoutineHandle callForHeroRoutine;
};

}  // namespace quill
