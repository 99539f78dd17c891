// Adapts the page to phones: full screen, sound, sleep, the back gesture and touch input.
import {question} from './packs.js';

// Reports the areas beside the camera cutout, which the game keeps free of buttons.
export function reportSafeArea() {
  if (!Module.calledRun) return;
  const style = getComputedStyle(document.documentElement);
  _SetSafeAreaInsets(...['--left', '--right'].map(
    side => (parseFloat(style.getPropertyValue(side)) || 0) / innerWidth));
}
addEventListener('resize', reportSafeArea);
screen.orientation?.addEventListener('change', reportSafeArea);  // a turn by 180° resizes nothing

// Browsers allow sound only after a touch, and require another touch after each phone call. While the page is hidden or
// the phone is held upright, the page stays silent, even if the program resumes its audio context.
const upright = matchMedia('(orientation: portrait)'), isSeen = () => !document.hidden && !upright.matches;
const contexts = [], Context = window.AudioContext;
if (Context) window.AudioContext = class extends Context {
  constructor(...given) {
    super(...given);
    contexts.push(this);
    this.addEventListener('statechange', () => { if (Module.calledRun) _SkipUnheardSound(); }, {once: true});
  }
  async resume() { if (isSeen()) await super.resume(); }
};
const wake = () => { for (const context of contexts) if (context.state !== 'running') context.resume(); };
addEventListener('touchend', wake);

// Keeps the screen on while the game is visible. Browsers revoke that when the page is hidden, and some grant it only
// after a touch.
let light;
async function keepLit() {
  if (document.hidden || (light && !light.released)) return;
  light = await navigator.wakeLock?.request('screen').catch(() => {});
}
keepLit();
addEventListener('pointerup', () => {
  wake();
  keepLit();
  makeRoomForBack();
  const isPhone = matchMedia('(pointer: coarse)').matches, isFull = matchMedia('(display-mode: fullscreen)').matches;
  const endsByPull = 'GestureEvent' in window;  // these browsers exit full screen when a finger drags down to aim
  if (isPhone && !isFull && !endsByPull)
    document.documentElement.requestFullscreen?.({navigationUI: 'hide'})
      .then(() => screen.orientation.lock('landscape')).catch(() => {});
});
function tellWhetherSeen() {  // some browsers don't send these events themselves
  dispatchEvent(new Event(isSeen() ? 'focus' : 'blur'));
  for (const context of contexts) isSeen() ? context.resume() : context.suspend();
}
let turned = 0;  // time of the last change of visibility
document.addEventListener('visibilitychange', () => {
  turned = performance.now();
  keepLit();
  tellWhetherSeen();
});
// An upright phone only shows a request to turn it, so the game pauses.
upright.addEventListener('change', ({matches: isUpright}) => {
  if (!Module.calledRun) return;
  tellWhetherSeen();
  isUpright ? Module.pauseMainLoop() : Module.resumeMainLoop();
});

// Each back gesture removes one of several identical entries from the page's history and presses the game's own back
// button. Browsers only count entries that were added after a touch.
const roomForBack = 8;
function makeRoomForBack() {
  for (let depth = history.state ?? 0; depth < roomForBack;) history.pushState(++depth, '');
}
function goBack() {
  if (question.open) question.close('no');
  else if (Module.calledRun) _GoBack();
}
addEventListener('popstate', goBack);
// In full screen, the browser uses the first back gesture to leave full screen. So leaving full screen presses the
// game's back button, too. An incoming call also leaves full screen, but hides the page. It must not press the button.
document.addEventListener('fullscreenchange', () => {
  if (!document.fullscreenElement && !document.hidden && performance.now() - turned > 1000) goBack();
});

// A phone that is short of memory may take the WebGL context away, often during a call, and restore it later. Until
// then nothing can be drawn, so the game pauses.
const canvas = document.getElementById('canvas');
canvas.addEventListener('webglcontextlost', event => {
  event.preventDefault();  // else the context is never restored
  dispatchEvent(new Event('blur'));
});
canvas.addEventListener('webglcontextrestored', () => {
  _LosePictures();
  tellWhetherSeen();
});

// While the context menu is open, the release of the mouse button gets lost, and the player may choose "Reload".
// Zooming must be prevented because the game takes all touches, so nobody could zoom back out. "touchmove" is for
// browsers that ignore "touch-action" in the style sheet: two fingers could zoom there while the phone is held upright.
for (const event of ['contextmenu', 'gesturestart', 'touchmove', 'wheel'])
  addEventListener(event, own => { if (own.cancelable) own.preventDefault(); }, {passive: false});

const fingerOf = ({identifier}) => 1 + Math.abs(identifier);  // 0 is the mouse
const fingers = {touchstart: '_FingerDown', touchmove: '_FingerMove', touchend: '_FingerUp'};
for (const [event, tell] of Object.entries(fingers))
  canvas.addEventListener(event, touch => {
    if (touch.cancelable) touch.preventDefault();  // else the browser would send mouse events as well
    if (!Module.calledRun) return;
    const {left, top, width, height} = canvas.getBoundingClientRect();  // may be smaller than the window
    for (const each of touch.changedTouches)
      Module[tell](fingerOf(each), (each.clientX - left) / width, (each.clientY - top) / height);
  });
// When the phone takes an aiming finger for a system gesture, the aim is canceled and nothing is fired. When it rejects
// a resting palm, the aim of another finger continues.
canvas.addEventListener('touchcancel', ({changedTouches}) => {
  if (Module.calledRun) for (const each of changedTouches) _LoseFinger(fingerOf(each));
});
