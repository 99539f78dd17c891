// Turns a horizontal scroll view into pages, which arrows, swipes and drags turn.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"
#include "engine/widgets/swipe_manager.h"

namespace quill {

class SnapScroll final : public Component {
 public:
  static void Describe(Type<SnapScroll>& type);

  int currentPage = 0;
  int itemsPerPage = 1;
  Ref<Button> rightButton, leftButton;
  Event<int> pageChanged;

  void ScrollTo(int position);
  void ScrollToImediate(int position);
  void Scroll(int direction) { ScrollTo(currentPage + direction); }
  void ScrollBTN(int direction);
  void ScrollLeft() { Scroll(-1); }
  void ScrollRight() { Scroll(1); }
  void SetupPositions();
  void ShowHideButtons();

  void OnStart() override;
  void OnFrame() override;

 private:
  bool TurnTo(int position);  // false where there is no such page
  void Snap();

  Ref<ScrollView> scrollRect;
  Ref<SwipeManager> swipeManager;
  std::vector<double> positions;  // where the view stands at each page, 0 to 1
  bool isButton = false;          // the finger that leaves now was on an arrow
};

}  // namespace quill
