#include "game/play/view/tower_background_generator.h"

#include <algorithm>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/object/template.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

COMPONENT(TowerBackgroundGenerator);

namespace {

constexpr int columnSprites = 4;
constexpr int maxRejections = 49;

}  // namespace

void TowerBackgroundGenerator::Describe(Type<TowerBackgroundGenerator>& type) {
  type.AddFields<&TowerBackgroundGenerator::columnsCount, &TowerBackgroundGenerator::propsCount,
                 &TowerBackgroundGenerator::columnPositions, &TowerBackgroundGenerator::propsPositions,
                 &TowerBackgroundGenerator::props, &TowerBackgroundGenerator::prop>();
}

void TowerBackgroundGenerator::OnStart() {
  const int columnPlaces = static_cast<int>(columnPositions.size());
  const int propPlaces = static_cast<int>(propsPositions.size());
  std::vector<bool> hasColumn(columnPlaces), hasProp(propPlaces);
  for (int left = std::min(columnsCount, columnPlaces); left > 0;) {
    const int index = Random::cosmetic.Range(0, columnPlaces);
    if (hasColumn[index]) continue;
    hasColumn[index] = true;
    const int kind = left % columnSprites;  // so that neighbors differ
    Place(columnPositions[index], kind, kind + 1);
    --left;
  }

  const auto isFree = [&](int index) {
    const auto isTaken = [&](int other) { return other >= 0 && other < propPlaces && hasProp[other]; };
    return !hasColumn[index / 2] && !isTaken(index) && !isTaken(index - 2) && !isTaken(index + 2);
  };
  int rejections = 0;
  for (int left = std::min(propsCount, propPlaces); left > 0 && rejections <= maxRejections;) {
    const int index = Random::cosmetic.Range(0, propPlaces);
    if (!isFree(index)) {
      ++rejections;
      continue;
    }
    hasProp[index] = true;
    Place(propsPositions[index], columnSprites, static_cast<int>(props.size()));
    --left;
  }
}

void TowerBackgroundGenerator::Place(Vec2 position, int firstSprite, int belowSprite) {
  if (!prop || belowSprite > static_cast<int>(props.size()) || firstSprite >= belowSprite) return;
  SceneObject& made = Instantiate(*prop, {.parent = &Object()});
  made.SetLocalPosition(position);
  made.Get<SpriteRenderer>()->sprite = props[Random::cosmetic.Range(firstSprite, belowSprite)];
  made.SetActive(true);
}

}  // namespace quill
