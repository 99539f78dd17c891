// Sends analytics events and achievements for the level being played. It only listens to events; no gameplay
// code depends on it.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LevelReports final : public Component {
 public:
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
