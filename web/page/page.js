// Brings the game's files, starts it, and gives it what a phone has: a back gesture, sleep, a screen to fill.
const bar = document.getElementById('waiting');
const pause = seconds => new Promise(done => setTimeout(done, seconds * 1000));

// Tries until it works. Meanwhile a sign above the bar says why nothing moves.
async function insistOn(work) {
  for (;;)
    try {
      return await work();
    } catch (error) {
      console.warn(error);
      bar.classList.add('stuck');
      await pause(2);
    }
}

// --- The game's files

let packs = {};  // by name, as packs.json lists them

class Gone extends Error {}

// What was fetched once stays on the phone, where the browser allows it: only pages from https: may.
let isFull = false;
const openKept = async () => isFull ? undefined : globalThis.caches?.open('packs').catch(() => undefined);
async function fetchOnce(file) {
  const kept = await openKept();
  const found = await kept?.match(file);
  if (found) return found;
  const answer = await fetch(file);
  if (!answer.ok) throw new (answer.status === 404 ? Gone : Error)(`${file}: ${answer.status}`);
  kept?.put(file, answer.clone()).catch(console.warn);
  return answer;
}

// A pack is all its files' bytes in a row. Parts that have come stay, also when the connection is lost after them.
async function fetchPack(pack) {
  pack.bytes ??= new Uint8Array(pack.length);
  pack.arrived ??= 0;
  while (pack.parts.length) {
    const reader = (await fetchOnce(pack.parts[0])).body.getReader();
    for (pack.done = pack.arrived; ;) {
      const {done, value} = await reader.read();
      if (done) break;
      bar.classList.remove('stuck');
      pack.bytes.set(value, pack.done);
      pack.done += value.length;
      bar.querySelector('i').style.width = `${100 * pack.done / pack.length}%`;
    }
    pack.arrived = pack.done;
    pack.parts.shift();
  }
}

// The files come into the game's memory bit by bit, since it is being played.
async function unpack(name, pack) {
  await fetchPack(pack);
  await program;
  const {bytes} = pack;
  let from = 0, began = performance.now();
  for (const [path, length] of pack.files) {
    const slash = path.lastIndexOf('/'), folder = path.slice(0, slash);
    if (!FS.analyzePath(folder).exists) FS.mkdirTree(folder);
    FS.createDataFile(folder, path.slice(slash + 1), bytes.subarray(from, from + length), true, false, true);
    from += length;
    if (performance.now() - began < 4) continue;
    await pause(0);
    began = performance.now();
  }
  FS.mkdirTree(`/packs/${name}`);  // a sign for the game that all of it is there
}

// The server only has the packs of its present version. A page that is older starts anew, with that one.
const worker = navigator.serviceWorker, firstController = worker?.controller;
async function renew() {
  if (!firstController || worker.controller !== firstController) return location.reload();
  worker.addEventListener('controllerchange', () => location.reload());
  await (await worker.getRegistration()).update();
}

// Each pack comes after the one before it: later islands show what earlier ones had.
function bring(name) {
  const pack = packs[name];
  return pack.coming ??= (async () => {
    if (pack.after) await bring(pack.after);
    await unpack(name, pack);
  })().catch(error => {
    if (error instanceof Gone && pack.isWanted) renew();
    pack.failed = true;
    pause(2).then(() => pack.failed = pack.coming = undefined);  // whoever needs it may try again
    throw error;
  });
}
const insist = name => insistOn(() => bring(name));

// Only brings it onto the phone; its memory is for the level that is being played.
async function fetchAhead(pack) {
  for (const part of [...pack.parts]) await (await fetchOnce(part)).arrayBuffer();
  pack.isOnPhone = true;
}
async function findPacksOnPhone() {
  const kept = await openKept();
  if (!kept) return;
  for (const pack of Object.values(packs))
    pack.isOnPhone = (await Promise.all(pack.parts.map(part => kept.match(part)))).every(Boolean);
}

let mayUseMobileData = false;
const isMetered = () => !mayUseMobileData && (navigator.connection?.type === 'cellular' || navigator.connection?.saveData);

// How many bytes still have to be sent for it, with the packs before it.
function bytesMissing({isOnPhone, coming, length, after}) {
  return (isOnPhone || coming ? 0 : length) + (after ? bytesMissing(packs[after]) : 0);
}

const question = document.getElementById('metered');
question.addEventListener('close', () => mayUseMobileData = question.returnValue === 'yes');

// --- The player's saves

const saves = '/home/web_user/.local/share/quillfire';

// Where two pages play, the one that was opened last goes on. The other would write old progress over the new one, so
// it starts anew once somebody comes back to it.
const own = String(Math.random()), shared = (() => {
  try {
    localStorage.player = own;
    return localStorage;
  } catch {
    return {player: own};  // a browser that keeps nothing
  }
})();
const isReplaced = () => shared.player !== own;
for (const event of ['visibilitychange', 'pointerup'])
  document.addEventListener(event, () => { if (!document.hidden && isReplaced()) location.reload(); });

