// Hands unpacked samples over to OpenAL: floats, as both the unpacker and browsers have them.
#pragma once

#include <span>

namespace quill {

void FillBuffer(unsigned buffer, std::span<const float> samples, int channels, int rate);

}  // namespace quill
