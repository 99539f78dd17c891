// A row of spikes in a box in the ground. When a button is pushed, they rise one after the other, wait, and
// sink back.
#pragma once

#include "game/play/devices/traps/striking_trap.h"

namespace quill {

class SpriteRenderer;

class GroundSpikes final : public StrikingTrap {
 public:
  static void Describe(Type<GroundSpikes>& type);

  int spikesCount = 3;
  double distance = 1.24;      // units from spike to spike
  double standByTime = 0.2;    // seconds at the top
  double cascadeDelay = 0.02;  // seconds from one spike to the next

  void OnCreate() override;
  void ActivateDevice() override;

 private:
  void LayOutScrews();

  Ref<SceneObject> parent;     // of the spikes
  Ref<SpriteRenderer> baseSr;  // the box, which is as wide as the row
  Ref<SceneObject> screw;      // fastens the box; further screws are copies
};

class GroundSpike final : public Component {
 public:
  static void Describe(Type<GroundSpike>& type);

  double pushDistance = 1.746;

  void ActivateDevice(double delay);
  void OnContact(const Contact& contact) override;

 private:
  Ref<SceneObject> head;
  bool isCurrentlyActive = false;
  std::vector<const SceneObject*> collidedObjects;  // objects touched since the spike began to rise
};

}  // namespace quill
