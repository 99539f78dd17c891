#include "game/screens/offers/pack_picture.h"

#include "engine/object/fields.h"
#include "game/services/store/products.h"

namespace quill {

COMPONENT(PackPicture);

namespace {

constexpr double weaponsLean = 34;  // degrees, so that the weapon sticks out of the crate

}  // namespace

void PackPicture::Describe(Type<PackPicture>& type) {
  type.AddChildReferences<&PackPicture::image, &PackPicture::crate, &PackPicture::piece>();
}

void PackPicture::Show(const Product& pack) {
  const bool hasPicture = !pack.picture.empty();
  image->Object().SetActive(hasPicture);
  crate->SetActive(!hasPicture);
  if (hasPicture) {
    image->sprite = Sprites::Find(pack.picture);
    return;
  }
  const AnyItem item = pack.Items().at(0);
  piece->sprite = Sprites::Find(ItemOf(item).imageRef);
  piece->Object().SetLocalAngle(std::holds_alternative<Weapon*>(item) ? weaponsLean : 0);
}

}  // namespace quill
