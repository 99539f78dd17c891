// What makes a page a game on a phone: a screen to fill, sound, sleep, the back gesture, fingers.
import {question} from './packs.js';

// What the camera's hole takes of the screen, the game keeps free of buttons.
export function tellEdges() {
  if (!Module.calledRun) return;
  const style = getComputedStyle(document.documentElement);
  _SetEdges(...['--left', '--right'].map(side => (parseFloat(style.getPropertyValue(side)) || 0) / innerWidth));
}
addEventListener('resize', tellEdges);
screen.orientation?.addEventListener('change', tellEdges);  // from one landscape to the other, nothing is resized

// A touch lets the page sound and fill the screen, also after a call. What nobody sees is silent, whoever asks.
const upright = matchMedia('(orientation: portrait)'), isSeen = () => !document.hidden && !upright.matches;
const contexts = [], Context = window.AudioContext;
if (Context) window.AudioContext = class extends Context {
  constructor(...given) { super(...given); contexts.push(this); }
  async resume() { if (isSeen()) await super.resume(); }
};
const wake = () => { for (const context of contexts) if (context.state !== 'running') context.resume(); };
addEventListener('touchend', wake);

// The screen stays lit while the game is on it. A hidden page loses that, and some browsers wait for a touch.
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
  const endsByPull = 'GestureEvent' in window;  // downwards, as each aim is: so do tablets whose browser has this
  if (isPhone && !isFull && !endsByPull)
    document.documentElement.requestFullscreen?.({navigationUI: 'hide'})
      .then(() => screen.orientation.lock('landscape')).catch(() => {});
});
function tellWhetherSeen() {  // not every browser does so itself
  dispatchEvent(new Event(isSeen() ? 'focus' : 'blur'));
  for (const context of contexts) isSeen() ? context.resume() : context.suspend();
}
let turned = 0;  // when the page was last hidden or shown
document.addEventListener('visibilitychange', () => {
  turned = performance.now();
  keepLit();
  tellWhetherSeen();
});
// On a phone held upright nobody sees it either: it stands still until he turns the phone back.
upright.addEventListener('change', ({matches: isUpright}) => {
  if (!Module.calledRun) return;
  tellWhetherSeen();
  isUpright ? Module.pauseMainLoop() : Module.resumeMainLoop();
});

// The back gesture walks through a few entries of the page's history that all look the same, and each time the game's
// own back button is pressed. Browsers count only entries that were made after a touch.
const roomForBack = 8;
function makeRoomForBack() {
  for (let depth = history.state ?? 0; depth < roomForBack;) history.pushState(++depth, '');
}
function goBack() {
  if (question.open) question.close('no');
  else if (Module.calledRun) _GoBack();
}
addEventListener('popstate', goBack);
// In full screen the first gesture only ends that. So does a call, which leads nowhere.
document.addEventListener('fullscreenchange', () => {
  if (!document.fullscreenElement && !document.hidden && performance.now() - turned > 1000) goBack();
});

// A phone that is short of memory takes that of the graphics away, often during a call, and gives another one later.
// Until then nobody sees what he fights.
const canvas = document.getElementById('canvas');
canvas.addEventListener('webglcontextlost', event => {
  event.preventDefault();  // or it never comes back
  dispatchEvent(new Event('blur'));
});
canvas.addEventListener('webglcontextrestored', () => {
  _LosePictures();
  tellWhetherSeen();
});

// Over the browser's menu the mouse would let go unheard, or choose "Reload". And nobody would find out of a zoom, for
// the game takes all fingers.
for (const event of ['contextmenu', 'gesturestart', 'wheel'])
  addEventListener(event, own => own.preventDefault(), {passive: false});

const fingers = {touchstart: '_FingerDown', touchmove: '_FingerMove', touchend: '_FingerUp'};
for (const [event, tell] of Object.entries(fingers))
  canvas.addEventListener(event, touch => {
    if (touch.cancelable) touch.preventDefault();  // or it would come as a mouse's, too
    if (!Module.calledRun) return;
    const {left, top, width, height} = canvas.getBoundingClientRect();  // not all that a browser calls its window
    for (const {identifier, clientX, clientY} of touch.changedTouches)  // the mouse is 0, so fingers count from 1
      Module[tell](1 + Math.abs(identifier), (clientX - left) / width, (clientY - top) / height);
  });
// One that the phone takes for a gesture of its own, in the middle of an aim, lets go of no shot.
addEventListener('touchcancel', () => { if (Module.calledRun) _LoseFingers(); });
