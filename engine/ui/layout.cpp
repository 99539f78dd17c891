#include "engine/ui/layout.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace quill {

COMPONENT(LayoutElement);
COMPONENT(StackLayout);
COMPONENT(GridLayout);
COMPONENT(IconRow);
COMPONENT(ContentFitter);

void LayoutElement::Describe(Type<LayoutElement>& type) {
  type.AddFields<&LayoutElement::minSize, &LayoutElement::flexible, &LayoutElement::ignored>();
}

// --- LayoutGroup

void LayoutGroup::Describe(Type<LayoutGroup>& type) {
  type.AddFields<&LayoutGroup::padding, &LayoutGroup::align>();
}

UiFrame& LayoutGroup::Frame() const { return *Ref(Get<UiFrame>()); }

std::vector<UiFrame*> LayoutGroup::Items() const {
  std::vector<UiFrame*> items;
  for (const SceneObject* child : Object().Children()) {
    const LayoutElement* element = child->Get<LayoutElement>();
    UiFrame* frame = child->Get<UiFrame>();
    if (frame && child->ActiveSelf() && !(element && element->ignored)) items.push_back(frame);
  }
  return items;
}

Vec2 LayoutGroup::AlignmentFraction() const {
  const int number = static_cast<int>(align);
  return {number % 3 / 2.0, number / 3 / 2.0};
}

void LayoutGroup::Put(UiFrame& item, Vec2 upperLeft) const {
  const Vec2 size = item.Size(), pivot = item.Pivot();
  item.SetAnchors({{0, 1}, {0, 1}});
  item.SetSize(size);
  item.SetPosition({upperLeft.x + size.x * pivot.x, -upperLeft.y - size.y * (1 - pivot.y)});
}

void LayoutGroup::Rebuild(SceneObject& object) {
  for (SceneObject* child : object.Children())
    if (child->ActiveSelf()) Rebuild(*child);
  for (LayoutGroup* each : object.GetAll<LayoutGroup>())
    if (each->Enabled()) each->Arrange();
  if (ContentFitter* fitter = object.Get<ContentFitter>(); fitter && fitter->Enabled()) fitter->Fit();
}

void LayoutGroup::OnEnable() { arrangedFingerprint = 0; }

std::size_t LayoutGroup::Fingerprint() const {
  std::size_t hash = 1;
  const auto add = [&](double value) { hash = hash * 1000003 ^ std::hash<double>()(value); };
  const Vec2 own = Frame().Size();
  add(own.x);
  add(own.y);
  for (const UiFrame* each : Items()) {
    const Vec2 size = each->Size();
    add(size.x);
    add(size.y);
    hash = hash * 1000003 ^ std::hash<const void*>()(each);
  }
  return hash;
}

void LayoutGroup::OnLateFrame() {
  if (Fingerprint() == arrangedFingerprint) return;
  Arrange();
  arrangedFingerprint = Fingerprint();
}

// --- Rows and columns

void StackLayout::Describe(Type<StackLayout>& type) {
  type.InheritFrom<LayoutGroup>();
  type.AddFields<&StackLayout::vertical, &StackLayout::spacing, &StackLayout::stretchAcross,
                 &StackLayout::stretchAlong>();
}

Vec2 StackLayout::ContentSize() const {
  double along = 0, across = 0;
  const std::vector<UiFrame*> items = Items();
  for (const UiFrame* each : items) {
    const Vec2 size = each->Size();
    along += vertical ? size.y : size.x;
    across = std::max(across, vertical ? size.x : size.y);
  }
  if (!items.empty()) along += spacing * (items.size() - 1.0);
  return Vec2{vertical ? across : along, vertical ? along : across} + Vec2{PaddingX(), PaddingY()};
}

// Distributes the remaining space among the children according to their `flexible` shares.
void StackLayout::Stretch(const std::vector<UiFrame*>& items) const {
  const Vec2 inner = Frame().Size() - Vec2{PaddingX(), PaddingY()};
  double fixed = spacing * (items.size() - 1.0), shares = 0;
  std::vector<double> share;
  for (const UiFrame* each : items) {
    const LayoutElement* element = each->Get<LayoutElement>();
    const double flexible = element ? (vertical ? element->flexible.y : element->flexible.x) : -1;
    share.push_back(flexible >= 0 ? flexible : stretchAlong ? 1 : 0);
    shares += share.back();
    if (share.back() == 0) fixed += vertical ? each->Size().y : each->Size().x;
  }
  const double remaining = std::max(0.0, (vertical ? inner.y : inner.x) - fixed);
  for (std::size_t i = 0; i < items.size(); ++i) {
    Vec2 size = items[i]->Size();
    if (share[i] > 0) (vertical ? size.y : size.x) = remaining * share[i] / shares;
    if (stretchAcross) (vertical ? size.x : size.y) = vertical ? inner.x : inner.y;
    items[i]->SetSize(size);
  }
}

