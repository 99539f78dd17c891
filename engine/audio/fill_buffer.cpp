#include "engine/audio/fill_buffer.h"

#include <AL/al.h>

namespace quill {

namespace {

constexpr ALenum monoFloats = 0x10010,
                 stereoFloats = 0x10011;  // from AL_EXT_float32; some headers lack them

}  // namespace

void FillBuffer(unsigned buffer, std::span<const float> samples, int channels, int rate) {
  alBufferData(buffer, channels == 2 ? stereoFloats : monoFloats, samples.data(),
               static_cast<ALsizei>(samples.size_bytes()), rate);
}

}  // namespace quill
