// The mage on the map, frozen in ice. She calls for help until the princess has been saved.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"

namespace quill {

class Speech;

class MageOnMap final : public Component {
 public:
  static void Describe(Type<MageOnMap>& type);

  void OnStart() override;

 private:
  Routine CallForHelp();

  Ref<Speech> speech;
};

}  // namespace quill
