#include "game/services/ads/ad_boards.h"

#include "engine/device/ad_platform.h"
#include "engine/object/fields.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "game/services/ads/ads_manager.h"

namespace quill {

COMPONENT(AdBoards);

namespace {

void Show(const Ref<UiFrame>& board, bool on) {
  if (board && board->Object().ActiveSelf() != on) board->Object().SetActive(on);
}

void ShowBoardWithAd(const Ref<UiFrame>& board, AdFormat format) {
  const bool on = AdPlatform::IsShowing(format);
  if (on && board) {  // resize before showing, because the text keeps its first font size
    const AdPlatform::View& view = AdPlatform::ViewOf(format);
    const double unitsPerPixel = Canvas::UnitsFor(Screen::Size()).x / Screen::Size().x;
    board->SetSize(Vec2(AdsManager::DpiToPx(view.width), AdsManager::DpiToPx(view.height)) * unitsPerPixel);
  }
  Show(board, on);
}

}  // namespace

void AdBoards::Describe(Type<AdBoards>& type) {
  type.AddFields<&AdBoards::fullScreen, &AdBoards::banner, &AdBoards::rectangle>();
}

void AdBoards::OnLateFrame() {
  Show(fullScreen, AdPlatform::IsShowing(AdFormat::Rewarded) ||
                       AdPlatform::IsShowing(AdFormat::Interstitial) ||
                       AdPlatform::IsShowing(AdFormat::AppOpen));
  ShowBoardWithAd(banner, AdFormat::Banner);
  ShowBoardWithAd(rectangle, AdFormat::MediumRectangle);
}

}  // namespace quill
