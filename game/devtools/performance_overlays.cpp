#include "game/devtools/performance_overlays.h"

#include <algorithm>

#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/render/painter.h"
#include "engine/render/particle_system.h"
#include "engine/render/screen.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/label.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/structures/stone_barricade.h"
#include "game/play/structures/wood_barricade.h"

namespace quill {

COMPONENT(ProfilerRecorder);
COMPONENT(ProfilerDebugger);

void ProfilerRecorder::OnFrame() {
  rate.Sample();
  GetInChildren<Label>()->SetText(fmt::format("FPS: {} ({})\nDraw Calls: {}", rate.PerSecond(),
                                              Screen::RefreshRate(), Painter::DrawCalls()));
}

void ProfilerDebugger::OnFrame() {
  constexpr double interval = 0.2;
  if (Time::RealNow() < nextUpdateTime) return;
  nextUpdateTime = Time::RealNow() + interval;
  const std::size_t wood = World::FindAll<WoodBarricade>(true).size();
  const std::size_t stone = World::FindAll<StoneBarricade>(true).size();
  const std::size_t enemies = World::FindAll<EnemyController>(true).size();
  const std::size_t barrels = World::FindAll<ExplosiveBarrel>(true).size();
  std::string text = fmt::format("Wood: {}\nStone: {}\nEnemies: {}\nBarrels: {}\n\nTotal: {}", wood, stone,
                                 enemies, barrels, wood + stone + enemies + barrels);
  if (AdvancedStats)
    text += fmt::format("\n\nComponents: {}\nBodies awake: {}\nPictures: {}\nParticle systems: {}",
                        World::FindAll<Component>().size(),
                        std::ranges::count_if(World::FindAll<Body>(), &Body::Awake),
                        World::FindAll<SpriteRenderer>().size(), World::FindAll<ParticleSystem>().size());
  GetInChildren<Label>()->SetText(text);
}

}  // namespace quill
