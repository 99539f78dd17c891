// Records solid contacts while the solver runs and delivers them afterwards, once per pair of colliders.
#pragma once

#include <box2d/box2d.h>

namespace quill::Contacts {

void Listen(b2World& world);
void Deliver();
void Reset();

}  // namespace quill::Contacts
