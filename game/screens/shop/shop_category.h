// A button that opens one of the shop's lists. It is either a board on the start page, or a tab above the
// open list.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"

namespace quill {

class ShopCategory final : public Component {
 public:
  static void Describe(Type<ShopCategory>& type);

  Event<> chosen;  // not raised while locked: a tap then shows the reason

  void Lock();
  void ShowNewMark(bool on);
  void ShowAsOpenTab(bool on);  // only for tabs
  // Only for buttons on the start page: slides the button in from the right, or out again.
  void SlideIn(double delay) const;
  void SlideOut(double delay) const;
  void DrawAboveHint(bool above) const;  // draws the board above a hint's dark background, or as usual again

  void OnCreate() override;

 private:
  void ExplainLock();
  void Fly(double x, double scale, double delay) const;

  Ref<SceneObject> exclamationMark, lock;
  Ref<SceneObject> mark;  // shown on the tab of the open list
  Ref<SceneObject> unit;  // the visible part of a board, which slides in; null for tabs
  Ref<SceneObject> hint;  // explains why the list is locked
  int usualOrder = 0;     // canvas order of `unit`
  bool isLocked = false;
  bool isExplainingLock = false;
};

}  // namespace quill
