#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/object/world.h"
#include "engine/render/screen.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/widgets/even_texts.h"
#include "engine/widgets/slide_in.h"

namespace quill {
namespace {

class UiTest : public testing::Test {
 protected:
  void SetUp() override {
    World::Reset();
    Interface::Reset();
    Input::Reset();
    Screen::SetSize({1200, 600});  // two units per pixel
    canvas = &SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
  }
  void TearDown() override { World::Reset(); }

  UiFrame& Frame(const char* name, Vec2 at, Vec2 size, SceneObject* parent = nullptr) {
    SceneObject& object = SceneObject::Create(name, parent ? parent : canvas);
    object.SetLocalPosition(at);
    UiFrame& frame = object.Add<UiFrame>();
    frame.SetSize(size);
    return frame;
  }

  Button& AddButton(const char* name, Vec2 at, Vec2 size, SceneObject* parent = nullptr) {
    SceneObject& object = Frame(name, at, size, parent).Object();
    object.Add<Image>();
    return object.Add<Button>();
  }

  ScrollView& List(Vec2 at, Vec2 size) {
    UiFrame& view = Frame("View", {}, {400, 200});
    view.Object().Add<Image>();
    ScrollView& list = view.Object().Add<ScrollView>();
    list.content = Frame("Content", at, size, &view.Object());
    return list;
  }

  static void Wait(double seconds) {
    for (int i = 0; i < seconds * 50; ++i) RunFrame(0.02);
  }

  static void Tap(Vec2 at) {
    Input::FeedDown(0, at);
    Wait(0.1);
    Input::FeedUp(0, at);
    Wait(0.1);
  }

  // Drags from one point to another. A rest before the release prevents a flick.
  static void Pull(Vec2 from, Vec2 to, double rest = 0.1) {
    Input::FeedDown(0, from);
    for (int i = 1; i <= 5; ++i) {
      Input::FeedMove(0, Lerp(from, to, i / 5.0));
      RunFrame(0.02);
    }
    Wait(rest);
    Input::FeedUp(0, to);
    RunFrame(0.02);
  }

  bool Click(const char* name) {
    Vec2 pixels;
    if (!Interface::FindClickPoint(name, pixels, reason)) return false;
    const Vec2 fromTop{pixels.x, Screen::Size().y - pixels.y};
    Input::FeedDown(0, fromTop);
    Input::FeedUp(0, fromTop);
    for (int i = 0; i < 3; ++i) RunFrame(0.02);
    return true;
  }

