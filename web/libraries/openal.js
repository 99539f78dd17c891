// Replaces emscripten's alBufferData(). Music is streamed in pieces, four per second. The original allocates memory for
// each, and the garbage collection causes hitches; this version reuses the same few buffers.
mergeInto(LibraryManager.library, {
  alBufferData: function(id, format, data, size, rate) {
    var buffer = AL.buffers[id], channels = format === 0x10011 /* stereo floats */ ? 2 : 1;
    var length = size / 4 / channels, sound = buffer.audioBuf, samples = HEAPF32.subarray(data / 4, (data + size) / 4);
    if (!sound || sound.length !== length || sound.numberOfChannels !== channels || sound.sampleRate !== rate)
      sound = AL.currentCtx.audioCtx.createBuffer(channels, length, rate);
    if (channels === 1) {
      sound.getChannelData(0).set(samples);
    } else {
      var left = sound.getChannelData(0), right = sound.getChannelData(1);
      for (var i = 0; i < length; ++i) {
        left[i] = samples[2 * i];
        right[i] = samples[2 * i + 1];
      }
    }
    buffer.audioBuf = sound;
    buffer.bytesPerSample = 4;
    buffer.channels = channels;
    buffer.length = length;
    buffer.frequency = rate;
  },
});
