#include "game/play/player/skills/thunder_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/render/camera.h"
#include "engine/terrain/ground.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/lightning_bolt_controller.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/hits/damage_args.h"
#include "game/play/hits/explosion.h"
#include "game/play/hits/shelter.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/level/lightning_rod.h"
#include "game/play/level/postman.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/structures/building_material.h"
#include "game/play/structures/metal_barricade.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ThunderController);

namespace {

// The enemy or battering ram that an object belongs to, or null.
SceneObject* OwnerOf(SceneObject& part) {
  SceneObject* owner = &part;
  while (owner && !owner->Get<Enemy>() && owner->tag != Tags::BatteringRam) owner = owner->Parent();
  return owner;
}

// Possible targets besides enemies: pieces of structures, barrels, metal parts and explosives.
std::vector<SceneObject*> Targets() {
  std::vector<SceneObject*> things = SkillActivator::BreakableObjects();
  const LevelProgression* level = LevelProgression::Instance();
  if (!level) return things;
  for (const Body* each : level->InCurrentStage<Body>()) {
    SceneObject& thing = each->Object();
    const bool isMeant = thing.Get<MetalDestructible>() || thing.Get<Explosion>();
    if (isMeant && thing.ActiveInHierarchy() && std::ranges::count(things, &thing) == 0)
      things.push_back(&thing);
  }
  return things;
}

// Chooses the kind first, each with the same probability. Otherwise, one barrel among forty planks would
// hardly ever be hit.
void KeepRandomKind(std::vector<SceneObject*>& things) {
  std::vector<Tag> kinds;
  for (const SceneObject* each : things)
    if (std::ranges::count(kinds, each->tag) == 0) kinds.push_back(each->tag);
  const Tag kind = RandomValue(kinds);
  std::erase_if(things, [kind](const SceneObject* each) { return each->tag != kind; });
}

}  // namespace

void ThunderController::Describe(Type<ThunderController>& type) {
  type.AddFields<&ThunderController::strikesOnGround, &ThunderController::strikesOnEnemies,
                 &ThunderController::strikesOnObjects, &ThunderController::timeBetweenThunders,
                 &ThunderController::playerSaveRadius, &ThunderController::blastRadius,
                 &ThunderController::blastForce, &ThunderController::blastLifetime>();
}

void ThunderController::OnCreate() { strike = SkillActivator::strikes.Acquire(); }

void ThunderController::OnStart() {
  if (const Pet* pet = PlayerController::ActivePet()) {
    const int storms = 1 + pet->extraStorms;
    for (int* each : {&strikesOnGround, &strikesOnEnemies, &strikesOnObjects}) *each *= storms;
    timeBetweenThunders = timeBetweenThunders / storms;
  }
  if (const Camera* camera = Camera::Main())
    Object().SetPosition({camera->Object().Position().x, camera->View().max.y});
  AlertEnemies();
  SoundManager::PlayPausable("Thunder_Storm"_sound);
  LevelEvents::stagePassed.Add(this, &ThunderController::Stop);
  Start(Thunder());
}

Routine ThunderController::Thunder() {
  using Deed = void (ThunderController::*)();
  std::vector<Deed> deeds(strikesOnGround, &ThunderController::HitGround);
  deeds.insert(deeds.end(), strikesOnEnemies, &ThunderController::HitEnemy);
  deeds.insert(deeds.end(), strikesOnObjects, &ThunderController::HitRandomObject);
  while (!deeds.empty()) {
    co_await Seconds(Random::Range(timeBetweenThunders.x, timeBetweenThunders.y));
    const auto next = deeds.begin() + Random::Range(0, static_cast<int>(deeds.size()));
    const Deed deed = *next;
    deeds.erase(next);
    (this->*deed)();
  }
}

// Compares only x: a bolt falls vertically, whatever the height of the postman's position.
bool ThunderController::IsFarFromPostman(Vec2 place) const {
  const Postman* player = Postman::Instance();
  return !player || std::abs(place.x - player->Object().Position().x) >= playerSaveRadius;
}

