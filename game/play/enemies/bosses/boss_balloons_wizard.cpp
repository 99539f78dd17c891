#include "game/play/enemies/bosses/boss_balloons_wizard.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"

namespace quill {

COMPONENT(BossBalloonsWizard);

void BossBalloonsWizard::Describe(Type<BossBalloonsWizard>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&BossBalloonsWizard::lightProjectile, &BossBalloonsWizard::darkProjectile,
                 &BossBalloonsWizard::lightDuration, &BossBalloonsWizard::darkDuration>();
  type.AddChildReferences<&BossBalloonsWizard::clouds>();
  type.AddClipMethods<&BossBalloonsWizard::Teleport, &BossBalloonsWizard::Light, &BossBalloonsWizard::Dark,
                      &BossBalloonsWizard::AppearSound, &BossBalloonsWizard::ShotSound>();
}

Routine BossBalloonsWizard::BossLogic() {
  anim->SetTrigger("Appear");
  co_await Seconds(RandomShotCooldown());
  while (true) {
    co_await Mode(lightDuration, "AttackLight");
    co_await Mode(darkDuration, "AttackDark");
  }
}

Routine BossBalloonsWizard::Mode(double duration, std::string_view attack) {
  const double end = Time::Now() + duration;
  while (Time::Now() < end) {
    anim->SetTrigger(attack);
    co_await Seconds(RandomShotCooldown());
  }
}

void BossBalloonsWizard::Hurt(const DamageArgs& hit) {
  RangedBoss::Hurt(hit);
  anim->SetTrigger("Appear");
}

void BossBalloonsWizard::Teleport() {
  constexpr Vec2 aboveCloud{0, 8};
  std::vector<SceneObject*> others = clouds->Children();
  std::erase(others, currentCloud.Get());
  if (others.empty()) return;
  currentCloud = RandomValue(others);
  SceneObject& figure = anim->Object();
  figure.SetParent(currentCloud->Find("Seat"));
  figure.SetPosition(currentCloud->Position() + aboveCloud);
}

void BossBalloonsWizard::PlayDeath(const DamageArgs& hit) {
  RangedBoss::PlayDeath(hit);
  anim->Play("Hop Layer.None");  // stops the inflation clip, which may still be playing
  DisappearClouds();
}

bool BossBalloonsWizard::IsPartOfBody(const SceneObject& child) const {
  return child.IsSelfOrDescendantOf(anim->Object());
}

// The clouds leave alternately to the right and to the left.
void BossBalloonsWizard::DisappearClouds() {
  double offset = 100;
  for (SceneObject* cloud : clouds->Children()) {
    cloud->GetInChildren<Collider>()->SetEnabled(false);
    Tween::MoveX(*cloud, cloud->Position().x + offset, 1).With(Ease::InBack).After(Random::Range(1.1, 1.5));
    offset = -offset;
  }
}

}  // namespace quill