  SceneObject* canvas = nullptr;
  std::string reason;
};

TEST_F(UiTest, UiFramesFollowTheirAnchorsAndSceneObjects) {
  UiFrame& corner = Frame("Corner", {-100, -50}, {80, 40});
  corner.SetAnchors({{1, 1}, {1, 1}});
  EXPECT_EQ(corner.Object().Position(), (Vec2{1150, 575}));
  corner.Object().SetLocalPosition(corner.Object().LocalPosition() + Vec2{10, 0});
  EXPECT_EQ(corner.Position(), (Vec2{-90, -50}));

  UiFrame& wide = Frame("Wide", {}, {-20, 30});
  wide.SetAnchors({{0, 0.5}, {1, 0.5}});
  wide.SetSizeBeyondAnchors({-20, 30});
  EXPECT_EQ(wide.Size(), (Vec2{2380, 30}));

  Screen::SetSize({800, 600});  // 4:3, so the canvas has 2133 by 1600 units
  RunFrame(0.02);
  EXPECT_NEAR(wide.Size().x, 2113, 0.01);
  EXPECT_NEAR(corner.Object().LocalPosition().y, 750, 0.5);
}

TEST_F(UiTest, ElementThatSlidesInStaysInItsCornerWhenTheScreenChanges) {
  UiFrame& settings = Frame("SettingsBtn", {-100, -50}, {80, 40});
  settings.SetAnchors({{1, 1}, {1, 1}});
  settings.Object().Add<SlideIn>();
  RunFrame(0.02);
  Screen::SetSize({800, 600});
  for (int i = 0; i < 30; ++i) RunFrame(0.02);
  EXPECT_EQ(settings.Position(), (Vec2{-100, -50}));
}

TEST_F(UiTest, ClickOnlyReachesUncoveredButtons) {
  int clicks = 0;
  Button& button = AddButton("BattleBtn", {0, 0}, {200, 100});
  button.clicked.Add(&button, [&] { ++clicks; });
  EXPECT_TRUE(Click("BattleBtn"));
  EXPECT_EQ(clicks, 1);

  SceneObject& overlay = Frame("Overlay", {}, {2400, 1200}).Object();
  overlay.Add<Image>();
  CanvasGroup& group = overlay.Add<CanvasGroup>();
  EXPECT_FALSE(Click("BattleBtn"));
  EXPECT_EQ(reason, "Overlay lies above it");
  group.blocksTouches = false;
  EXPECT_TRUE(Click("BattleBtn"));
  group.blocksTouches = true;
  group.interactable = false;
  group.alpha = 0;  // a transparent overlay blocks no touches
  EXPECT_TRUE(Click("BattleBtn"));
  EXPECT_EQ(clicks, 3);

  button.SetInteractable(false);
  EXPECT_FALSE(Click("BattleBtn"));
  EXPECT_EQ(reason, "it does not react");
  EXPECT_EQ(button.State(), ButtonState::Disabled);
}

TEST_F(UiTest, InvisibleButtonsIgnoreTaps) {
  int clicks = 0;
  Button& button = AddButton("OkBtn", {0, 0}, {200, 100});
  button.clicked.Add(&button, [&] { ++clicks; });
  CanvasGroup& group = button.Object().Add<CanvasGroup>();
  for (const int alpha : {0, 1}) {
    group.alpha = static_cast<float>(alpha);
    Input::FeedDown(0, Screen::Size() / 2);
    RunFrame(0.02);
    Input::FeedUp(0, Screen::Size() / 2);
    RunFrame(0.02);
    EXPECT_EQ(clicks, alpha);
  }
}

TEST_F(UiTest, TapOnAButtonDoesNotReachTheScene) {
  AddButton("PauseBtn", {0, 0}, {200, 100});
  const Vec2 onButton = Screen::Size() / 2, beside{1, 1};
  for (const int finger : {0, 7})  // the mouse, and a finger
    for (const Vec2 place : {onButton, beside}) {
      Input::FeedDown(finger, place);
      Input::FeedUp(finger, place);
      RunFrame(0.02);
      EXPECT_EQ(Input::PointerDownInScene(), place == beside) << "finger " << finger;
      for (int i = 0; i < 2; ++i) RunFrame(0.02);
    }
  for (const Vec2 place : {onButton, beside}) {
    Input::FeedDown(place == beside, place);
    RunFrame(0.02);
  }
  EXPECT_TRUE(Input::PointerDownInScene()) << "a thumb that rests on the button must not prevent aiming";
}

TEST_F(UiTest, AimingFingerDoesNotPressTheButtonItEndsOn) {
  constexpr int thumb = 0, other = 1;
  int clicks = 0;
  Button& button = AddButton("WeaponBtn", {0, 0}, {200, 100});
  button.clicked.Add(&button, [&] { ++clicks; });
  const auto touch = [](void (*feed)(int, Vec2), int finger, Vec2 at) {
    feed(finger, at);
    RunFrame(0.02);
  };
  const Vec2 onButton = Screen::Size() / 2, below = onButton + Vec2{0, 100};
  touch(Input::FeedDown, thumb, below);
  for (const auto feed : {Input::FeedDown, Input::FeedUp}) touch(feed, other, {1, 1});
  RunFrame(0.02);
  touch(Input::FeedMove, thumb, onButton);
  EXPECT_TRUE(Input::PointerDownInScene());
  touch(Input::FeedUp, thumb, onButton);
  EXPECT_EQ(clicks, 0);
}

TEST_F(UiTest, RestingThumbDoesNotBlockButtons) {
  Input::SetMultitouch(false);
  Frame("Map", {}, {1200, 600}).Object().Add<Image>();
  int clicks = 0;
  Button& button = AddButton("Button", {}, {100, 100});
  button.clicked.Add(&button, [&] { ++clicks; });
  const auto tap = [] {
    Input::FeedDown(1, Screen::Size() / 2);
    Input::FeedUp(1, Screen::Size() / 2);
    for (int i = 0; i < 40; ++i) RunFrame(0.02);
  };
  for (const int way : {0, 200}) {
    clicks = 0;
    Input::FeedDown(0, {300, 200});
    Input::FeedMove(0, {300.0 + way, 200});
    for (int i = 0; i < 2; ++i) RunFrame(0.02);
    tap();
    EXPECT_EQ(clicks, 0) << "the first tap must be ignored while another finger is down";
    tap();
    EXPECT_EQ(clicks, 1) << "the second tap must count, after the resting thumb has moved by " << way;
    Input::FeedUp(0, {300, 200});
    RunFrame(0.02);
  }

  Input::FeedDown(0, Screen::Size() / 2);
  RunFrame(0.02);
  RunFrame(0.7);  // a long frame, as on a slow phone, doesn't make the tap a long press
  Input::FeedDown(1, {300, 200});
  Input::FeedUp(0, Screen::Size() / 2);
  for (int i = 0; i < 2; ++i) RunFrame(0.02);
  EXPECT_EQ(clicks, 2);
}

// A player who quickly taps "Claim" three times must not press the button that takes its place.
TEST_F(UiTest, RepeatedTapsDoNotPressAButtonThatJustAppeared) {
  Button& first = AddButton("First", {0, 0}, {300, 100});
  Button& next = AddButton("Next", {0, 0}, {300, 100});
  AddButton("Other", {0, 300}, {300, 100});
  next.Object().SetActive(false);
  std::string presses;
  first.clicked.Add(&first, [&] {
    presses += 'f';
    first.Object().SetActive(false);
    next.Object().SetActive(true);
  });
  next.clicked.Add(&next, [&] { presses += 'n'; });
  Click("First");
  for (const double gap : {0.1, 0.3, 0.1}) {
    Wait(gap);
    Click("Next");
    EXPECT_TRUE(Interface::WasLastPressIgnored());
  }
  EXPECT_EQ(presses, "f");
  Wait(0.2);
  Click("Next");  // the button has been visible long enough
  EXPECT_FALSE(Interface::WasLastPressIgnored());
  EXPECT_EQ(presses, "fn");

  for (const bool tapsElsewhere : {false, true}) {
    first.Object().SetActive(true);
    next.Object().SetActive(false);
    Wait(1);
    Click("First");
    if (tapsElsewhere)
      EXPECT_TRUE(Click("Other")) << reason;
    else
      Wait(1);
    Click("Next");
  }
  EXPECT_EQ(presses, "fnfnfn");

  first.Object().SetActive(true);
  next.Object().SetActive(false);
  Wait(1);
  Click("First");
  RunFrame(0.7);  // the player saw nothing new during this long frame, so "Next" still counts as new
  Click("Next");
  EXPECT_EQ(presses, "fnfnfnf");

  next.leadsOn = true;
  for (const bool bothLeadOn : {false, true}) {
    first.leadsOn = bothLeadOn;
    first.Object().SetActive(true);
    next.Object().SetActive(false);
    Wait(1);
    Click("First");
    Click("Next");
    EXPECT_EQ(presses, bothLeadOn ? "fnfnfnfffn" : "fnfnfnff");
  }
}

TEST_F(UiTest, QuickTapsPressAButtonNearbyUnlessItHasJustAppeared) {
  Button& first = AddButton("First", {0, 0}, {60, 60});
  Button& second = AddButton("Second", {90, 0}, {60, 60});
  int presses = 0;
  first.clicked.Add(&first, [&] { second.Object().SetActive(true); });
  second.clicked.Add(&second, [&] { ++presses; });
  for (const bool comesUp : {false, true}) {
    second.Object().SetActive(!comesUp);
    Wait(1);
    for (const char* each : {"First", "Second", "Second"}) Click(each);
    EXPECT_EQ(presses, 2) << (comesUp ? "it has just come up" : "it was there");
  }
}

TEST_F(UiTest, BackKeyPressesTheTopmostBackButton) {
  std::string pressed;
  const auto add = [&](const char* name, SceneObject* parent) {
    Button& button = AddButton(name, {0, 0}, {100, 100}, parent);
    button.leadsBack = true;
    button.clicked.Add(&button, [&pressed, name] { pressed += name; });
  };
  add("screen ", nullptr);
  const auto goBack = [](const char* key) {
    Input::FeedKey(key);
    RunFrame(0.02);
  };
  goBack("Escape");
  EXPECT_EQ(pressed, "screen ");

  UiFrame& popup = Frame("Popup", {0, 0}, {1000, 800});
  popup.Object().Add<Image>();
  goBack("Escape");
  EXPECT_EQ(pressed, "screen ") << "the back key must not press a button behind a popup";
  add("popup ", &popup.Object());
  goBack("AC Back");
  EXPECT_EQ(pressed, "screen popup ");
  popup.Object().SetActive(false);
  goBack("AC Back");
  EXPECT_EQ(pressed, "screen popup screen ");
}

TEST_F(UiTest, WheelScrollsTheListUnderTheMouse) {
  ScrollView& list = List({0, -400}, {400, 1000});
  list.horizontal = false;
  EXPECT_NEAR(list.NormalizedPosition().y, 1, 1e-9);
  const auto turn = [](Vec2 at, double turns) {
    Input::FeedWheel(at, turns);
    Wait(2);
  };
  turn({100, 100}, -1);
  EXPECT_NEAR(list.NormalizedPosition().y, 1, 1e-9)
      << "the wheel must not scroll the list while the mouse is elsewhere";
  turn({600, 300}, -1);
  EXPECT_LT(list.NormalizedPosition().y, 0.8);
  turn({600, 300}, -100);
  EXPECT_NEAR(list.NormalizedPosition().y, 0, 1e-9);
  turn({600, 300}, 100);
  EXPECT_NEAR(list.NormalizedPosition().y, 1, 1e-9);
}

TEST_F(UiTest, DraggingAButtonScrollsTheListInsteadOfClicking) {
  ScrollView& list = List({300, 0}, {1000, 200});
  list.vertical = false;
  int clicks = 0;
  Button& button = AddButton("Item", {-400, 0}, {100, 100}, &list.content->Object());
  button.clicked.Add(&button, [&] { ++clicks; });
  EXPECT_NEAR(list.NormalizedPosition().x, 0, 1e-9);

  const Vec2 start{550, 300};
  Input::FeedDown(0, start);
  for (int i = 1; i <= 5; ++i) Input::FeedMove(0, start - Vec2{10.0 * i, 0});
  RunFrame(0.02);
  RunFrame(0.02);
  EXPECT_LT(list.content->Position().x, 260);
  EXPECT_NE(button.State(), ButtonState::Pressed);
  Input::FeedUp(0, start - Vec2{50, 0});
  const double released = list.content->Position().x;
  Wait(2);
  EXPECT_LT(list.content->Position().x, released);  // the list keeps gliding
  EXPECT_LE(list.NormalizedPosition().x, 1.001);    // the list stops at its edge
  EXPECT_EQ(clicks, 0);
}

// Thumbs move in arcs, so vertical drags are never quite vertical.
TEST_F(UiTest, DiagonalDragScrollsAListWithoutPressing) {
  ScrollView& list = List({}, {400, 9000});
  list.horizontal = false;
  std::vector<int> clicked;
  for (int i = -3; i <= 3; ++i) {
    Button& row = AddButton("Row", {0, 100.0 * i}, {400, 100}, &list.content->Object());
    row.clicked.Add(&row, [&clicked, i] { clicked.push_back(i); });
  }
  Pull({550, 300}, {630, 300});
  EXPECT_EQ(list.content->Position(), Vec2());
  Pull({550, 300}, {630, 250});
  EXPECT_GT(list.content->Position().y, 80);
  EXPECT_TRUE(clicked.empty());
  Tap({550, 300});  // right after the drag, at the point where it began
  EXPECT_EQ(clicked, std::vector{-1});
  Pull({550, 300}, {570, 300});  // a tap that slips a little
  EXPECT_EQ(clicked.size(), 2u);
}

TEST_F(UiTest, TouchStopsAMovingListWithoutPressing) {
  ScrollView& list = List({}, {9000, 200});
  list.vertical = false;
  int clicks = 0;
  Button& button = AddButton("Item", {}, {9000, 200}, &list.content->Object());
  button.clicked.Add(&button, [&] { ++clicks; });
  const auto x = [&] { return list.content->Position().x; };

  Pull({500, 300}, {575, 300}, 0);
  Wait(0.1);
  const double before = x();
  Wait(0.1);
  EXPECT_GT(x(), before + 10);
  const double touched = x();
  Tap({600, 300});
  EXPECT_EQ(x(), touched);
  EXPECT_EQ(clicks, 0);
  Tap({600, 300});
  EXPECT_EQ(clicks, 1);

  list.SetHorizontalPosition(0);
  Pull({500, 300}, {680, 300});
  Tap({600, 300});  // a tap while the list springs back
  EXPECT_EQ(clicks, 1);

  list.ScrollTo({0, 0}, 0.5);
  Wait(0.1);
  Tap({600, 300});
  EXPECT_EQ(clicks, 1);
  Wait(0.5);
  EXPECT_EQ(x(), 0);  // the list still arrives at its target
  list.ScrollTo({4000, 0}, 0.5);
  Pull({600, 300}, {500, 300});
  Wait(0.5);
  EXPECT_EQ(x(), 4000);
}

// On tablets, a list in the shop slides in where the button that opened it was. A quick second tap must not
// press an item of the list.
TEST_F(UiTest, NewListIgnoresATapWhereTheLastButtonWasTapped) {
  ScrollView& list = List({}, {9000, 200});
  int clicks = 0;
  Button& button = AddButton("Item", {}, {9000, 200}, &list.content->Object());
  button.clicked.Add(&button, [&] { ++clicks; });
  AddButton("Board", {}, {100, 100});
  Click("Board");
  World::FindObject("Board")->SetActive(false);
  for (int i = 10; i >= 0; --i) {
    list.Get<UiFrame>()->SetPosition({100.0 * i, 0});
    RunFrame(0.06);
  }
  Tap({610, 300});
  EXPECT_EQ(clicks, 0);
  Tap({700, 300});
  EXPECT_EQ(clicks, 1);
}

TEST_F(UiTest, AListFollowsTheLastOfTwoFingers) {
  ScrollView& list = List({}, {9000, 200});
  const auto move = [&](int finger, double to) {
    Input::FeedMove(finger, {to, 300});
    RunFrame(0.02);
    return list.content->Position().x;
  };
  Input::FeedDown(0, {520, 300});
  Input::FeedDown(1, {650, 300});
  RunFrame(0.02);
  move(0, 540);
  const double before = move(1, 670);
  EXPECT_EQ(move(0, 530), before);
  EXPECT_EQ(move(1, 680), before + 20);
}

TEST_F(UiTest, ListStaysWhereTheFingerRestedBeforeItsRelease) {
  ScrollView& list = List({}, {9000, 200});
  Pull({500, 300}, {620, 300});
  const double released = list.content->Position().x;
  EXPECT_GT(released, 100);
  Wait(1);
  EXPECT_EQ(list.content->Position().x, released);
}

// Touches are sampled 60 times a second, whatever the frame rate is.
TEST_F(UiTest, FlickDistanceDoesNotDependOnTheFrameRate) {
  ScrollView& list = List({}, {90000, 200});
  const auto flick = [&](int pictures) {
    const double before = list.content->Position().x;
    for (int touch = 0; touch < 400; ++touch) {
      if (touch == 0) Input::FeedDown(0, {500, 300});
      if (touch > 0 && touch <= 8) Input::FeedMove(0, {500 + 15.0 * touch, 300});
      if (touch == 8) Input::FeedUp(0, {620, 300});
      for (int i = touch * pictures / 60; i < (touch + 1) * pictures / 60; ++i) RunFrame(1.0 / pictures);
    }
    return list.content->Position().x - before;
  };
  const double usual = flick(60);
  EXPECT_GT(usual, 500);
  for (const int pictures : {20, 30, 120}) EXPECT_NEAR(flick(pictures), usual, usual / 10) << pictures;
}

TEST_F(UiTest, LayoutsPlaceTheirChildrenImmediately) {
  UiFrame& row = Frame("Row", {}, {500, 100});
  StackLayout& stack = row.Object().Add<StackLayout>();
  stack.spacing = 20;
  stack.padding = {10, 0, 10, 0};
  stack.align = LayoutAlign::MiddleCenter;
  UiFrame& first = Frame("First", {}, {100, 40}, &row.Object());
  UiFrame& second = Frame("Second", {}, {200, 60}, &row.Object());
  LayoutGroup::Rebuild(row.Object());
  EXPECT_EQ(first.Object().LocalPosition(), (Vec2{-110, 0}));
  EXPECT_EQ(second.Object().LocalPosition(), (Vec2{60, 0}));

  second.Object().Add<LayoutElement>().flexible = {1, 0};
  LayoutGroup::Rebuild(row.Object());
  EXPECT_EQ(second.Size(), (Vec2{360, 60}));
}

TEST_F(UiTest, FrozenFontSizeStaysWhenTheTextChanges) {
  Label& label = Frame("Label", {}, {300, 80}).Object().Add<Label>();
  label.SetFontSize(60);
  label.SetText("Short");
  EXPECT_EQ(label.FontSize(), 60);
  label.SetText("A good deal longer");
  const double chosen = label.FontSize();
  EXPECT_LT(chosen, 60);
  label.FreezeSize();
  label.SetText("Short");
  EXPECT_EQ(label.FontSize(), chosen);
  label.FreezeSize();
  EXPECT_EQ(label.FontSize(), 60) << "freezing the size again must allow the full size";
}

TEST_F(UiTest, LabelsOfEqualFontSizeShrinkUntilTheLongestFits) {
  canvas->Add<EvenTexts>();
  const auto add = [&](const char* text, double size) -> Label& {
    Label& label = Frame(text, {}, {300, 80}).Object().Add<Label>();
    label.SetFontSize(size);
    label.SetText(text);
    return label;
  };
  Label &title = add("Title", 65), &first = add("Short", 60), &second = add("A good deal longer", 60);
  RunFrame(0.02);
  EXPECT_LT(first.FontSize(), 60);
  EXPECT_EQ(first.FontSize(), second.FontSize());
  EXPECT_EQ(title.FontSize(), 65);  // only labels with the same configured font size shrink together

  second.SetText("Long");
  RunFrame(0.02);
  EXPECT_EQ(first.FontSize(), 60);
}

TEST_F(UiTest, GridFitsItsColumnsToTheScreen) {
  UiFrame& grid = Frame("Grid", {}, {});
  grid.SetAnchors({{0, 0.5}, {1, 0.5}});
  grid.SetSizeBeyondAnchors({-200, 100});
  grid.Object().Add<GridLayout>().cellSize = {500, 100};
  for (int i = 0; i < 8; ++i) Frame("Cell", {}, {}, &grid.Object());
  grid.Object().Add<ContentFitter>().fitWidth = true;
  for (const auto& [screen, width] : {std::pair{1200, 2000}, {1800, 3000}, {1200, 2000}}) {
    Screen::SetSize({static_cast<double>(screen), 600});
    for (int i = 0; i < 3; ++i) RunFrame(0.02);
    EXPECT_EQ(grid.Size().x, width) << screen;
  }
}

}  // namespace
}  // namespace quill
