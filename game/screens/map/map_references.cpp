#include "game/screens/map/map_references.h"

#include "engine/ui/frame.h"
#include "game/screens/map/follow_path.h"
#include "game/screens/map/level.h"
#include "game/screens/map/map_life.h"
#include "game/screens/map/map_road.h"

namespace quill {

COMPONENT(MapReferences);

namespace {

constexpr double mapHeight = 1200;
constexpr double farShare = 0.1;  // scroll speed of the distant objects, as a share of the land's
constexpr double tileLength = 2400;
constexpr Vec2 besideRoad{0, 92};

Json Place(Vec2 at) { return {at.x, at.y}; }

Json PictureAt(const std::string& sprite, Vec2 at, double scale = 1) {
  return {{"at", Place(at)},
          {"scale", scale},
          {"fields",
           {{"UiFrame", {{"anchor", "upper left"}, {"size", {0, 0}}}},
            {"Image", {{"sprite", sprite}, {"fit", "Natural"}, {"touchable", false}}}}}};
}

Json WithMapLife(Json picture, const Json& life) {
  if (!life.is_null()) picture["fields"]["MapLife"] = life;
  return picture;
}

// Adds two rows of waves that move against each other.
void AddSeaWaves(Json& land, const IslandPlan& plan) {
  constexpr double lower = -36, shift = -120;
  const auto add = [&](Vec2 at, const char* opacity, Vec2 way, double seconds) {
    Json waves = WithMapLife(PictureAt(plan.surf, at), {{"way", Place(way)}, {"seconds", seconds}});
    waves["fields"]["Image"]["color"] = plan.waves + opacity;
    land["Waves " + std::to_string(land.size())] = std::move(waves);
  };
  for (double x = 0; x < plan.length + tileLength; x += tileLength) {
    add({x + shift, lower}, "50", {90, 8}, 3.1);
    add({x, 0}, "cc", {-44, -11}, 2.2);
  }
}

void AddScenery(Json& land, const std::vector<IslandPlan::Thing>& things) {
  for (const IslandPlan::Thing& each : things)
    land["Scenery " + std::to_string(land.size())] =
        WithMapLife(PictureAt(each.sprite, each.at, each.scale), MapLife::MotionSettingsFor(each.sprite));
}

// Islands at the horizon, boats in front of them, and birds above.
Json BackgroundObjects(const std::string& art) {
  Json far = Json::object();
  for (const double x : {500.0, 1500.0, 2500.0, 3400.0})
    far["Isle " + std::to_string(static_cast<int>(x))] = PictureAt(art + "isle-far", {x, -333});
  const auto addBoat = [&](const char* name, Vec2 at, double scale, double way, double seconds) {
    far[name] = WithMapLife(PictureAt(art + "boat", at, scale),
                            {{"motion", "Swims"}, {"way", {way, 0}}, {"seconds", seconds}});
  };
  addBoat("Boat 1", {1130, -372}, 0.9, -420, 46);
  addBoat("Boat 2", {2920, -356}, 0.65, -520, 70);
  const Json bird = {{"fields", {{"Image", {{"sprite", art + "bird"}}}}}};
  for (const char* flock : {"Birds 1", "Birds 2"})
    far[flock] = {{"base", "MapBirds"},
                  {"children", {{"Flock/1", bird}, {"Flock/2", bird}, {"Flock/3", bird}}}};
  far["Birds 1"]["at"] = {820, -190};
  far["Birds 2"]["at"] = {2300, -150};
  return far;
}

// Objects that are farther away are smaller.
double ScaleAt(double height) { return 0.57 - height * 0.00047; }

void AddLevels(Json& land, const IslandPlan& plan) {
  for (std::size_t level = 1; level < plan.levels.size(); ++level) {
    const Vec2 at = plan.levels[level];
    Vec2 chest =
        plan.road[plan.RoadIndexOf(static_cast<int>(level)) + IslandPlan::roadPointsToChest] + besideRoad;
    // Keeps the chest from hiding the level's number where the road goes down.
    chest.y = std::max(chest.y, at.y + besideRoad.y);
    land["Level " + std::to_string(level)] = {
        {"base", "LevelMarker"},
        {"at", Place(at)},
        {"scale", ScaleAt(at.y)},
        {"children", {{"Chest", {{"at", Place((chest - at) / ScaleAt(at.y))}}}}}};
  }
}

void AddLandmarks(Json& land, const IslandPlan& plan) {
  if (plan.stall) land["ShopKeeper"] = {{"base", "MapShopKeeper"}, {"at", Place(*plan.stall)}};
  if (plan.mage) land["Mage"] = {{"base", "MapMage"}, {"at", Place(*plan.mage)}};
  if (plan.totem) land["Totem"] = {{"base", "MapTotem"}, {"at", Place(*plan.totem)}};
  if (plan.tower) land["Tower"] = {{"base", "MapTower"}, {"at", Place(*plan.tower)}};
  if (plan.letterBox) land["LetterBox"] = {{"base", "MapLetterBox"}, {"at", Place(*plan.letterBox)}};
  if (plan.board) land["Board"] = {{"base", "MapGameBoard"}, {"at", Place(*plan.board)}};
}

}  // namespace

void MapReferences::Describe(Type<MapReferences>& type) {
  type.AddFields<&MapReferences::island, &MapReferences::scrollRect, &MapReferences::mapContent,
                 &MapReferences::player, &MapReferences::far>();
  type.SetChildGenerator(&MapReferences::GenerateMapObjects);
}

Json MapReferences::GenerateMapObjects() {
  if (island.empty()) return Json::object();
  const IslandPlan& plan = Plan();
  Json land = Json::object();
  constexpr std::size_t usualParts = 256;  // avoids reallocation, which copies all parts
  land.get_ref<Json::object_t&>().reserve(usualParts);
  for (double x = 0; x < plan.length; x += tileLength)
    land["Ground " + std::to_string(land.size() + 1)] = PictureAt(plan.art + "ground", {x, 0});
  AddSeaWaves(land, plan);
  AddScenery(land, plan.behind);
  land["Road"] = {{"fields",
                   {{"UiFrame", {{"anchor", "upper left"}, {"size", {0, 0}}}},
                    {"MapRoad", {{"sprite", plan.art + "road"}, {"touchable", false}}}}}};
  AddScenery(land, plan.before);
  AddLevels(land, plan);
  AddLandmarks(land, plan);
  Json far = BackgroundObjects(plan.art);
  for (const SceneObject* each : Ref(Object().Find("View/Far"))->Children())
    far[each->name] = {{"fields", {{"Image", {{"color", plan.clouds}}}}}};

  return {{"View/Backdrop", {{"fields", {{"Image", {{"sprite", plan.art + "backdrop"}}}}}}},
          {"View/Far", {{"children", std::move(far)}}},
          {"View/Land",
           {{"fields", {{"UiFrame", {{"size", {plan.length, mapHeight}}}}}}, {"children", std::move(land)}}}};
}

void MapReferences::OnCreate() {
  if (island.empty()) return;
  for (std::size_t level = 1; level < Plan().levels.size(); ++level)
    levelButtons.push_back(mapContent->Object().Find("Level " + std::to_string(level))->Get<Button>());
  mapContent->Object().Find("Road")->Get<MapRoad>()->points = Plan().road;
  const auto parts = static_cast<int>(mapContent->Object().Children().size());
  // Draws the postman on top, so that his shadow falls on everything else.
  player->Object().SetSiblingIndex(parts - 1);
  if (MapBubble* bubble = MapBubble::Instance()) bubble->Object().SetSiblingIndex(parts - 1);
  FitToScreen();
}

void MapReferences::OnLateFrame() {
  FitToScreen();
  if (far) far->SetPosition({mapContent->Position().x * farShare, far->Position().y});
}

Rect MapReferences::Seen() const {
  const double left = -mapContent->Position().x;
  return {{left, -mapHeight}, {left + scrollRect->Get<UiFrame>()->Size().x, 0}};
}

void MapReferences::ScrollTo(double landX, double duration) {
  FitToScreen();
  const double width = scrollRect->Get<UiFrame>()->Size().x;
  const double left = std::clamp(landX - width / 2, 0.0, std::max(0.0, Plan().length - width));
  scrollRect->ScrollTo({-left, 0}, duration, Ease::InOutQuad);
}

// Scales the map to the screen's height; wider screens show more of it. Keeps the scroll position when a
// phone is unfolded or the window is resized.
void MapReferences::FitToScreen() {
  const Vec2 screen = Ref(Get<UiFrame>())->Size();
  if (screen == screenSizeAtLastFit || screen.y <= 0) return;
  screenSizeAtLastFit = screen;
  const double scale = screen.y / mapHeight;
  UiFrame* view = scrollRect->Get<UiFrame>();
  view->Object().SetLocalScale({scale, scale});
  const double share = scrollRect->NormalizedPosition().x;
  view->SetSize({screen.x / scale, mapHeight});
  scrollRect->SetHorizontalPosition(share);
}

}  // namespace quill
