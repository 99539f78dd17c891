// Adapts the resolution to the phone. If frames are late although the game's own work takes little time, the phone has
// too many pixels to draw, so the resolution drops. After a while, a higher resolution is tried again. If a lower one
// doesn't help, something else is slow, and the full resolution returns for good.
const allPixels = devicePixelRatio, fewest = 0.5, step = 0.8;
const framesToJudge = 180, lateAfter = 22, mostOwnWork = 12, sceneWasLoading = 500;  // the last three in milliseconds

let sharpness = 1;
Object.defineProperty(window, 'devicePixelRatio', {get: () => allPixels * sharpness});
function sharpen(share) {
  sharpness = Math.min(1, Math.max(fewest, share));
  calm = 0;
  dispatchEvent(new Event('resize'));
}

let slowest = 0, calm = 0, patience = 10, isInVain = false;
function chooseSharpness(took, isLate) {
  if (isLate) slowest = Math.max(slowest, took);
  if (isLate && sharpness > fewest) return sharpen(sharpness * step);
  if (isLate && took > slowest * step) {
    isInVain = true;
    return sharpen(1);
  }
  if (isLate || sharpness === 1 || ++calm < patience) return;
  patience *= 2;
  sharpen(sharpness / step);
}

let frames = 0, late = 0, total = 0, before = 0;
export function watchFrame() {
  const now = document.timeline.currentTime;  // the time stamp of the frame, which stays the same throughout
  const took = now - before;
  before = now;
  if (took > sceneWasLoading || isInVain) return;
  ++frames;
  total += took;
  late += took > lateAfter && _OwnMilliseconds() < mostOwnWork;
  if (frames < framesToJudge || _IsStageRunning()) return;  // a change of resolution causes a hitch
  chooseSharpness(total / frames, late > frames / 3);
  frames = late = total = 0;
}
