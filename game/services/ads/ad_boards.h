// Shows a plain board wherever the ad network would display an ad.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/frame.h"

namespace quill {

class AdBoards final : public Component {
 public:
  static void Describe(Type<AdBoards>& type);
  void OnLateFrame() override;

 private:
  Ref<UiFrame> fullScreen, banner, rectangle;
};

}  // namespace quill
