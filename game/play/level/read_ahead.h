// For whoever brings something into a level that neither the level nor its templates name. Called while the
// level is loaded, it spares the frame in which that comes a jolt.
#pragma once

#include "engine/assets/names.h"

namespace quill {

// The template, its pictures, and the shapes of its soft bodies. False if there is no such template.
bool ReadAhead(const TemplateName& name);

}  // namespace quill
