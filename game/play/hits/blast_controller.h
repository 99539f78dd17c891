// Applies an explosion's force: for a short time, it pushes all bodies within a circle away from its center.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class BlastController final : public Component {
 public:
  static void Describe(Type<BlastController>& type);

  // Creates an active blast. Each body's force varies randomly by up to `variation`. Null if the template is
  // missing.
  static BlastController* Spawn(Vec2 position, double radius, double magnitude, double lifetime,
                                double variation = 0);

  void Setup(double radius, double magnitude, double lifetime, double variation = 0);
  double Radius() const { return radius; }

  void OnPhysicsStep() override;

 private:
  void Push() const;

  double radius = 0;
  double magnitude = 0;  // negative values pull
  double variation = 0;
  double lifetime = 0;
  double counter = 0;     // seconds left
  bool doInvert = false;  // after a moment, reverses once into a pull of twice the strength
};

}  // namespace quill
