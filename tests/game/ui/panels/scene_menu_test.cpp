#include "game/ui/panels/scene_menu.h"

#include "engine/object/template.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/canvas_group.h"
#include "tests/game/game_test.h"

namespace quill {

class PlainMenu final : public SceneMenu {};
COMPONENT(PlainMenu);

class SceneMenuTest : public GameTest {
 protected:
  // Creates a menu with controls, a half-transparent figure and sparks.
  SceneMenuTest() {
    const Template menu("Menu", Json::parse(R"({
      "fields": { "PlainMenu": { "menuCanvas": "Controls", "menuToHide": ["Figure"], "menuEffects": ["Sparks"] } },
      "children": {
        "Controls": { "fields": { "CanvasGroup": {} } },
        "Figure": { "children": { "Head": { "fields": { "SpriteRenderer": { "color": "#ffffff80" } } } } },
        "Sparks": {}
      } })"),
                        {});
    Instantiate(menu);
    controls = World::Find<CanvasGroup>();
    head = World::Find<SpriteRenderer>();
    sparks = World::FindObject("Sparks");
  }

  CanvasGroup* controls;
  SpriteRenderer* head;
  SceneObject* sparks;
};

TEST_F(SceneMenuTest, MenuIsHiddenWhileAnyHoldExists) {
  SceneMenu* menu = SceneMenu::Current();
  const float headAlpha = head->Alpha();
  ScopedHold hold = menu->HideMenu();
  ScopedHold second = menu->HideMenu();
  EXPECT_FALSE(menu->IsMenuShown() || sparks->ActiveSelf() || controls->interactable);
  Play(0.1);
  EXPECT_NEAR(head->Alpha() / headAlpha, controls->alpha, 1e-5);
  Play(0.2);
  EXPECT_EQ(controls->alpha, 0);

  hold.Release();
  Play(0.3);
  EXPECT_FALSE(menu->IsMenuShown());
  second.Release();
  Play(0.3);
  EXPECT_TRUE(menu->IsMenuShown() && sparks->ActiveSelf() && controls->interactable);
  EXPECT_EQ(controls->alpha, 1);
  EXPECT_EQ(head->Alpha(), headAlpha);
}

TEST_F(SceneMenuTest, CallbackRunsWhenTheMenuIsHidden) {
  int ends = 0;
  const auto count = [&] { ++ends; };
  SceneMenu* menu = SceneMenu::Current();
  const ScopedHold first = menu->HideMenu(count), second = menu->HideMenu(count);
  EXPECT_EQ(ends, 0);
  Play(0.3);
  EXPECT_EQ(ends, 2);
  const ScopedHold third = menu->HideMenu(count);
  EXPECT_EQ(ends, 3);
}

TEST_F(SceneMenuTest, DisabledControlsStayDisabledAfterAPopup) {
  SceneMenu* menu = SceneMenu::Current();
  menu->SetControlsEnabled(false);
  menu->HideMenu().Release();
  Play(0.5);
  EXPECT_TRUE(menu->IsMenuShown() && !controls->interactable);
  menu->SetControlsEnabled(true);
  EXPECT_TRUE(controls->interactable);
}

}  // namespace quill
