// Welds a girder to another one, at a gear, until a hole reaches that. It stands beside the joint.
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
  void CheckGear(const DestructibleSprite& beam, Rect hole);
  void HandOver(const Pieces& pieces);  // of this girder
  void Follow(const Pieces& pieces);    // of the other one
  void LetGo();

  Ref<FixedJoint> joint;
  Ref<SceneObject> gear;
};

}  // namespace quill