// A phone that is short of something takes the browser's database away, or it never answers. Then it is opened anew.
async function ask(work) {
  try {
    return await Promise.race([work(), pause(10).then(() => { throw new Error('The database is silent'); })]);
  } catch (error) {
    IDBFS.dbs = {};
    throw error;
  }
}

let isRead = false;  // or a new game would be written over them
async function read() {
  const load = () => new Promise((done, failed) => FS.syncfs(true, error => error ? failed(error) : done()));
  for (let tries = 5; tries && !isRead; --tries)
    try {
      await ask(load);
      isRead = true;
    } catch (error) {
      console.error('The progress was not read', error);
      await pause(1);
    }
  removeRunDependency('saves');
}

// Copies them into the database, all at once: what is written in a row belongs together.
function store() {
  return new Promise((done, failed) => IDBFS.getDB(saves, (error, database) => {
    if (!database) return failed(error);
    const writing = database.transaction(IDBFS.DB_STORE_NAME, 'readwrite');
    const table = writing.objectStore(IDBFS.DB_STORE_NAME);
    writing.oncomplete = done;
    writing.onabort = () => failed(writing.error);
    table.clear();
    IDBFS.getLocalSet({mountpoint: saves}, (_, {entries}) => {
      for (const path in entries) IDBFS.loadLocalEntry(path, (_, entry) => table.put(entry, path));
    });
  }));
}

// Where the phone is full, packs make room for them.
const insistOnStoring = () => ask(store).catch(() => ask(store)).catch(async () => {
  const kept = await openKept();
  isFull = true;
  for (const pack of await kept?.keys() ?? []) await kept.delete(pack);
  await ask(store);
});

// Tells whether the last ones were kept.
const keep = (() => {
  let timer = 0, running = false, again = false, isKept = true;
  async function copy() {
    again = running;
    if (running || isReplaced() || !isRead) return;
    running = true;
    try {
      await insistOnStoring();
      isKept = true;
    } catch (error) {
      console.error('The progress was not kept', error);
      isKept = false;
    }
    running = false;
    if (again) copy();
  }
  return () => {
    clearTimeout(timer);
    if (document.hidden) copy();  // the page may end at any moment
    else timer = setTimeout(copy, 100);
    return isKept && isRead;
  };
})();

// --- The start

// Nobody sees the story on a phone that stands upright.
async function landscape() {
  const view = matchMedia('(orientation: landscape)');
  if (!view.matches) await new Promise(done => view.addEventListener('change', done, {once: true}));
}

async function start() {
  packs = await insistOn(async () => (await fetch('packs.json')).json());
  packs.start.isWanted = true;
  await insist('start');
  bar.hidden = true;
  landscape().then(() => removeRunDependency('start'));
  await findPacksOnPhone();
  await insist('first');
  await insist('home');
  await worker?.register('offline.js').catch(console.warn);
}

// The program comes beside its first files, which it waits for.
let tellProgram;
const program = new Promise(done => tellProgram = done);
async function fetchProgram(given, done) {
  const {instance, module} = await insistOn(async () => {
    const answer = await fetch('quillfire.wasm'), isProgram = answer.headers.get('Content-Type') === 'application/wasm';
    if (isProgram) return WebAssembly.instantiateStreaming(answer, given);
    return WebAssembly.instantiate(await answer.arrayBuffer(), given);  // to this server it is mere bytes
  });
  done(instance, module);
}

const words = new URLSearchParams(location.search).get('developer');

// What the program asks of the page.
window.Module = {
  canvas: document.getElementById('canvas'),
  arguments: words === null ? [] : ['--developer', ...words.split(',').filter(Boolean)],
  print: text => console.log(text),
  instantiateWasm(given, done) {
    fetchProgram(given, done);
    return {};  // it comes later
  },
  preRun: [() => {
    addRunDependency('saves');
    FS.mkdirTree(saves);
    FS.mount(IDBFS, {}, saves);
    read();
    addRunDependency('start');
    tellProgram();
  }],

  postRun: [tellEdges, () => document.getElementById('duck').remove()],

  printErr: text => setTimeout(console.warn, 0, text),  // a frame has no time for it
  keepFiles: keep,
  isKept: true,  // until the browser says no

  packs: {
    comesLater: name => name in packs,
    // A scene waits for it.
    await(name) {
      if (packs[name].awaited) return;
      packs[name].awaited = packs[name].isWanted = true;
      bar.hidden = false;
      insist(name).then(() => bar.hidden = true);
    },
    // It will be needed soon.
    expect(name) {
      if (packs[name] && !packs[name].coming && !isMetered())
        fetchAhead(packs[name]).catch(console.warn);
    },
    // 0: on its way, 1: waits for Wi-Fi, 2: failed
    download(name) {
      const pack = packs[name];
      if (pack.failed) return 2;
      const bytes = bytesMissing(pack);
      if (bytes && isMetered()) {
        question.querySelector('span').textContent = `${Math.ceil(bytes / 1e6)} MB?`;
        return 1;
      }
      pack.isWanted = true;
      bring(name).catch(console.warn);
      return 0;
    },
    done: name => packs[name].done ?? 0,
    length: name => packs[name].length,
    allowMobileData: () => question.showModal(),
  },
};

