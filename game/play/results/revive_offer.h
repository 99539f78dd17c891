// Offers to revive the postman for watching a video. Game time is stopped until the player decides.
#pragma once

#include "engine/object/component.h"
#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"

namespace quill {

class Button;
class OkPopup;
class PopUp;
class VideoButton;

class ReviveOffer final : public Component {
 public:
  static void Describe(Type<ReviveOffer>& type);
  bool IsOpen() const;
  void OnStart() override;

 private:
  void ShowRevivePanel();
  void ShowRevivedPopup();
  void Revive();
  void DeclineRevive();
  void GameOver();

  Ref<PopUp> revivePanel;
  Ref<VideoButton> reviveBtn;
  Ref<Button> dontReviveBtn;
  Ref<OkPopup> revivedPopup;  // shown after the video
  ScopedHold timeStop;
};

}  // namespace quill
