#include "engine/widgets/even_texts.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/ui/frame.h"
#include "engine/ui/label.h"

namespace quill {

COMPONENT(EvenTexts);

void EvenTexts::OnLateFrame() {
  const std::size_t now = Fingerprint();
  if (std::exchange(lastFingerprint, now) != now) EqualizeFontSizes();
}

std::size_t EvenTexts::Fingerprint() const {
  std::size_t hash = 1;
  for (const Label* each : Object().GetAllInChildren<Label>()) {
    const Vec2 size = each->Frame().Size();
    for (const std::size_t part :
         {std::hash<std::string>()(each->Text()), std::hash<double>()(size.x), std::hash<double>()(size.y)})
      hash = hash * 1000003 ^ part;
  }
  return hash;
}

void EvenTexts::EqualizeFontSizes() const {
  std::map<std::pair<double, double>, std::vector<Label*>> alike;  // by font size and frame height
  for (Label* each : Object().GetAllInChildren<Label>())
    alike[{each->LargestSize(), std::round(each->Frame().Size().y)}].push_back(each);
  for (const auto& [kind, labels] : alike) {
    double smallest = kind.first;
    for (Label* each : labels) {
      each->CapFontSize(kind.first);
      smallest = std::min(smallest, each->FontSize());
    }
    for (Label* each : labels) each->CapFontSize(smallest);
  }
}

}  // namespace quill
