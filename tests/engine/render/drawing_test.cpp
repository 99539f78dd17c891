// Draws small scenes and checks their pixels.
#include <gtest/gtest.h>

#include <fstream>
#include <thread>

#include "engine/frame.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/render/line_renderer.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/page_file.h"
#include "engine/render/screen.h"
#include "engine/render/solid_area.h"
#include "engine/render/sorting_group.h"
#include "engine/render/sprite_mask.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/texture.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/solid_panel.h"

namespace quill {

namespace {

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

// Draws in screen coordinates, as a canvas does.
class Panel : public Renderer {
 public:
  Rect Bounds() const override { return {{0, 0}, {20, 20}}; }
  void Draw(DrawList& list) const override { list.DrawRect(Bounds(), {}, blue); }
  bool IsInScreenSpace() const override { return true; }
};

TEST(SpritesTest, ReskinReplacesSpritesWithThoseOfAnotherSheet) {
  const auto sized = [](int side) { return std::make_shared<Texture>(Picture{side, side, {}}); };
  const Sprite& post = *Sprites::Set("wood/post", sized(1), 1);
  const Sprite& peg = *Sprites::Set("wood/peg", sized(2), 1);
  Sprites::Set("stone/post", sized(3), 1);
  Sprites::Set("iron/post", sized(4), 1);

  Sprites::Reskin("wood", "stone");
  EXPECT_EQ(post.Size().x, 3);
  EXPECT_EQ(peg.Size().x, 2);  // "stone" has no peg
  Sprites::Reskin("wood", "iron");
  EXPECT_EQ(post.Size().x, 4);
  Sprites::Reskin("wood", "wood");
  EXPECT_EQ(post.Size().x, 1);
}

}  // namespace

// The camera shows 20 by 10 units on 200 by 100 pixels.
class DrawingTest : public testing::Test {
 protected:
  void SetUp() override {
    Time::Reset();
    World::Reset();
    Physics::Reset();
    if (!Screen::Open({.width = 200, .height = 100, .hidden = true})) GTEST_SKIP() << "nothing to draw on";
    camera = &SceneObject::Create("Camera").Add<Camera>();
    camera->size = 5;
  }
  void TearDown() override { World::Reset(); }

  // A sprite of 4 by 4 units whose left half is white and whose right half is black.
  static const Sprite* Halves() {
    Picture picture{4, 4, {}};
    for (int i = 0; i < 16; ++i)
      for (const int channel : {0, 1, 2, 3}) picture.pixels.push_back(channel == 3 || i % 4 < 2 ? 255 : 0);
    return Sprites::Set("halves", std::make_shared<Texture>(picture), 1);
  }

  static SpriteRenderer& Put(Vec2 at, const Color& color = {}, int order = 0, SceneObject* parent = nullptr) {
    SceneObject& object = SceneObject::Create("Sprite", parent);
    object.SetPosition(at);
    auto& renderer = object.Add<SpriteRenderer>();
    renderer.sprite = Halves();
    renderer.color = color;
    renderer.order = order;
    return renderer;
  }

  // Returns the colors at these points of the world, one letter each: r, g, b, w (white) or . (black).
  std::string Look(std::initializer_list<Vec2> points) const {
    const Picture picture = Screen::Capture();
    std::string seen;
    for (const Vec2 point : points) {
      const Vec2 pixel = camera->ToScreen(point);
      const std::size_t row = static_cast<std::size_t>(picture.height - 1 - std::floor(pixel.y));
      const auto* at = &picture.pixels[4 * (row * picture.width + static_cast<std::size_t>(pixel.x))];
      const int bits = (at[0] > 127) + 2 * (at[1] > 127) + 4 * (at[2] > 127);
      seen += ".rg?b??w"[bits];
    }
    return seen;
  }

