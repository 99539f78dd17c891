#include "game/screens/map/shop_button.h"

#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/frame.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/map/level_map_manager.h"

namespace quill {

COMPONENT(ShopButton);

void ShopButton::Describe(Type<ShopButton>& type) { type.AddChildReferences<&ShopButton::badge>(); }

void ShopButton::OnStart() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // build/look renders the scene without player data
  Object().SetActive(progress->IsShopUnlocked());
  const auto showNews = [this, progress] { badge->SetActive(!progress->NewShopItems().empty()); };
  progress->itemsChanged.Add(this, showNews);
  showNews();
  Get<Button>()->clicked.Add(this, [] { LevelMapManager::Instance()->LoadScene(Scene::Shop); });
}

}  // namespace quill
