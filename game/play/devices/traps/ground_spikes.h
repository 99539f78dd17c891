// A row of forks in a box in the ground. They rise one after the other, wait, and sink back.
#pragma once

#include "game/play/devices/traps/striking_trap.h"

namespace quill {

class SpriteRenderer;

class GroundSpikes final : public StrikingTrap {
 public:
  static void Describe(Type<GroundSpikes>& type);

  int spikesCount = 3;
  double distance = 1.24;      // from fork to fork
  double standByTime = 0.2;    // seconds at the top
  double cascadeDelay = 0.02;  // from one to the next

  void OnCreate() override;
  void ActivateDevice() override;

 private:
  void LayOutScrews();

  Ref<SceneObject> parent;     // of the forks
  Ref<SpriteRenderer> baseSr;  // the box, as wide as the row
  Ref<SceneObject> screw;      // that holds it; further ones are copies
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
  std::vector<const SceneObject*> collidedObjects;  // in this stroke
};

}  // namespace quill
