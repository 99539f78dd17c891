// Of the texts below it, those that are meant to be equally large are: a long one makes its neighbours
// smaller, too.
#pragma once

#include "engine/object/component.h"

namespace quill {

class EvenTexts final : public Component {
 public:
  void OnEnable() override { evened = 0; }
  void OnLateFrame() override;  // runs when a text or its frame changed

 private:
  std::size_t Fingerprint() const;
  void Even() const;

  std::size_t evened = 0;
};

}  // namespace quill
