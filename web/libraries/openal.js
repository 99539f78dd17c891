// Music is read in pieces, four a second. OpenAL's own version made new memory for each, and the browser held up the game
// while it tidied the old away: here the same few buffers take all of them.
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