start();

// --- The phone

// What the camera's hole takes of the screen, the game keeps free of buttons.
function tellEdges() {
  if (!Module.calledRun) return;
  const style = getComputedStyle(document.documentElement);
  _SetEdges(...['--left', '--right'].map(side => (parseFloat(style.getPropertyValue(side)) || 0) / innerWidth));
}
addEventListener('resize', tellEdges);
screen.orientation?.addEventListener('change', tellEdges);  // from one landscape to the other, nothing is resized

// A touch lets the page sound and fill the screen, also after a call.
const contexts = [], Context = window.AudioContext;
if (Context) window.AudioContext = class extends Context {
  constructor(...given) { super(...given); contexts.push(this); }
};
const wake = () => { for (const context of contexts) if (context.state !== 'running') context.resume(); };
addEventListener('touchend', wake);
addEventListener('pointerup', () => {
  wake();
  makeRoomForBack();
  const isPhone = matchMedia('(pointer: coarse)').matches, isFull = matchMedia('(display-mode: fullscreen)').matches;
  if (isPhone && !isFull)
    document.documentElement.requestFullscreen?.({navigationUI: 'hide'})
      .then(() => screen.orientation.lock('landscape')).catch(() => {});
});
addEventListener('pointerup', async () => Module.isKept = await navigator.storage?.persist?.() ?? false, {once: true});
let turned = 0;  // when the page was last hidden or shown
document.addEventListener('visibilitychange', () => {
  turned = performance.now();
  for (const context of contexts) document.hidden ? context.suspend() : context.resume();
});
// On a phone held upright nobody sees it either: it stands still until he turns the phone back.
matchMedia('(orientation: portrait)').addEventListener('change', ({matches: isUpright}) => {
  if (!Module.calledRun) return;
  dispatchEvent(new Event(isUpright ? 'blur' : 'focus'));
  isUpright ? Module.pauseMainLoop() : Module.resumeMainLoop();
  for (const context of contexts) isUpright ? context.suspend() : context.resume();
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

const fingers = {touchstart: '_FingerDown', touchmove: '_FingerMove', touchend: '_FingerUp'};
for (const [event, tell] of Object.entries(fingers))
  Module.canvas.addEventListener(event, touch => {
    if (touch.cancelable) touch.preventDefault();  // or it would come as a mouse's, too
    if (!Module.calledRun) return;
    for (const {identifier, clientX, clientY} of touch.changedTouches)  // the mouse is 0, so fingers count from 1
      Module[tell](1 + Math.abs(identifier), clientX / innerWidth, clientY / innerHeight);
  });
// One that the phone takes for a gesture of its own, in the middle of an aim, lets go of no shot.
addEventListener('touchcancel', () => { if (Module.calledRun) _LoseFingers(); });

// A phone that doesn't draw so many pixels in time gets fewer, unless the game's own work is what takes so long. After a
// while it may try more again; where fewer are no quicker, something else slows it down, and all come back for good.
const pixelRatio = devicePixelRatio, fewest = 0.5;
let sharpness = 1, frames = 0, late = 0, total = 0, before = 0;
let slowest = 0, calm = 0, patience = 10, isInVain = false;
Object.defineProperty(window, 'devicePixelRatio', {get: () => pixelRatio * sharpness});
function sharpen(share) {
  sharpness = Math.min(1, Math.max(fewest, share));
  calm = 0;
  dispatchEvent(new Event('resize'));
}
function chooseSharpness(took, isLate) {
  if (isLate) slowest = Math.max(slowest, took);
  if (isLate && sharpness > fewest) return sharpen(sharpness * 0.8);
  if (isLate && took > slowest * 0.8) {
    isInVain = true;
    return sharpen(1);
  }
  if (isLate || sharpness === 1 || ++calm < patience) return;
  patience *= 2;
  sharpen(sharpness / 0.8);
}
Module.postMainLoop = () => {
  const now = document.timeline.currentTime;  // of the picture, whenever in its time this is asked
  const took = now - before;
  before = now;
  if (took > 500 || isInVain) return;  // a scene was loading
  ++frames;
  total += took;
  late += took > 22 && _OwnMilliseconds() < 12;
  if (frames < 180) return;
  chooseSharpness(total / frames, late > frames / 3);
  frames = late = total = 0;
};