void StackLayout::Arrange() {
  const std::vector<UiFrame*> items = Items();
  if (items.empty()) return;
  Stretch(items);
  const Vec2 inner = Frame().Size() - Vec2{PaddingX(), PaddingY()};
  const Vec2 content = ContentSize() - Vec2{PaddingX(), PaddingY()};
  const Vec2 share = AlignmentFraction();
  Vec2 at{padding[0] + (inner.x - content.x) * share.x, padding[1] + (inner.y - content.y) * share.y};
  for (UiFrame* each : items) {
    const Vec2 size = each->Size();
    const Vec2 shift =
        vertical ? Vec2{(content.x - size.x) * share.x, 0} : Vec2{0, (content.y - size.y) * share.y};
    Put(*each, at + shift);
    (vertical ? at.y : at.x) += (vertical ? size.y : size.x) + spacing;
  }
}

// --- Grid

void GridLayout::Describe(Type<GridLayout>& type) {
  type.InheritFrom<LayoutGroup>();
  type.AddFields<&GridLayout::cellSize, &GridLayout::spacing, &GridLayout::constraint,
                 &GridLayout::constraintCount, &GridLayout::vertical>();
}

int GridLayout::Columns(int count) const {
  const int fixed = std::max(1, constraintCount);
  if (constraint == GridConstraint::FixedColumns) return fixed;
  if (constraint == GridConstraint::FixedRows) return std::max(1, (count + fixed - 1) / fixed);
  const double width = Frame().Size().x - PaddingX() + spacing.x + 0.001;
  return std::max(1, static_cast<int>(width / std::max(1.0, cellSize.x + spacing.x)));
}

Vec2 GridLayout::ContentSize() const {
  const int count = static_cast<int>(Items().size());
  const int columns = std::min(Columns(count), std::max(1, count)), rows = (count + columns - 1) / columns;
  return {PaddingX() + columns * cellSize.x + std::max(0, columns - 1) * spacing.x,
          PaddingY() + rows * cellSize.y + std::max(0, rows - 1) * spacing.y};
}

void GridLayout::Arrange() {
  const std::vector<UiFrame*> items = Items();
  const int count = static_cast<int>(items.size()), columns = Columns(count),
            rows = (count + columns - 1) / columns;
  const Vec2 remaining = Frame().Size() - ContentSize(), share = AlignmentFraction();
  const Vec2 first{padding[0] + remaining.x * share.x, padding[1] + remaining.y * share.y};
  for (int i = 0; i < count; ++i) {
    const int column = vertical ? i / rows : i % columns, row = vertical ? i % rows : i / columns;
    // An incomplete last row is aligned, too.
    const int missing = vertical ? 0 : std::min(columns, count) - std::min(columns, count - row * columns);
    const Vec2 step = cellSize + spacing;
    items[i]->SetSize(cellSize);
    Put(*items[i], first + Vec2{(column + missing * share.x) * step.x, row * step.y});
  }
}

// --- Icon and text

void IconRow::Describe(Type<IconRow>& type) {
  type.InheritFrom<LayoutGroup>();
  type.AddFields<&IconRow::gap>();
}

std::size_t IconRow::Fingerprint() const {
  const Label* label = GetInChildren<Label>();
  const Image* icon = GetInChildren<Image>();
  std::size_t hash = std::hash<double>()(Frame().Size().x);
  if (label)
    hash = hash * 1000003 ^ std::hash<std::string>()(label->Text()) ^ std::hash<double>()(label->FontSize());
  return hash * 1000003 ^ std::hash<const void*>()(icon ? icon->sprite : nullptr);
}

void IconRow::Arrange() {
  Label* label = GetInChildren<Label>();
  const Image* icon = GetInChildren<Image>();
  if (!label) return;
  const double iconWidth =
      icon && icon->sprite ? icon->DrawnSize().x * icon->Object().LocalScale().x + gap : 0;
  const double margin = Frame().Size().y / 5;
  UiFrame& text = label->Frame();
  const double textWidth = Frame().Size().x - 2 * margin - iconWidth;
  text.SetAnchors({});
  text.SetSize({textWidth, Frame().Size().y});
  label->SetAutoSize(true);  // its size may have been frozen for a wider frame
  const double used = std::min(textWidth, label->Layout().size.x);
  text.SetPosition({iconWidth / 2, 0});
  if (icon) icon->Frame().SetPosition({-(used + gap) / 2, 0});
}

// --- ContentFitter

void ContentFitter::Describe(Type<ContentFitter>& type) {
  type.AddFields<&ContentFitter::fitWidth, &ContentFitter::fitHeight>();
}

void ContentFitter::Fit() {
  UiFrame* frame = Get<UiFrame>();
  if (!written) written = frame->SizeBeyondAnchors();
  const Vec2 whole = frame->ParentFrame() ? frame->ParentFrame()->Size() : Vec2();
  if (std::exchange(parentSize, whole) != whole) frame->SetSizeBeyondAnchors(*written);
  Vec2 content;
  if (const LayoutGroup* group = Get<LayoutGroup>())
    content = group->ContentSize();
  else if (const Label* label = Get<Label>())
    content = label->PreferredSize();
  else
    return;
  const Vec2 now = frame->Size();
  frame->SetSize({fitWidth ? content.x : now.x, fitHeight ? content.y : now.y});
}

}  // namespace quill
