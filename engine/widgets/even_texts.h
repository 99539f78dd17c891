// Gives labels with the same intended font size and frame height the same actual size: the largest at which
// all of them fit.
#pragma once

#include "engine/object/component.h"

namespace quill {

class EvenTexts final : public Component {
 public:
  void OnEnable() override { lastFingerprint = 0; }
  void OnLateFrame() override;  // updates the sizes if a text or its frame has changed

 private:
  std::size_t Fingerprint() const;
  void EqualizeFontSizes() const;

  std::size_t lastFingerprint = 0;
};

}  // namespace quill
