// Tells the makers how levels are played. Play itself knows nothing of it: this listens to what happens.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LevelReports final : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void Begin();
  void StageBegins() const;
  void StageEnds() const;
  void Shoots();
  void Wins() const;
  void TellFrameRate();

  int shots = 0;
  double frameTime = 0;  // seconds, smoothed
};

}  // namespace quill
