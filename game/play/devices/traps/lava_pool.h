// Lava in a hole of the earth. It keeps its level: where a blast opens a bank, it flows into the crater.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class LavaPool final : public Component {
 public:
  static void Describe(Type<LavaPool>& type);

  void OnCreate() override;
  void OnDestroy() override;
  void OnStart() override;

 private:
  void Flow();
  double ShoreTo(int side) const;
  bool IsOpenAt(double x) const;
  void Fill(double left, double right, double down);

  double width = 12;  // of the hole that was dug for it
  Rect area;          // in the world
};

}  // namespace quill
