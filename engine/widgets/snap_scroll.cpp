#include "engine/widgets/snap_scroll.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"

namespace quill {

COMPONENT(SnapScroll);

namespace {

constexpr double turnTime = 0.6;
constexpr double shortestPull = 0.2;  // seconds; a shorter touch is a tap or a swipe
constexpr double tolerance = 0.01;

}  // namespace

void SnapScroll::Describe(Type<SnapScroll>& type) {
  type.AddFields<&SnapScroll::currentPage, &SnapScroll::itemsPerPage, &SnapScroll::rightButton,
                 &SnapScroll::leftButton>();
  type.AddMethods<&SnapScroll::ScrollTo, &SnapScroll::ScrollBTN>();
}

void SnapScroll::OnStart() {
  scrollRect = Get<ScrollView>();
  swipeManager = Get<SwipeManager>();
  SetupPositions();
  if (rightButton) rightButton->clicked.Add(this, [this] { ScrollBTN(1); });
  if (leftButton) leftButton->clicked.Add(this, [this] { ScrollBTN(-1); });
  ShowHideButtons();
  if (!swipeManager) return;
  swipeManager->OnSwipeLeft.Add(this, &SnapScroll::ScrollRight);
  swipeManager->OnSwipeRight.Add(this, &SnapScroll::ScrollLeft);
}

void SnapScroll::SetupPositions() {
  positions.clear();
  if (!scrollRect || !scrollRect->content) return;
  const int items = static_cast<int>(scrollRect->content->Object().Children().size());
  const int pages = items / std::max(1, itemsPerPage);
  for (int i = 0; i < pages; ++i) positions.push_back(pages > 1 ? static_cast<double>(i) / (pages - 1) : 0);
}

bool SnapScroll::TurnToPage(int position) {
  if (positions.empty()) SetupPositions();
  if (position < 0 || position >= static_cast<int>(positions.size())) return false;
  scrollRect->Stop();
  Tween::KillAll(Object());
  currentPage = position;
  return true;
}

void SnapScroll::ScrollTo(int position) {
  if (!TurnToPage(position)) return;
  Tween::Value(this, scrollRect->NormalizedPosition().x, positions[position], turnTime, [this](double x) {
    scrollRect->SetHorizontalPosition(x);
  }).With(Ease::OutExpo);
  pageChanged.Raise(position);
  ShowHideButtons();
}

void SnapScroll::ScrollToImediate(int position) {
  if (!TurnToPage(position)) return;
  scrollRect->SetHorizontalPosition(positions[position]);
  pageChanged.Raise(position);
  ShowHideButtons();
}

void SnapScroll::ScrollBTN(int direction) {
  isButton = true;
  Scroll(direction);
}

void SnapScroll::ShowHideButtons() {
  if (rightButton) rightButton->Object().SetActive(currentPage + 1 < static_cast<int>(positions.size()));
  if (leftButton) leftButton->Object().SetActive(currentPage > 0);
}

void SnapScroll::OnFrame() {
  if (positions.empty()) return SetupPositions();
  const bool wasButton = std::exchange(isButton, false);
  const auto hasPulled = [](const Touch& each) {
    return each.phase == TouchPhase::Ended && Time::ClampedRealNow() - each.startedAt >= shortestPull;
  };
  if (wasButton || (swipeManager && swipeManager->isInTimeThreshold)) return;
  if (std::ranges::any_of(Input::Touches(), hasPulled)) Snap();
}

void SnapScroll::Snap() {
  const double beyond = scrollRect->NormalizedPosition().x - positions[currentPage];
  const int next = currentPage + (beyond > tolerance ? 1 : beyond < -tolerance ? -1 : 0);
  ScrollTo(std::clamp(next, 0, static_cast<int>(positions.size()) - 1));
}

}  // namespace quill
