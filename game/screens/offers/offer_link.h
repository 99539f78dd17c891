// Makes a button lead to what is for sale.
#pragma once

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

NAMED_ENUM(Offer, Gems, Gold, Packs)

class OfferLink final : public Component {
 public:
  static void Describe(Type<OfferLink>& type);
  void OnStart() override;

 private:
  Offer leadsTo{};
};

}  // namespace quill