  Camera* camera = nullptr;
};

TEST_F(DrawingTest, SpritesAreRotatedMirroredAndTiled) {
  SpriteRenderer& plain = Put({-7, 0});
  Put({-2, 0}).flipX = true;
  Put({3, 0}).Object().SetAngle(90);  // the white half is at the bottom
  SpriteRenderer& tiled = Put({8, 0});
  tiled.mode = SpriteMode::Tiled;
  tiled.size = {2, 8};
  EXPECT_EQ(Look({{-8, 0}, {-6, 0}}), "w.");
  EXPECT_EQ(Look({{-3, 0}, {-1, 0}}), ".w");
  EXPECT_EQ(Look({{3, -1}, {3, 1}}), "w.");
  EXPECT_EQ(Look({{8, 3.5}, {8, -3.5}, {9.5, 0}}), "ww.");
  EXPECT_EQ(plain.Bounds(), (Rect{{-9, -2}, {-5, 2}}));
}

TEST_F(DrawingTest, LightingAddsBrightEdgesAndShade) {
  SceneObject& figure = SceneObject::Create("Figure");
  figure.Add<SortingGroup>().order = 2;
  Put({0, 0}, red, -5, &figure);
  Put({0, 0}, red, 5, &figure);
  Put({6, 0}, {}, 1);
  camera->lighting = {
      .rimLitDrawOrders = {2, 3}, .rimColor = green, .toLight = {-1, 1}, .shades = {{{{0, 1}, blue}}}};
  EXPECT_EQ(Look({{-2.5, 0}, {-1, 2.5}, {-1, 0}}), "ggr");  // the bright edge lies behind the whole figure
  EXPECT_EQ(Look({{5, 0}, {3.5, 0}}), "b.");
  for (SpriteRenderer* part : figure.GetAllInChildren<SpriteRenderer>())
    part->material = {Shader::Dissolve, 0};
  EXPECT_EQ(Look({{-2.5, 0}, {-1, 0}}), "..") << "a dissolved sprite must have no bright edge";
}

TEST_F(DrawingTest, SortingGroupHasItsOwnShadeAndRim) {
  camera->size = 0.5;  // zooms in, because rims are thin
  SceneObject& figure = SceneObject::Create("Figure");
  auto& group = figure.Add<SortingGroup>();
  Put({0, 0}, {}, 0, &figure).Object().SetLocalScale({0.1, 0.1});
  Put({0.1, 0}, {}, 0, &figure).Object().SetLocalScale({0.1, 0.1});
  const auto places = {Vec2{-0.24, 0}, {-0.1, 0}, {0.05, 0}, {0.34, 0}};
  EXPECT_EQ(Look(places), ".ww.");
  group.shade = blue;
  group.rim = red;
  EXPECT_EQ(Look(places), "rbbr") << "there must be no rim between the parts of the figure";
}

TEST_F(DrawingTest, GlowIsAdditive) {
  Put({0, 0}, red);
  Put({0, 0}, green).material = {Shader::Glow, 0};
  EXPECT_EQ(Look({{-1, 0}}), "g");
  Put({0, 0}, blue).material = {Shader::Glow, 1};
  Put({0, 0}, red).material = {Shader::Glow, 1};
  EXPECT_EQ(Look({{-1, 0}}), "w");
}

TEST_F(DrawingTest, DrawOrderDependsOnOrderThenOnPositionInTheTree) {
  SceneObject& group = SceneObject::Create("Group");
  auto& sorting = group.Add<SortingGroup>();
  Put({0, 0}, red, 100, &group);
  SpriteRenderer& other = Put({0, 0}, green, 1);
  const Vec2 here{-1, 0};
  EXPECT_EQ(Look({here}), "g");  // the order of the sorting group counts, not that of its sprites
  sorting.order = 2;
  EXPECT_EQ(Look({here}), "r");
  other.order = 2;
  EXPECT_EQ(Look({here}), "g");  // with equal orders, the later one in the tree is in front
  other.Object().SetSiblingIndex(0);
  EXPECT_EQ(Look({here}), "r");
  group.SetActive(false);
  EXPECT_EQ(Look({here}), "g");
  other.Object().SetParent(&group, true);
  EXPECT_EQ(Look({here}), ".");
}

TEST_F(DrawingTest, NothingIsDrawnBehindASolidArea) {
  Put({0, 0}, red, 1).flipX = true;
  Put({-4, 0}, green, 3);
  auto& solid = SceneObject::Create("Ground").Add<SolidArea>();
  solid.area = {{0.5, -1}, {9, 1}};
  solid.order = 2;
  EXPECT_EQ(Look({{0.2, 0}, {1, 0}, {1, 1.5}, {1, -1.5}}), "r.rr");
  EXPECT_EQ(Look({{-5, 0}}), "g");
  solid.order = 0;
  EXPECT_EQ(Look({{1, 0}}), "r");
}

TEST_F(DrawingTest, MaterialsAffectOnlyTheirSprite) {
  Put({-7, 0}).material = {Shader::Dissolve, 0};
  Put({-2, 0}).material = {Shader::Dissolve, 1, red};
  Put({3, 0}).material = {Shader::Flash, 1, green};
  Put({8, 0}).material = {Shader::Fill, 0.5};
  EXPECT_EQ(Look({{-8, 0}, {-3, 0}, {4, 0}, {7, 1}, {7, -1}}), ".wg.w");
}

TEST_F(DrawingTest, MasksApplyWithinTheirOrderRange) {
  SceneObject& object = SceneObject::Create("Mask");
  auto& mask = object.Add<SpriteMask>();
  mask.sprite = Halves();
  mask.customRange = true;
  mask.frontOrder = 5;
  SpriteRenderer& inside = Put({-2, 0}, red, 5);
  inside.maskInteraction = MaskInteraction::VisibleInside;
  SpriteRenderer& outside = Put({2, 0}, {}, 5);
  outside.maskInteraction = MaskInteraction::VisibleOutside;
  Put({-8, 0}, green, 6);
  EXPECT_EQ(Look({{-3, 0}, {-2.5, 0}, {1, 0}, {-9, 0}}), "...g");
  outside.Object().SetPosition({3.5, 0});
  EXPECT_EQ(Look({{2.5, 0}}), "w");
  inside.flipX = true;
  EXPECT_EQ(Look({{-1, 0}, {-3, 0}}), "r.");
  mask.frontOrder = 4;
  EXPECT_EQ(Look({{-1, 0}}), ".");

  mask.frontOrder = 5;
  object.Add<SortingGroup>();  // limits the mask to sprites of this group
  EXPECT_EQ(Look({{-1, 0}}), ".");
  inside.Object().SetParent(&object);
  EXPECT_EQ(Look({{-1, 0}}), "r");
}

TEST_F(DrawingTest, SolidAreasAsWideAsTheViewAreMerged) {
  for (const auto& [bottom, top, order] : {std::tuple{-4, 0, 5}, std::tuple{0, 4, 10}}) {
    auto& solid = SceneObject::Create("Hills").Add<SolidArea>();
    solid.area = {Vec2(-20, bottom), Vec2(20, top)};
    solid.order = order;
  }
  const std::initializer_list<Vec2> below{{-5, -1}, {-5, 1}, {3, -1}, {3, 1}};
  Put({-4, 0}, red, 4);
  Put({4, 0}, green, 5);
  EXPECT_EQ(Look(below), "..g.");  // a SolidArea hides what is behind it, but draws nothing itself
  Put({-4, 0}, red, 10);
  EXPECT_EQ(Look(below), "rrg.");
}

TEST_F(DrawingTest, MeshesAndLinesAreDrawnAndClipped) {
  auto& mesh = SceneObject::Create("Mesh").Add<MeshRenderer>();
  mesh.Object().SetPosition({-5, 0});
  mesh.SetParts({{.sprite = Halves(),
                  .vertices = {{0, 0, 0, 0}, {3, 0, 0, 1}, {0, 3, 0.1f, 0}},
                  .indices = {0, 1, 2}}});
  mesh.color = red;
  auto& line = SceneObject::Create("Line").Add<LineRenderer>();
  line.points = {{0, 0}, {0, 4}, {5, 4}};
  line.startWidth = line.endWidth = 1;
  line.SetColor(green);
  EXPECT_EQ(Look({{-4.5, 0.5}, {-2.5, 2.5}, {0.3, 2}, {0.9, 2}, {3, 4.3}}), "r.g.g");

  DrawList list;
  list.Begin({{0, 0}, {100, 100}});
  list.PushClip({{10, 10}, {20, 20}});
  list.PushClip({{15, 0}, {100, 100}});
  list.DrawRect({{16, 12}, {18, 14}}, {}, red);  // fully inside the clips
  list.DrawRect({{0, 0}, {12, 100}}, {}, red);   // outside the clips
  EXPECT_EQ(list.TriangleCount(), 2);
  list.DrawRect({{-5, -5}, {5, 5}}, Affine::From({15, 15}, 45, {1, 1}),
                red);  // a diamond, clipped to a hexagon
  EXPECT_EQ(list.TriangleCount(), 2 + 4);
}

// If only one of two neighboring triangles were cut, its new vertex on the common edge would leave holes
// there.
TEST(DrawListTest, CuttingOffOccludedPartsLeavesNoHolesBetweenTriangles) {
  DrawList list;
  list.Begin({{0, 0}, {100, 100}});
  list.SetOccludedArea({{0, 0}, {100, 10}});
  // Only the last corner lies far inside the occluded area.
  const std::vector<MeshVertex> corners{{0, 100}, {0, 9}, {30, 100}, {30, 5}};
  const std::vector<std::uint16_t> triangles{0, 1, 2, 1, 2, 3};
  list.DrawMesh(Texture::White(), corners, triangles, {{0, 5}, {30, 100}}, {}, red);
  EXPECT_EQ(list.TriangleCount(), 2 + 1);
}

TEST_F(DrawingTest, CamerasDrawTheirLayersAlsoIntoTextures) {
  Put({-2, 0}, red).Object().SetLayer(5);
  auto& second = SceneObject::Create("Second").Add<Camera>();
  second.size = 5;
  second.layers = 1 << 5;
  second.target = std::make_shared<Texture>(40, 40);
  second.background = {0, 0, 0, 0};
  SpriteRenderer& picture = Put({5, 0});
  picture.sprite = Sprites::Set("camera picture", second.target, 10);
  camera->layers = ~(1u << 5);
  // The second camera sees 10 by 10 units. Its picture is drawn on a sprite of 4 by 4 units.
  EXPECT_EQ(Look({{-3, 0}, {4, 0.5}, {4, 1.5}, {6, 0}}), ".r..");

  camera->Object().SetPosition({3, 1});
  camera->Object().SetAngle(30);
  const Vec2 point{2, -3}, back = camera->ToWorld(camera->ToScreen(point));
  EXPECT_NEAR(Distance(point, back), 0, 1e-9);
  EXPECT_EQ(camera->ToScreen({3, 1}), (Vec2{100, 50}));
}

TEST_F(DrawingTest, ScreenPanelsCoverTheWorldAndAreMeasuredInPixels) {
  Put({-8, -3}, red, 9999);
  SceneObject::Create("Panel").Add<Panel>();
  EXPECT_EQ(Look({{-9.5, -4.5}, {-9.5, -2}}), "br");
}

TEST_F(DrawingTest, SolidPanelHidesTheWorldOnlyWhileItIsOpaque) {
  Put({0, 0}, red);
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  auto& group = canvas.Add<CanvasGroup>();
  SceneObject& panel = SceneObject::Create("Panel", &canvas);
  panel.Add<UiFrame>().SetSize({480, 240});
  panel.Add<Image>().color = blue;
  panel.Add<SolidPanel>();
  EXPECT_EQ(Look({{-1, 0}, {-1, 1.8}}), "br");
  panel.Get<UiFrame>()->SetSize({9999, 240});
  EXPECT_EQ(Look({{-1, 0}, {-1, 1.8}}), "br");
  group.alpha = 0.3f;
  EXPECT_EQ(Look({{-1, 0}}), "r");
  group.alpha = 1;
  canvas.Get<Canvas>()->SetEnabled(false);
  EXPECT_EQ(Look({{-1, 0}}), "r");
}

TEST_F(DrawingTest, ABarKeepsItsRoundEndUntilItIsEmpty) {
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  SceneObject& bar = SceneObject::Create("Bar", &canvas);
  bar.Add<UiFrame>().SetSize({960, 240});
  Sprite round = *Halves();
  round.sliceLeft = round.sliceRight = 1;
  auto& image = bar.Add<Image>();
  image.sprite = &round;
  for (const auto& [fill, end] : {std::pair{0.01, "w"}, {0.0, "."}}) {
    image.fill = fill;
    EXPECT_EQ(Look({{-3.9, 0}}), end) << fill;
  }
}

TEST_F(DrawingTest, FullScreenColorNeedsNoTriangles) {
  Put({0, 0}, red);
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  const auto add = [&](Vec2 at, Vec2 size, const Color& color) {
    SceneObject& element = SceneObject::Create("Element", &canvas);
    element.Add<UiFrame>().SetSize(size);
    element.SetLocalPosition(at);
    element.Add<Image>().color = color;
  };
  add({-600, 0}, {240, 240}, red);
  add({}, {9999, 9999}, blue.WithAlpha(0.6f));
  add({600, 0}, {240, 240}, red);
  EXPECT_EQ(Look({{-1, 0}, {0, 4}, {-5, 0}, {5, 0}}), "bbbr");

  DrawList list;
  list.Begin({{0, 0}, {100, 100}});
  list.DrawRect({{0, 0}, {100, 100}}, {}, red);
  EXPECT_EQ(list.TriangleCount(), 0);
  list.DrawRect({{0, 0}, {100, 99}}, {}, red);
  EXPECT_EQ(list.TriangleCount(), 2);
}

TEST_F(DrawingTest, BodiesAreDrawnInterpolated) {
  SpriteRenderer& flying = Put({-8, 0});
  auto& body = flying.Object().Add<Body>();
  body.SetGravityScale(0);
  body.SetVelocity({100, 0});
  RunFrame(Time::physicsStep * 2.5);  // two steps, and half the time to the third
  EXPECT_NEAR(flying.Object().Position().x, -4, 0.01);
  EXPECT_EQ(Look({{-7.1, 0}, {-6.9, 0}, {-5.1, 0}, {-4.9, 0}}), ".ww.");
}

TEST_F(DrawingTest, AnUnknownSpriteIsLoggedOnceAndDrawsNothing) {
  const int errors = Log::ErrorCount();
  Put({0, 0}).sprite = Sprites::Find("no/such/sprite");
  Put({0, 0}).sprite = Sprites::Find("no/such/sprite");
  EXPECT_LE(Log::ErrorCount(), errors + 1);
  EXPECT_EQ(Look({{0, 0}}), ".");
}

TEST_F(DrawingTest, AtlasPageOfSpritesOutsideTheViewIsNotLoaded) {
  const auto page = std::make_shared<Texture>(4, 4, "nowhere.zst");
  Put({1000, 0}).sprite = Sprites::Set("far away", page, 1);
  EXPECT_EQ(Look({{0, 0}}), ".");
  EXPECT_TRUE(page->HasRowsToLoad());
}

TEST_F(DrawingTest, AtlasPageCanBePreloadedAndIsReloadedAfterUnloading) {
  const std::vector<std::uint8_t> pixels(4 * 4 * 4, 255);
  const auto file = std::filesystem::path(testing::TempDir()) / "ahead.zst";
  std::ofstream(file, std::ios::binary) << PageFile::Pack(pixels.data(), 4, 4);
  const auto page = std::make_shared<Texture>(4, 4, file);
  Put({}).sprite = Sprites::Set("ahead", page, 1);
  EXPECT_TRUE(page->HasRowsToLoad());
  Sprites::Preload(camera->Object().Root());
  EXPECT_TRUE(
      page->HasRowsToLoad());  // Preload() only loads the sprites of the given object and its children
  for (SceneObject* each : World::Roots()) Sprites::Preload(*each);
  for (int i = 0; i < 1000 && page->HasRowsToLoad(); ++i) {
    RunFrame(0.02);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_FALSE(page->HasRowsToLoad());
  EXPECT_EQ(Look({{0, 0}}), "w");

  page->FreeIfIdle();  // the page stays, since it has just been drawn
  EXPECT_FALSE(page->HasRowsToLoad());
  page->FreeIfIdle();
  EXPECT_TRUE(page->HasRowsToLoad());
  EXPECT_EQ(Look({{0, 0}}), "w") << "the page must be loaded again when its sprite is drawn";
  std::filesystem::remove(file);
}

TEST_F(DrawingTest, ScreenshotIsCompleteWhileTexturesLoadGradually) {
  constexpr int width = 1024, height = 1536;  // more than is loaded per frame
  const std::vector<std::uint8_t> pixels(std::size_t{4} * width * height, 255);
  const auto file = std::filesystem::path(testing::TempDir()) / "large.zst";
  std::ofstream(file, std::ios::binary) << PageFile::Pack(pixels.data(), width, height);
  Put({}).sprite = Sprites::Set("large", std::make_shared<Texture>(width, height, file), 200);
  Texture::SetLoadsGradually(true);
  EXPECT_EQ(Look({{0, 3}, {0, -3}}), "ww");
  Texture::SetLoadsGradually(false);
  std::filesystem::remove(file);
}

TEST_F(DrawingTest, TexturesAreRestoredWhenTheWindowIsReopened) {
  Put({0, 0});
  SceneObject::Create("Panel").Add<Panel>();
  const Picture before = Screen::Capture();
  Screen::Close();
  Screen::Open({.width = 200, .height = 100, .hidden = true});
  EXPECT_EQ(Screen::Capture().pixels, before.pixels);
}

}  // namespace quill
