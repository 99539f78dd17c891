#include "game/play/enemies/undead/torn_limbs.h"

#include <algorithm>
#include <vector>

#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

namespace {

struct Tear {
  std::string_view stump, loose;  // `stump` stays, `loose` flies off
};

constexpr double fastestSpin = 720, hop = 9;

void TearOff(const Figure& figure, const Tear& tear) {
  SceneObject& stump = *figure.Part(tear.stump);
  stump.Get<SpriteRenderer>()->SetEnabled(false);
  stump.Find("Torn")->SetActive(true);
  SceneObject* loose = figure.Part(tear.loose);
  if (!loose) return;
  if (auto* joint = loose->Get<HingeJoint>()) joint->SetEnabled(false);
  auto* body = loose->Get<Body>();
  if (!body) return loose->SetActive(false);
  body->SetVelocity(body->Velocity() + Vec2{Random::Range(-hop, hop), hop});
  body->SetAngularVelocity(Random::Range(-fastestSpin, fastestSpin));
}

}  // namespace

void TearLimbsOff(Figure& figure, std::string_view alwaysTornLimb) {
  std::vector<Tear> whole{{"head", "crest"},
                          {"armN", "forearmN"},
                          {"armF", "forearmF"},
                          {"thighN", "shinN"},
                          {"thighF", "shinF"}};
  for (int left = Random::Range(2, 4); left > 0; --left) {
    auto torn = std::ranges::find(whole, alwaysTornLimb, &Tear::loose);
    if (torn == whole.end()) torn = whole.begin() + Random::Range(0, static_cast<int>(whole.size()));
    TearOff(figure, *torn);
    whole.erase(torn);
  }
}

}  // namespace quill
