// Popups for downloading a season from the store: the progress, and what went wrong if it fails.
#pragma once

#include <array>

#include "engine/ui/label.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class Image;

class DownloadingSeasonPopup final : public PopUp {
 public:
  static void Describe(Type<DownloadingSeasonPopup>& type);
  void OnCreate() override;

 private:
  void Setup(const std::string& pack);
  void UpdateValues(const AssetPacks::Progress& progress);

  Ref<Label> title, progressText;
  Ref<Image> progressBar;
  std::array<Ref<SceneObject>, AssetPacksManager::packs.size()> pictures;  // the island of each pack
};

class TryAgainPopup final : public PopUp {
 public:
  static void Describe(Type<TryAgainPopup>& type);
  void OnCreate() override;

 private:
  void SetupPopup(AssetPacksManager::Problem problem, std::function<void()> retry);

  Ref<Label> title, text, btnText;
  std::array<Ref<SceneObject>, 3> stickmen;
  Ref<Button> tryAgainButton;
};

}  // namespace quill
