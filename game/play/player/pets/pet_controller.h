// The animal beside the postman. It comes with him to every stage, plays when nothing happens, and helps in
// its own way: a kind says when its help is due, and its clip calls ActivateSkill at the right moment.
#pragma once

#include "engine/object/one.h"
#include "game/play/player/pets/pet_tricks.h"
#include "game/profile/catalogue/game_item.h"

namespace quill {

class Animator;
class PlayerController;

class PetController : public PetTricks, public One<PetController> {
 public:
  static void Describe(Type<PetController>& type);

  static void Spawn();    // the player's own, or else the postman's duck, at the beginning of a level
  static void Relieve();  // by another one that he has got since
  // Fights on, or brings shots, when the postman has none left.
  virtual bool HelpsTheEmptyHanded() const { return false; }

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 protected:
  virtual void StartSkill();
  virtual void ActivateSkill() {}
  void DestroyPet();  // its one deed is done
  bool IsShown() const override { return isShown; }
  void PlaySound(const SoundName& sound) const;
  void DoTrick() override;
  void PlayTrickSound(int number) override;
  static void GiveShots(Weapon& weapon, int amount);  // for a weapon that he has with him

  Ref<Animator> anim;
  bool isGroundPet = false;  // where he stands may be dug away

 private:
  void ShowPet();
  void Rejoice();
  void HidePet();
  void LeaveCloud();
  void KeepToGround();
  void Vanish() { Object().Destroy(); }

  Vec2 scale;
  bool isShown = false;
  bool hasLeft = false;
};

}  // namespace quill
