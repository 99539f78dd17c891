// The push of an explosion: for a moment, a force that drives everything in a circle away from its middle.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class BlastController final : public Component {
 public:
  static void Describe(Type<BlastController>& type);

  // Makes one that works at once. Each body's force varies by up to `variation`.
  static BlastController* Spawn(Vec2 position, double radius, double magnitude, double lifetime,
                                double variation = 0);

  void Setup(double radius, double magnitude, double lifetime, double variation = 0);
  double Radius() const { return radius; }

  void OnPhysicsStep() override;

 private:
  void Push() const;

  double radius = 0;
  double magnitude = 0;  // below zero it pulls
  double variation = 0;
  double lifetime = 0;
  double counter = 0;     // seconds left
  bool doInvert = false;  // turns once into a pull twice as strong
};

}  // namespace quill
