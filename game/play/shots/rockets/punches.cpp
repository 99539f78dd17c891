#include "game/play/shots/rockets/punches.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/hits/shelter.h"
#include "game/play/level/level_events.h"

namespace quill {

COMPONENT(Punches);

namespace {

constexpr double pause = 0.1;  // seconds between the appearance of a fist and its impact

}  // namespace

void Punches::Describe(Type<Punches>& type) {
  type.InheritFrom<Explosion>();
  type.AddFields<&Punches::_punchesRadius, &Punches::_punchesCount, &Punches::_punchesVfxPrefab>();
}

void Punches::OnStart() {
  Start(&Punches::Land);
  LevelEvents::stageEntered.Add(this, [this] { Object().Destroy(); });
}

Routine Punches::Land() {
  for (int i = 0; i < _punchesCount; ++i) {
    const Vec2 at = Object().Position() + Random::PointInUnitCircle() * _punchesRadius;
    if (SceneObject* fist = Assets::Instantiate(_punchesVfxPrefab, {.position = at})) fist->SetActive(true);
    co_await Seconds(pause);
    Shelter::Protects(at, Object().Position()) ? Shelter::ShowImpact(at) : Burst(at);
  }
  Object().Destroy();
}

}  // namespace quill
