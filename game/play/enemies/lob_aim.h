// Ballistics for enemies that lob their shots: finds the launch speed at which a shot lands on the postman.
// `hitProbabilities` decides which shots hit; the others land short of him or beyond him.
#pragma once

#include <optional>
#include <vector>

#include "engine/assets/names.h"
#include "engine/data/vec2.h"
#include "engine/object/type.h"

namespace quill {

class Component;
class Pencil;
class SceneObject;

struct LobAim {
  enum class Landing { ByChance, OnTarget, Beside, Short, Far };

  static void Describe(Type<LobAim>& type);

  TemplateName projectile;
  double projectileSize = 1;
  double sizeOfShootingParabola = 25;  // how far above the postman to aim if nothing is in the way

  double maxShootingForce = 60;
  double projectileGravScale = 1;  // must match `gravityScale` in the shot's template, or shots fall short
  std::vector<int> hitProbabilities{100};  // percent for each shot in turn; the last value repeats
  double accuracyError = 1;                // largest speed error of a shot that hits
  double missVariantionPositive = 4, missVariantionNegative = -4;  // largest speed error of a miss
  bool isFlat = false;  // if set, every miss has the largest speed error

  int shotCount = 1;      // number of the next shot
  int volleyAmmount = 1;  // shots in the next volley

  // Creates a shot and lobs it at the postman. Returns null if he isn't there.
  SceneObject* Shoot(Vec2 muzzle, int damage, Component& owner, Landing landing = Landing::ByChance);
  // Does the same as `Shoot`, for a gun whose barrel already points along `line`.
  SceneObject* ShootAlong(Vec2 line, Vec2 muzzle, int damage, Component& owner,
                          Landing landing = Landing::ByChance);
  // Fires volleys of one, two and three shots in turn. Only the first shot of a volley can hit; the others
  // land beyond and short of the postman.
  void ShootVolley(Vec2 muzzle, int damage, Component& owner);
  static Vec2 OffsetToPlayer(Vec2 from);  // to the postman's chest; zero while there is no postman
  // The height above the postman at which to aim so that nothing blocks the shot.
  double AimHeightAbovePostman(Vec2 muzzle, Landing landing = Landing::OnTarget) const;
  // Decides whether the next shot hits, and counts it. For enemies that fire several shots at once.
  Landing ChooseLanding();

  // Returns the launch speed along `direction`. `offset` leads from the muzzle to the target. With
  // `ByChance`, this decides at random whether the shot hits, and counts the shot.
  double CalculateForce(Vec2 offset, Vec2 direction, Landing landing = Landing::ByChance);

  void DrawDebug(Pencil& pencil, Vec2 muzzle, double arc) const;  // debug drawing of a shot that hits

 private:
  double SpeedToHit(Vec2 offset, Vec2 line) const;
  double SpeedToOvershoot(Vec2 offset, Vec2 line) const;
  std::optional<double> SpeedToFallShort(Vec2 offset, Vec2 line) const;
  bool DoHitTarget();
};

}  // namespace quill
