// What the controllers of the menus and maps have in common: controls that fade away behind popups and come
// back, and a way to another scene.
//
//   class WorldMapManager final : public SceneMenu, public One<WorldMapManager> { … };
#pragma once

#include <functional>
#include <vector>

#include "engine/object/hold.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "game/base/open_scene.h"

namespace quill {

class CanvasGroup;

class SceneMenu : public Component {
 public:
  static void Describe(Type<SceneMenu>& type);
  static SceneMenu* Current();  // the open scene's; nothing where it has none

  // It stays away as long as anybody holds it so. Whoever waits until it is gone always hears of it.
  [[nodiscard]] Hold HideMenu(std::function<void()> onComplete = {});
  virtual bool IsMenuShown() const { return !hidden; }

  // Dead controls stay so, whatever opens and closes over them.
  void SetAlive(bool alive);

  // He can press nothing from then on.
  virtual void LoadScene(Scene scene);
  bool IsBeingLeft() const { return static_cast<bool>(veil); }

  void OnCreate() override;

 protected:
  void StartLeaving();
  virtual void OnMenuSwitched(bool /*shown*/) {}  // before the fade

  Ref<CanvasGroup> menuCanvas;                // holds the controls
  std::vector<Ref<SceneObject>> menuToHide;   // fade with them: canvas groups, and figures of the world
  std::vector<Ref<SceneObject>> menuEffects;  // switched off as long as the menu is hidden

 private:
  struct Part {
    Ref<Faded> target;
    float alpha;  // at rest
  };

  void Switch(bool isHidden);
  void CollectParts();

  Held hidden;
  Hold veil;  // while he leaves
  bool isAlive = true;
  double shownShare = 1;
  std::vector<Part> parts;
  std::vector<std::function<void()>> waiting;  // for the end of the running fade
  Tween fade;
};

}  // namespace quill
