// Tells who made the game, with links to our pages.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class AboutPanel final : public Component {
 public:
  static void Describe(Type<AboutPanel>& type);
  void OnStart() override;

 private:
  Ref<Button> closeBtn, ourGamesBtn, rateUsBtn, privacyBtn;
  Ref<Label> versionNumberText, bundleVersionText;
};

}  // namespace quill
