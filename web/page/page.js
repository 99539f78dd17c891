// Starts the game and connects it with the other scripts in this folder.
import {bringOthers, bringStart, firstPack, forGame, insistOn, longestSilence, openMemory, pause} from './packs.js';
import {reportSafeArea} from './phone.js';
import {keep, openSaves} from './saves.js';
import {watchFrame} from './sharpness.js';

// Resolves when the phone is held in landscape. Until then, the story would play unseen.
async function landscape() {
  const view = matchMedia('(orientation: landscape)');
  if (!view.matches) await new Promise(done => view.addEventListener('change', done, {once: true}));
}

async function start() {
  await bringStart();
  landscape().then(() => removeRunDependency('start'));
  await bringOthers();
  await navigator.serviceWorker?.register('offline.js').catch(console.warn);
}

// Compiles functions that will be called soon, in a worker. Only browsers based on Chromium need this, since they
// compile each function at its first call.
function warmUp(program) {
  if (!/Chrome\//.test(navigator.userAgent)) return;
  const worker = new Worker('warm_up.js');
  worker.postMessage(program);
  setTimeout(() => worker.terminate(), 30000);  // by then the worker is done or stuck
}

// Downloads and compiles the program, in parallel with the first pack. That pack is larger, so if the program is still
// missing long after it, the program's connection has stopped delivering data. Each new attempt gets twice as much time,
// since the network may only be slow.
async function fetchProgram(given, done) {
  let patience = longestSilence;
  const {instance, module} = await insistOn(async () => {
    const line = new AbortController(), limit = patience;
    firstPack.then(() => pause(limit)).then(() => {
      patience = 2 * limit;
      line.abort(new Error('quillfire.wasm: nothing comes'));
    });
    const answer = await fetch('quillfire.wasm', {signal: line.signal});
    const isProgram = answer.headers.get('Content-Type') === 'application/wasm';
    // Browsers only compile a program during the download if its content type is application/wasm.
    if (isProgram) return WebAssembly.instantiateStreaming(answer, given);
    return WebAssembly.instantiate(await answer.arrayBuffer(), given);
  });
  done(instance, module);
  warmUp(module);
}

// "?developer" opens the cheats, but not on uploaded pages: they have a domain name, unlike the page from ./phone.
const isLocal = /^(localhost|[\d.]+)$/.test(location.hostname);
const words = isLocal ? new URLSearchParams(location.search).get('developer') : null;

// Settings and functions for the program: the upper ones for emscripten, the lower ones for the game.
window.Module = {
  canvas: document.getElementById('canvas'),
  arguments: words === null ? [] : ['--developer', ...words.split(',').filter(Boolean)],
  print: text => console.log(text),
  printErr: text => setTimeout(console.warn, 0, text),  // logging would delay the frame
  instantiateWasm(given, done) {
    fetchProgram(given, done);
    return {};  // done() passes the program on later
  },
  preRun: [() => {
    openSaves();
    addRunDependency('start');
    openMemory();
  }],
  postRun: [reportSafeArea],
  preMainLoop: watchFrame,  // before anything is drawn, since a change of size clears the canvas

  showCanvas: () => document.getElementById('duck')?.remove(),  // the first scene is ready
  packs: forGame,
  keepFiles: keep,
  isKept: true,  // until the browser refuses persistent storage
};

// Asks the browser never to delete the progress. Firefox would show this question to the player, in the middle of the
// story. There, the page only checks whether the storage is persistent.
const ask = /Firefox\//.test(navigator.userAgent) ? 'persisted' : 'persist';
addEventListener('pointerup', async () => Module.isKept = await navigator.storage?.[ask]?.() ?? false, {once: true});

start();
