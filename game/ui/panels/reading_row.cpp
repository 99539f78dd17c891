#include "game/ui/panels/reading_row.h"

#include "engine/ui/frame.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(ReadingRow);

void ReadingRow::OnStart() {
  if (!Localizations::IsArabic()) return;
  for (const SceneObject* each : Object().Children()) {
    UiFrame* part = each->Get<UiFrame>();
    const Vec2 position = part->Position();
    const double toMiddle = (0.5 - part->Pivot().x) * part->Size().x;
    const auto [min, max] = part->GetAnchors();
    part->SetAnchors({{1 - max.x, min.y}, {1 - min.x, max.y}});
    part->SetPosition({-position.x - 2 * toMiddle, position.y});
  }
}

}  // namespace quill
