// Music is read in pieces, four a second. OpenAL's own version made new memory for each, and the browser held up the game
// while it tidied the old away: here the same few buffers take all of them.
mergeInto(LibraryManager.library, {
  alBufferData: function(id, format, data, size, rate) {
    var buffer = AL.buffers[id], channels = format === 0x1103 /* AL_FORMAT_STEREO16 */ ? 2 : 1;
    var length = size / 2 / channels, sound = buffer.audioBuf;
    if (!sound || sound.length !== length || sound.numberOfChannels !== channels || sound.sampleRate !== rate)
      sound = AL.currentCtx.audioCtx.createBuffer(channels, length, rate);
    for (var channel = 0; channel < channels; ++channel) {
      var values = sound.getChannelData(channel);
      for (var i = 0, from = data / 2 + channel; i < length; ++i, from += channels) values[i] = HEAP16[from] / 32768;
    }
    buffer.audioBuf = sound;
    buffer.bytesPerSample = 2;
    buffer.channels = channels;
    buffer.length = length;
    buffer.frequency = rate;
  },
});
