#include "game/ui/panels/ui_effects.h"

#include <gtest/gtest.h>

#include "engine/object/world.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/widgets/flexible_grid_layout.h"
#include "engine/widgets/snap_scroll.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class UIEffectsTest : public GameTest {
 protected:
  void SetUp() override {
    GameTest::SetUp();
    canvas = &SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
  }
  UiFrame& Frame(const char* name, Vec2 size, SceneObject* parent = nullptr) {
    UiFrame& frame = SceneObject::Create(name, parent ? parent : canvas).Add<UiFrame>();
    frame.SetSize(size);
    return frame;
  }
  SceneObject* canvas = nullptr;
};

TEST_F(UIEffectsTest, APanelOpenedWhileItClosesStaysOpen) {
  SceneObject& panel = Frame("Panel", {400, 300}).Object();
  CanvasGroup& group = panel.Add<CanvasGroup>();
  const ScopedHold pause = Time::Stop();  // panels also open and close while the game is paused
  bool hasClosed = false;
  UIEffects::PanelCloseTransition(panel,
                                  {.onComplete = [&] { hasClosed = true; }, .independentUpdate = true});
  Play(0.3);
  EXPECT_FALSE(group.interactable);  // the panel is invisible by now
  UIEffects::PanelOpenTransition(panel, {.independentUpdate = true});
  Play(0.7);
  EXPECT_TRUE(panel.ActiveSelf() && group.interactable);
  EXPECT_EQ(panel.LocalScale(), (Vec2{1, 1}));
  EXPECT_EQ(group.alpha, 1);
  EXPECT_FALSE(hasClosed);

  UIEffects::PanelCloseTransition(
      panel, {.onComplete = [&] { hasClosed = true; }, .oldScale = {2, 2}, .independentUpdate = true});
  Play(0.7);
  EXPECT_FALSE(panel.ActiveSelf());
  EXPECT_EQ(panel.LocalScale(), (Vec2{2, 2}));
  EXPECT_TRUE(hasClosed);
}

TEST_F(UIEffectsTest, CellsOfAFlexibleGridShareItsWidth) {
  UiFrame& frame = Frame("Grid", {1000, 500});
  UiFrame& cell = Frame("Cell", {1, 1}, &frame.Object());
  FlexibleGridLayout& grid = frame.Object().Add<FlexibleGridLayout>();
  grid.constraint = GridConstraint::FixedColumns;
  grid.constraintCount = 4;
  grid.padding = {20, 0, 20, 0};
  grid.spacing = {20, 20};
  LayoutGroup::Rebuild(frame.Object());
  EXPECT_EQ(cell.Size(), (Vec2{225, 225}));
}

TEST_F(UIEffectsTest, PagesTurnOneByOneAndStopAtTheEnds) {
  UiFrame& view = Frame("View", {100, 100});
  ScrollView& scroll = view.Object().Add<ScrollView>();
  UiFrame& content = Frame("Content", {300, 100}, &view.Object());
  scroll.content = content;
  for (int i = 0; i < 6; ++i) Frame("Item", {50, 100}, &content.Object());
  SnapScroll& pages = view.Object().Add<SnapScroll>();
  pages.itemsPerPage = 2;
  Play(0.1);
  pages.ScrollTo(7);
  EXPECT_EQ(pages.currentPage, 0);
  pages.ScrollRight();
  Play(0.7);
  EXPECT_NEAR(scroll.NormalizedPosition().x, 0.5, 1e-6);
  pages.ScrollToImediate(2);
  EXPECT_NEAR(scroll.NormalizedPosition().x, 1, 1e-6);
}

}  // namespace
}  // namespace quill
