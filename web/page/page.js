// Brings the game's files, starts it, and keeps what the player has.
'use strict';

const savesFolder = '/home/web_user/.local/share/quillfire';
const bar = document.querySelector('#waiting i');
const parts = new Map();  // bytes that have come, and that will, by file

function showProgress() {
  let come = 0, whole = 0;
  for (const [loaded, total] of parts.values()) { come += loaded; whole += total; }
  bar.style.width = `${whole ? 100 * come / whole : 0}%`;
}

async function fetchBytes(name, length) {
  const answer = await fetch(name);
  if (!answer.ok) throw new Error(`${name}: ${answer.status}`);
  const bytes = new Uint8Array(length), reader = answer.body.getReader();
  for (let at = 0; ;) {
    const {done, value} = await reader.read();
    if (done) return bytes;
    bytes.set(value, at);
    at += value.length;
    parts.set(name, [at, length]);
    showProgress();
  }
}

// A pack is all its files' bytes in a row; packs.json tells where each one begins.
async function unpack(name, pack) {
  const bytes = await fetchBytes(`${name}.pack`, pack.length);
  const folders = new Set();
  for (const [path, from, to] of pack.files) {
    const slash = path.lastIndexOf('/'), folder = path.slice(0, slash);
    if (!folders.has(folder)) FS.mkdirTree(folder);
    folders.add(folder);
    FS.createDataFile(folder, path.slice(slash + 1), bytes.subarray(from, to), true, false, true);
  }
}

// Copies the saves into the browser's database, all at once: what is written in a row belongs together.
const keep = (() => {
  let timer = 0, running = false, again = false;
  function copy() {
    if (running) { again = true; return; }
    running = true;
    FS.syncfs(false, error => {
      if (error) console.error('The progress was not kept', error);
      running = false;
      if (again) { again = false; copy(); }
    });
  }
  return () => {
    clearTimeout(timer);
    if (document.hidden) copy();  // the page may end at any moment
    else timer = setTimeout(copy, 100);
  };
})();

const words = new URLSearchParams(location.search).get('developer');

var Module = {
  canvas: document.getElementById('canvas'),
  arguments: words === null ? [] : ['--developer', ...words.split(',').filter(Boolean)],
  print: text => console.log(text),
  printErr: text => console.warn(text),
  keepFiles: keep,
  restIsHere: false,
  preRun: [() => {
    addRunDependency('saves');
    FS.mkdirTree(savesFolder);
    FS.mount(IDBFS, {}, savesFolder);
    FS.syncfs(true, () => removeRunDependency('saves'));
    addRunDependency('start');
    start();
  }],
};

async function start() {
  const packs = await (await fetch('packs.json')).json();
  parts.set('start.pack', [0, packs.start.length]);
  await unpack('start', packs.start);
  removeRunDependency('start');
  document.getElementById('waiting').remove();  // or it would catch the fingers
  for (const name in packs) if (name !== 'start') await unpack(name, packs[name]);
  Module.restIsHere = true;
}

// The first touch lets the page sound and fill the screen.
function wake() {
  for (const context of contexts) if (context.state === 'suspended') context.resume();
  if (matchMedia('(pointer: coarse)').matches && !document.fullscreenElement && document.documentElement.requestFullscreen)
    document.documentElement.requestFullscreen({navigationUI: 'hide'})
      .then(() => screen.orientation.lock('landscape')).catch(() => {});
}
const contexts = [], Context = window.AudioContext;
if (Context) window.AudioContext = class extends Context {
  constructor(...given) { super(...given); contexts.push(this); }
};
addEventListener('pointerup', wake);
addEventListener('touchend', wake);
document.addEventListener('visibilitychange', () => {
  for (const context of contexts) document.hidden ? context.suspend() : context.resume();
});

// What is fetched from now on stays on the phone.
async function beKept() {
  if (!navigator.serviceWorker || navigator.serviceWorker.controller) return;
  const controlled = new Promise(done => navigator.serviceWorker.addEventListener('controllerchange', done, {once: true}));
  await navigator.serviceWorker.register('offline.js');
  await Promise.race([controlled, new Promise(done => setTimeout(done, 3000))]);
}

beKept().catch(console.warn).then(() => {
  const script = document.createElement('script');
  script.src = 'quillfire.js';
  document.body.append(script);
});
