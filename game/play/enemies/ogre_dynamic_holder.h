// The body under a giant. Kills the giant when it tips over or falls.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Body;
class EnemyController;

class OgreDynamicHolder final : public Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;

 private:
  bool HasFooting() const;
  void KillEnemy();

  Ref<Body> rb;
  Ref<EnemyController> enemy;
  bool hasDied = false;
};

}  // namespace quill
