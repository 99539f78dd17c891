// Base class of the controllers of menus, maps and levels. Fades the scene's controls out behind popups, and
// leads to other scenes.
//
//   class WorldMapManager final : public SceneMenu { … };
#pragma once

#include <functional>
#include <vector>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "game/base/open_scene.h"

namespace quill {

class CanvasGroup;

class SceneMenu : public Component {
 public:
  static void Describe(Type<SceneMenu>& type);
  static SceneMenu* Current();  // the open scene's menu; null if it has none

  // Keeps the menu hidden until all such ScopedHolds are released. `onComplete` always runs: when the fade
  // ends, or at once if the menu is already hidden.
  [[nodiscard]] ScopedHold HideMenu(std::function<void()> onComplete = {});
  virtual bool IsMenuShown() const { return !hidden; }

  // Controls disabled here stay disabled when popups open and close.
  void SetControlsEnabled(bool enabled);

  // Opens another scene. Blocks all input until it is open.
  virtual void LoadScene(Scene scene);
  bool IsLeavingScene() const { return static_cast<bool>(inputBlock); }

  void OnCreate() override;

 protected:
  void StartLeavingScene();
  virtual void OnMenuSwitched(bool /*shown*/) {}  // called before the fade

  Ref<CanvasGroup> menuCanvas;                // contains the controls
  std::vector<Ref<SceneObject>> menuToHide;   // canvas groups and sprites that fade with the controls
  std::vector<Ref<SceneObject>> menuEffects;  // inactive while the menu is hidden

 private:
  struct Part {
    Ref<Fadeable> target;
    float alpha;  // the opacity when fully shown
  };

  void SetMenuFadedOut(bool out);
  void CollectParts();

  RefCountedFlag hidden;
  ScopedHold inputBlock;  // blocks input while the player leaves the scene
  bool areControlsEnabled = true;
  double opacity = 1;
  std::vector<Part> parts;
  std::vector<std::function<void()>> waiting;  // callbacks for the end of the running fade
  Tween fade;
};

}  // namespace quill
