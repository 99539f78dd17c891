// The postman: he gets ready, gets hurt, dies and comes back. How he aims, what he carries, how he moves and
// what his limbs do are components beside this one.
#pragma once

#include "engine/object/hold.h"
#include "engine/object/type.h"
#include "game/play/level/postman.h"

namespace quill {

class Animator;
class Collider;
class PlayerAim;
class PlayerBody;
class PlayerDynamicHolder;
class PlayerLoadout;
class PlayerMoves;
struct Loadout;
struct Pet;
struct Weapon;

class PlayerController final : public Postman {
 public:
  static void Describe(Type<PlayerController>& type);

  // The animator knows these by number. With a weapon at the hip, minigunIdle and what follows take the
  // places of idle and what follows.
  enum class EntryState { walk, run, jump, revive, jumpMinigun, reviveMinigun };
  enum class State { idle, victory1, victory2, victory3, exit1, exit2, exit3, minigunIdle };

  static int PoseWith(const Weapon* weapon, State pose);  // the animator's number
  static constexpr double VictoryTime(State pose) { return pose == State::victory1 ? 3.4 : 1.65; }  // seconds

  Ref<PlayerAim> aim;
  Ref<PlayerLoadout> loadout;
  Ref<PlayerBody> body;
  Ref<PlayerMoves> moves;

  int defaultPlayerHP = 100;
  int healthPoints = 0;
  int startingHp = 0;
  Held GOD_MODE;             // takes no damage and cannot die
  bool isRespawned = false;  // came back from the dead
  bool halfHp = false;       // and only half of him
  EntryState entryState = EntryState::run;

  static const Pet* Helper();  // nobody has one in the tower
  void SetupPetParams();       // health, the pet's share included
  void AddArmorHealth(int amount);
  void ReceiveDamage(int damage, Vec2 from, Component* enemy = nullptr) override;
  void ReceiveDamage(const Collider& bodyPart, Vec2 from, int damage, Component* enemy) override;
  void Heal();
  void HealAmount(int amount);
  bool HasLessThanHalfHp() const { return startingHp >= 2 * healthPoints; }

  // The stage is his: he takes no harm before he stands ready on the next, and shoots once he is free again.
  void Rest();
  void BeFree() { busy.Release(); }
  void ComeBack(const Loadout& kept, bool withHalfHp);  // as the new figure in the dead one's place
  void ShowState(State pose);                           // in the active weapon's own manner
  PlayerDynamicHolder* Holder() const;                  // none in death

  void OnCreate() override;
  void OnStart() override;

 private:
  void Init();
  void Die(Vec2 from);
  void GetReady();
  void DisableGodMode();

  // --- Called by the clips
  void CanShoot();
  void ReviveCompleted();

  Ref<Animator> anim;
  Hold busy;                 // with something else than shooting
  Hold passage, protection;  // unhurt from stage to stage, and while his new life is young
};

}  // namespace quill
