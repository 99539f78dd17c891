#include "game/play/course/shop_keeper.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/base/open_scene.h"
#include "game/play/course/level_course.h"
#include "game/play/level/level_events.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/panels/speech.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ShopKeeper);

namespace {

constexpr double freeingDelay = 2, rescueTime = 4, unlockDelay = 0.4, lockFallTime = 0.5, closeUpTime = 3;
constexpr Vec2 closeUp{188.4, -4.3};
constexpr double closeUpSize = 7;

}  // namespace

void ShopKeeper::Describe(Type<ShopKeeper>& type) {
  type.AddChildReferences<&ShopKeeper::speech>();
  type.AddClipMethods<&ShopKeeper::ChangeState, &ShopKeeper::OpenCage, &ShopKeeper::OpenSound,
                      &ShopKeeper::SayHelp, &ShopKeeper::SaySaveMe>();
}

void ShopKeeper::OnStart() {
  anim = GetInChildren<Animator>();
  if (!ScenesLoader::IsInLevel()) return anim->SetBool("map", true);
  if (LevelCourse::WasWonBefore()) return Object().Destroy();  // the shopkeeper was rescued in an earlier run
  LevelCourse::Instance()->rescueTime = rescueTime;
  LevelEvents::stageCleared.Add(this, [this] {
    // The shopkeeper is inactive during earlier stages.
    if (Object().ActiveInHierarchy()) Invoke(&ShopKeeper::Free, freeingDelay);
  });
}

void ShopKeeper::OnFrame() { anim->SetInteger("state", state); }

void ShopKeeper::ChangeState() {
  if (!isFree) state = static_cast<State>(Random::cosmetic.Range(wave, openCage));
}

// --- Calls for help

void ShopKeeper::SayHelp() {
  if (!isFree) speech->Say("00000089", "Heeeelp!!");
}

void ShopKeeper::SaySaveMe() {
  if (!isFree) speech->Say("00000090", "Save Me");
}

// --- Rescue

void ShopKeeper::Free() {
  Invoke(&ShopKeeper::UnlockCage, unlockDelay);
  CameraController::ZoomPosition(closeUp, closeUpSize, closeUpTime);
  SoundManager::PlayOnce("Unlock_Locker"_sound);
}

void ShopKeeper::UnlockCage() {
  state = openCage;
  isFree = true;
  Invoke(&ShopKeeper::DropLock, lockFallTime);
}

void ShopKeeper::DropLock() { SoundManager::PlayOnce("Metal_Hit"_sound); }
void ShopKeeper::OpenSound() { SoundManager::PlayOnce("Open_Door"_sound); }

}  // namespace quill
