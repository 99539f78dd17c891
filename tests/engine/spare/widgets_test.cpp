#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/render/screen.h"
#include "engine/spare/visibility_controller.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace quill {
namespace {

class WidgetsTest : public testing::Test {
 protected:
  WidgetsTest() {
    World::Reset();
    Screen::SetSize({1600, 1200});
  }
  ~WidgetsTest() override { World::Reset(); }

  SceneObject& Make(const char* children) {
    const Json text = {{"fields", {{"UiFrame", Json::object()}, {"Canvas", Json::object()}}},
                       {"children", Json::parse(children)}};
    read = std::make_unique<Template>("canvas", text, [](std::string_view) { return nullptr; });
    EXPECT_EQ(read->ErrorCount(), 0);
    SceneObject& canvas = Instantiate(*read);
    RunFrame(0.02);
    return canvas;
  }

  std::unique_ptr<Template> read;
};

TEST_F(WidgetsTest, CountsCornersOfAUiFrameInsideTheScreen) {
  UiFrame& frame = *Make(R"({ "Box": { "fields": { "UiFrame": {} } } })").Find("Box")->Get<UiFrame>();
  struct Case {
    Vec2 at, size;
    int corners;
  };
  for (const Case& each : {Case{{0, 0}, {200, 200}, 4},
                           {{-1066, 0}, {200, 200}, 2},  // half outside the left edge
                           {{0, 0}, {9000, 9000}, 1},    // covers the screen, with its corners outside
                           {{0, 0}, {9000, 50}, 1},      // crosses the screen
                           {{-3000, 0}, {200, 200}, 0},
                           {{0, 3000}, {9000, 50}, 0}}) {
    frame.SetPosition(each.at);
    frame.SetSize(each.size);
    EXPECT_EQ(CountCornersVisibleFrom(frame, nullptr), each.corners) << each.at.x << " " << each.size.x;
  }
}

TEST_F(WidgetsTest, ElementOutsideTheScreenIsNotDrawn) {
  const SceneObject& canvas = Make(R"({ "Box": { "fields": { "Image": {}, "VisibilityController": {} } } })");
  SceneObject& box = *canvas.Find("Box");
  for (const bool isInside : {true, false, true}) {
    box.Get<UiFrame>()->SetPosition({isInside ? 0.0 : 5000.0, 0});
    RunFrame(0.02);
    EXPECT_EQ(box.Get<Image>()->Enabled(), isInside);
  }
}

TEST_F(WidgetsTest, AnElementKeepsItsShareOfTheWidth) {
  const SceneObject& canvas = Make(R"({ "Box": { "scale": 0.5, "fields": { "RectTransformAdjust": {} } } })");
  // The template's scale of 0.5 is meant for 2:1 screens, but this screen is 4:3.
  EXPECT_DOUBLE_EQ(canvas.Find("Box")->LocalScale().x, 0.75);
}

TEST_F(WidgetsTest, HeadingIsHiddenWithTheLastOfItsLines) {
  const SceneObject& canvas = Make(R"({
    "Heading": { "fields": { "ActivateIfAnyActive": { "_anyOf": ["One", "Other"] } } }, "One": {}, "Other": {} })");
  const SceneObject& heading = *canvas.Find("Heading");
  canvas.Find("One")->SetActive(false);
  RunFrame(0.02);
  EXPECT_TRUE(heading.ActiveSelf());
  canvas.Find("Other")->SetActive(false);
  RunFrame(0.02);
  EXPECT_FALSE(heading.ActiveSelf());
}

TEST_F(WidgetsTest, AllPicturesOfAButtonTakeItsTint) {
  const SceneObject& canvas = Make(R"({ "Button": {
    "fields": { "Image": {}, "MultiGraphicButton": { "look": "Tint", "fadeTime": 0, "_graphic": ["Button/Icon"] } },
    "children": { "Icon": { "fields": { "Image": {} } } } } })");
  Button& button = *canvas.Find("Button")->Get<Button>();
  for (const bool on : {false, true}) {
    button.SetInteractable(on);
    RunFrame(0.02);
    EXPECT_EQ(canvas.Find("Button/Icon")->Get<Image>()->color, button.Get<Image>()->color);
    EXPECT_EQ(button.Get<Image>()->color == Color(), on);
  }
}

}  // namespace
}  // namespace quill
