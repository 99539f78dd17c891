#include "game/play/course/mage_woman.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/course/level_course.h"
#include "game/play/enemies/fly_apart.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/structures/wreck.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/panels/speech.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(MageWoman);
COMPONENT(FrostCage);
COMPONENT(FrostCannon);

namespace {

constexpr double closeUpSize = 9, closeUpTime = 8.5;
constexpr double rescueTime = 6;  // the player continues only after the woman has teleported away
constexpr double healingTime = 1;
constexpr double oneHit = 0.3;  // seconds; all damage of one explosion counts as one hit

}  // namespace

// --- The woman

void MageWoman::Describe(Type<MageWoman>& type) {
  type.AddChildReferences<&MageWoman::speech>();
  type.AddClipMethods<&MageWoman::Kiss, &MageWoman::ThankYou, &MageWoman::Teleport,
                      &MageWoman::TeleportFinish>();
}

void MageWoman::OnStart() {
  if (LevelCourse::WasWonBefore()) Object().Destroy();  // the woman was rescued in an earlier run
}

void MageWoman::Free() {
  GetInChildren<Animator>()->SetTrigger("free");
  LevelCourse::Instance()->rescueTime = rescueTime;
  CameraController::ZoomPosition(Object().Position() + Vec2{0, 5}, closeUpSize, closeUpTime);
}

void MageWoman::Kiss() { SoundManager::PlayOnce("Mage_Kiss"_sound); }
void MageWoman::Teleport() { SoundManager::PlayPausable("Mage_Teleportation"_sound); }

void MageWoman::ThankYou() {
  speech->Say("00MYHERO", "You are my hero!");
  SoundManager::PlayOnce("Mage_Thank_You"_sound);
}

// --- The ice

void FrostCage::Describe(Type<FrostCage>& type) {
  type.AddFields<&FrostCage::cageHealth, &FrostCage::cageSprites, &FrostCage::pieces, &FrostCage::woman,
                 &FrostCage::CenterOfBody>();
}

HitResult FrostCage::Damage(const DamageArgs& hit) {
  if (hit.DoesNoDamage()) return HitResult::Ignored;
  if (isDead || Time::Now() < vulnerableFrom) return HitResult::Stopped;
  vulnerableFrom = Time::Now() + oneHit;
  SoundManager::PlayOnce("Ice_Cracked"_sound);
  if (World::Find<FrostCannon>()) {
    ShowCracks(1);
    Invoke(&FrostCage::ShowHealth, healingTime);
  } else if (--cageHealth > 0) {
    ShowHealth();
  } else {
    DestroyCage();
  }
  return HitResult::Stopped;
}

void FrostCage::ShowCracks(int number) {
  for (int i = 0; i < static_cast<int>(cageSprites.size()); ++i)
    cageSprites[i]->color = Color().WithAlpha(i == number ? 1 : 0);
}

void FrostCage::DestroyCage() {
  ShowHealth();
  for (SceneObject* piece : std::vector(pieces->Children())) {
    piece->SetActive(true);
    Wreck{.push = Random::PointInUnitCircle() * 12, .spin = Random::Range(-700.0, 700.0)}.Release(*piece);
  }
  for (Collider* each : Object().GetAll<Collider>()) each->SetEnabled(false);
  BlastController::Spawn(Object().Position(), 7, 600, 0.14);
  if (woman) woman->Free();
  isDead = true;
  enemyDied.Raise();
}

// --- The cannon

void FrostCannon::Describe(Type<FrostCannon>& type) { type.AddFields<&FrostCannon::cannonHealth>(); }

void FrostCannon::OnStart() {
  if (LevelCourse::WasWonBefore()) Object().Destroy();
}

HitResult FrostCannon::Damage(const DamageArgs& hit) {
  if (hit.DoesNoDamage()) return HitResult::Ignored;
  if (--cannonHealth > 0) return HitResult::Stopped;
  for (Body* part : Get<Figure>()->Limbs()) part->Object().SetLayer(Layer::deadBody);
  FlyApart(Object());
  Object().Destroy(5);
  Destroy();
  return HitResult::Stopped;
}

}  // namespace quill