void ThunderController::Bolt(Vec2 target, bool pushes) const {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const Vec2 sky{target.x, camera->View().max.y};
  const double height = sky.y - target.y, reach = Shelter::FreeDistance(sky, {0, -1}, height);
  target.y = sky.y - reach;
  Shelter::ShowImpact(target);
  SceneObject &cloud = SceneObject::Create("Cloud"), &end = SceneObject::Create("ThunderEnd");
  cloud.SetPosition(sky);
  end.SetPosition(target);
  Assets::Instantiate("LightningBolt"_template)->Get<LightningBoltController>()->Init(cloud, end);
  Assets::Instantiate("LightningExplosion"_template, {.position = target});
  SoundManager::PlayOnce("Lightning_Strike"_sound);
  if (!pushes) return;
  constexpr double above = 1;  // above the shield: at its surface, the blast would ignite barrels inside
  if (reach < height) target.y += above;
  BlastController::Spawn(target, blastRadius, blastForce, blastLifetime);
}

void ThunderController::HitGround() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const Rect view = camera->View();
  Vec2 target{Random::Range(view.min.x, view.max.x), view.min.y};
  // Mirrors the position to the other side of the view.
  if (!IsFarFromPostman(target)) target.x = view.min.x + view.max.x - target.x;
  if (!IsFarFromPostman(target)) return;
  const Physics::Hit ground = Physics::Ray({target.x, view.max.y}, {0, -1}, view.Size().y,
                                           {.layers = Layer::allGround, .triggers = false});
  if (ground) target = ground.point;
  Bolt({target.x, std::max(target.y, Ground::WaterLevelAt(target.x))}, false);
}

bool ThunderController::WasStruck(SceneObject* owner) const {
  return owner && std::ranges::count(struck, owner) > 0;
}

// Hits each enemy only once. An enemy close to the postman is hit without a bolt; the bolt then goes to the
// next enemy, or into the ground if none is left.
void ThunderController::HitEnemy() {
  const LevelProgression* level = LevelProgression::Instance();
  auto enemies = level ? level->GetAliveEnemies() : std::vector<Ref<Enemy>>();
  std::erase_if(enemies, [this](const Ref<Enemy>& each) { return WasStruck(&each->Object()); });
  if (enemies.empty()) return HitGround();
  Enemy& target = *RandomValue(enemies);
  const auto* rod = target.GetInChildren<LightningRod>();
  const Vec2 place = rod ? rod->Object().Position() : target.Middle();
  struck.emplace_back(target.Object());
  const Vec2 sky = place + Vec2{0, 100};
  const HitResult answer =
      Strike(target.Object(), {.Point = place, .From = sky, .Bones = SkeletonType::Regular});
  if (answer == HitResult::Ignored && !Shelter::Protects(place, sky)) return HitEnemy();
  if (IsFarFromPostman(place)) return Bolt(place);
  Assets::Instantiate("LightningExplosion"_template, {.position = place});
  HitEnemy();
}

// Parts of an enemy count as the enemy itself.
void ThunderController::HitRandomObject() {
  constexpr int sparks = 12;
  std::vector<SceneObject*> things = Targets();
  std::erase_if(things, [this](SceneObject* each) {
    return !IsFarFromPostman(each->Position()) || WasStruck(OwnerOf(*each));
  });
  if (things.empty()) return HitGround();
  KeepRandomKind(things);
  SceneObject& target = *RandomValue(things);
  if (SceneObject* owner = OwnerOf(target)) struck.emplace_back(*owner);
  const Vec2 place = target.Position();
  BuildingMaterial::Of(target).Burst(place, sparks);
  Strike(target, {.BalkDamage = DamageArgs::damageThatBreaksAll,
                  .Point = place,
                  .From = place + Vec2{0, 100},
                  .Scorch = ScorchType::Fire});
  Bolt(place);
}

}  // namespace quill
