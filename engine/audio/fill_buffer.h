// Uploads decoded samples to OpenAL as floats, the native format of both the decoder and browsers.
#pragma once

#include <span>

namespace quill {

void FillBuffer(unsigned buffer, std::span<const float> samples, int channels, int rate);

}  // namespace quill
