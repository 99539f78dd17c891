// Starts the game. What it asks of a phone, the files beside this one give it.
import {bringOthers, bringStart, forGame, insistOn, openMemory} from './packs.js';
import {tellEdges} from './phone.js';
import {keep, openSaves} from './saves.js';
import {watchFrame} from './sharpness.js';

// Nobody sees the story on a phone that stands upright.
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

// Has compiled what the program will soon call. Browsers that do so all at once, or later still, need no help.
function warmUp(program) {
  if (!/Chrome\//.test(navigator.userAgent)) return;
  const worker = new Worker('warm_up.js');
  worker.postMessage(program);
  setTimeout(() => worker.terminate(), 30000);  // by then it has long ended, or never will
}

// The program comes beside its first files, which it waits for.
async function fetchProgram(given, done) {
  const {instance, module} = await insistOn(async () => {
    const answer = await fetch('quillfire.wasm'), isProgram = answer.headers.get('Content-Type') === 'application/wasm';
    if (isProgram) return WebAssembly.instantiateStreaming(answer, given);
    return WebAssembly.instantiate(await answer.arrayBuffer(), given);  // to this server it is mere bytes
  });
  done(instance, module);
  warmUp(module);
}

const words = new URLSearchParams(location.search).get('developer');

// What the program asks of the page.
window.Module = {
  canvas: document.getElementById('canvas'),
  arguments: words === null ? [] : ['--developer', ...words.split(',').filter(Boolean)],
  print: text => console.log(text),
  printErr: text => setTimeout(console.warn, 0, text),  // a frame has no time for it
  instantiateWasm(given, done) {
    fetchProgram(given, done);
    return {};  // it comes later
  },
  preRun: [() => {
    openSaves();
    addRunDependency('start');
    openMemory();
  }],
  postRun: [tellEdges],
  preMainLoop: watchFrame,  // a canvas is empty from the moment its size changes until something is drawn

  showCanvas: () => document.getElementById('duck')?.remove(),  // there is a scene to see
  packs: forGame,
  keepFiles: keep,
  isKept: true,  // until the browser says no
};
addEventListener('pointerup', async () => Module.isKept = await navigator.storage?.persist?.() ?? false, {once: true});

start();
