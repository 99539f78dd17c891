// The way to one of the shop's lists: a board on its front, or a tab above the open list.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"

namespace quill {

class ShopCategory final : public Component {
 public:
  static void Describe(Type<ShopCategory>& type);

  Event<> chosen;  // while it is locked, a tap only tells why

  void SetLocked();
  void SetNew(bool on);
  void SetOpen(bool on);  // a tab
  // A board flies in from the right, and away again.
  void Come(double delay) const;
  void Go(double delay) const;
  void StandOut() const;  // above the dimming of a hint

  void OnCreate() override;

 private:
  void ShowWhy();
  void Fly(double x, double scale, double delay) const;

  Ref<SceneObject> exclamationMark, lock;
  Ref<SceneObject> mark;  // covers the open tab
  Ref<SceneObject> unit;  // the board itself
  Ref<SceneObject> hint;  // why it is locked
  bool isLocked = false;
  bool isTelling = false;
};

}  // namespace quill
