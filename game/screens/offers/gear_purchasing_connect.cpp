#include "game/screens/offers/gear_purchasing_connect.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"
#include "engine/ui/button.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(GearPurchasingConnect);
COMPONENT(RestoreButton);

namespace {

constexpr double shortestWait = 1.2;  // seconds, so that the text can be read
constexpr double longestWait = 8;
constexpr double readingTime = 2;
constexpr double segmentsPerSecond = 15;

// If something has been restored, reloads the main menu, which then tells the player. In a level, or before
// the first menu, only closes the open popup; the menu tells the player later.
void endRestore() {
  if (!Purchases::hasUnannouncedPurchase) return;
  if (ScenesLoader::IsInGame() && !ScenesLoader::IsInLevel())
    return ScenesLoader::LoadScene(Scene::MainMenu, false);
  if (PopUp* offer = PopUp::Topmost()) offer->ClosePopup();
}

}  // namespace

void GearPurchasingConnect::Describe(Type<GearPurchasingConnect>& type) {
  type.AddChildReferences<&GearPurchasingConnect::body, &GearPurchasingConnect::text>();
  type.AddChildReference<&GearPurchasingConnect::ringSegments>("body");
}

void GearPurchasingConnect::ShowGear() {
  if (Instance()) return;
  if (SceneObject* ring = Assets::Instantiate("GearPurchasingConnect"_template))
    World::KeepAcrossScenes(*ring);
}

void GearPurchasingConnect::OnStart() {
  startedAt = Time::RealNow();
  if (Purchases::Instance()) Start(&GearPurchasingConnect::Restore);
}

// A dark spot runs around the ring, and the segments behind it brighten again.
void GearPurchasingConnect::OnFrame() {
  const double segments = static_cast<double>(ringSegments.size());
  const double spot = (Time::RealNow() - startedAt) * segmentsPerSecond;
  for (std::size_t i = 0; i < ringSegments.size(); ++i) {
    const double behind = std::floor(std::fmod(spot - static_cast<double>(i) + segments, segments));
    const auto light = static_cast<float>(std::min(0.1 + 0.2 * behind, 1.0));
    ringSegments[i]->SetColor({light, light, light, ringSegments[i]->Alpha()});
  }
}

Routine GearPurchasingConnect::Restore() {
  const Completion<> opening = Purchases::Instance()->Open();
  const std::function<bool()> isOver = [opening, startedAt = startedAt] {
    const double passed = Time::RealNow() - startedAt;
    return passed >= longestWait || (opening.HasEnded() && passed >= shortestWait);
  };
  co_await Until(isOver);
  if (!Purchases::hasUnannouncedPurchase) {
    const bool hasAnswered = opening.HasEnded() && Purchases::Instance()->IsOpen();
    Say(hasAnswered ? "RESTORNO" : "ERROROCC");
    co_await RealSeconds(readingTime);
  }
  HideGear();
}

// Replaces the animated ring with a message.
void GearPurchasingConnect::Say(std::string_view id) {
  body->SetActive(false);
  text->Object().SetLocalPosition({});
  Localizations::GetTranslation(id, "", text.Get(), false);
}

void GearPurchasingConnect::HideGear() {
  Object().Destroy();
  endRestore();
}

void RestoreButton::OnStart() { Get<Button>()->clicked.Add(this, &GearPurchasingConnect::ShowGear); }

}  // namespace quill
