// Divides a horizontal scroll view into pages, which are turned by arrows, swipes and drags.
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
  bool TurnToPage(int position);  // false if there is no such page
  void Snap();

  Ref<ScrollView> scrollRect;
  Ref<SwipeManager> swipeManager;
  std::vector<double> positions;  // normalized scroll position of each page, 0 to 1
  bool isButton = false;          // an arrow was clicked, so this touch must not snap to a page
};

}  // namespace quill
