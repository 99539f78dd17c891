// Sends analytics events and achievements for the level being played. It only listens to events; no gameplay
// code depends on it.
#pragma once

#include "engine/object/component.h"
#include "game/profile/progress/played_level.h"

namespace quill {

class LevelReports final : public Component {
 public:
  // Sends the analytics events of a won level. `showsResult` is false if the player left before the result.
  static void SendWinEvents(const PlayedLevel& won, bool showsResult);

  void OnStart() override;
  void OnFrame() override;

 private:
  void StartReporting();
  void ReportStageStart() const;
  void ReportStageEnd() const;
  void ReportShot();
  void ReportWin(bool showsResult) const;
  void ReportFrameRate();

  int shots = 0;
  double frameTime = 0;  // seconds, smoothed
};

}  // namespace quill
