#include "engine/object/ref.h"

#include <stdexcept>

namespace quill {

namespace {

// Never destroyed, because globals in other files may hold objects that are destroyed later than these lists.
std::vector<std::uint32_t>& freeSlots = *new std::vector<std::uint32_t>;

}  // namespace

std::vector<std::uint32_t>& RefTarget::generations = *new std::vector<std::uint32_t>;

RefTarget::RefTarget() {
  if (freeSlots.empty()) {
    slot = static_cast<std::uint32_t>(generations.size());
    generations.push_back(1);
  } else {
    slot = freeSlots.back();
    freeSlots.pop_back();
  }
  generation = generations[slot];
}

RefTarget::~RefTarget() { MarkDestroyed(); }

void RefTarget::MarkDestroyed() {
  if (IsDestroyed()) return;
  ++generations[slot];
  freeSlots.push_back(slot);
}

void ThrowEmptyReference() { throw std::runtime_error("a required reference is null"); }

}  // namespace quill
