// Base of the pets that accompany the postman from stage to stage and do idle tricks. A subclass calls
// StartSkill when its help is due; the animation clip then calls ActivateSkill at the right moment.
#pragma once

#include "engine/object/singleton.h"
#include "game/play/player/pets/pet_tricks.h"
#include "game/profile/catalogue/game_item.h"

namespace quill {

class Animator;
class PlayerController;

class PetController : public PetTricks, public Singleton<PetController> {
 public:
  static void Describe(Type<PetController>& type);

  static void Spawn();    // call at the start of a level: creates the equipped pet, or the postman's duck
  static void Replace();  // replaces the pet after the player equipped another one
  // True if the pet can still attack or bring ammunition when the postman has none left. In that case the
  // level isn't lost yet.
  virtual bool CanHelpWithoutAmmo() const { return false; }

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 protected:
  virtual void StartSkill();
  virtual void ActivateSkill() {}
  void DestroyPet();  // lets the pet leave for good after its only action
  bool ReactsToTaps() const override { return isShown; }
  void PlaySound(const SoundName& sound) const;
  void DoTrick() override;
  void PlayTrickSound(int number) override;
  static void GiveShots(Weapon& weapon, int amount);  // does nothing if the postman doesn't carry the weapon

  Ref<Animator> anim;
  bool isShown = false;
  bool isGroundPet = false;  // follows the ground when it is dug away or restored

 private:
  void ShowPet();
  void Rejoice();
  void HidePet();
  void ShowSmoke();
  void FollowGround();
  void Vanish() { Object().Destroy(); }

  Vec2 scale;
  double standHeight = 0;  // y of the pet's place in this stage
  bool isLeavingForGood = false;
};

}  // namespace quill
