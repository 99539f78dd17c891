// Connects two girders with a fixed joint, shown as a gear, until the gear is hit. Belongs on the girder with
// the FixedJoint.
#pragma once

#include <vector>

#include "engine/object/component.h"

namespace quill {

class DestructibleSprite;
class FixedJoint;

class DestructibleConnection final : public Component {
 public:
  void OnStart() override;

 private:
  using Pieces = std::vector<Ref<DestructibleSprite>>;

  Vec2 Anchor() const;
  void ListenToConnectedBeam();
  void CheckBeams();
  void DisconnectIfJointIsCut(const DestructibleSprite& beam, Rect hole);
  // After this girder has split: moves the joint to the piece under the gear.
  void PassJointOn(const Pieces& pieces);
  // After the other girder has split: connects the joint to that girder's piece under the gear.
  void Follow(const Pieces& pieces);
  void Disconnect();

  Ref<FixedJoint> joint;
  Ref<SceneObject> gear;
};

}  // namespace quill
