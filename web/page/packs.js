// The game's files: fetches them, keeps them on the phone and gives them to the game.
const bar = document.getElementById('waiting');
export const pause = seconds => new Promise(done => setTimeout(done, seconds * 1000));

// Tries until it works. Meanwhile a sign above the bar says why nothing moves.
export async function insistOn(work) {
  for (;;)
    try {
      return await work();
    } catch (error) {
      console.warn(error);
      bar.classList.add('stuck');
      await pause(2);
    }
}

let packs = {};  // by name, as packs.json lists them

let tellMemory;
const memory = new Promise(done => tellMemory = done);
export const openMemory = () => tellMemory();  // the program has come, and with it the place for its files

class Gone extends Error {}

// What was fetched once stays on the phone, where the browser allows it: only pages from https: may.
let isFull = false;
const openKept = async () => isFull ? undefined : globalThis.caches?.open('packs').catch(() => undefined);
async function fetchOnce(file, how) {
  const kept = await openKept();
  const found = await kept?.match(file);
  if (found) return found;
  const answer = await fetch(file, how);
  if (!answer.ok) throw new (answer.status === 404 ? Gone : Error)(`${file}: ${answer.status}`);
  kept?.put(file, answer.clone()).catch(console.warn);
  return answer;
}

// Where the phone is full.
export async function forgetFetched() {
  const kept = await openKept();
  isFull = true;
  for (const pack of await kept?.keys() ?? []) await kept.delete(pack);
}

// Nobody tells a phone that has changed its network that a connection is dead: it only falls silent.
const longestSilence = 20;  // seconds

// A pack is all its files' bytes in a row. Parts that have come stay, also when the connection is lost after them.
async function fetchPack(pack) {
  pack.bytes ??= new Uint8Array(pack.length);
  pack.arrived ??= 0;
  while (pack.parts.length) {
    const [part] = pack.parts, line = new AbortController();
    let silence = 0;
    const clock = setInterval(() => {
      if (++silence <= longestSilence) return;
      pack.silent = part;
      line.abort(new Error(`${part}: nothing comes`));
    }, 1000);
    try {
      const cache = pack.silent === part ? 'reload' : 'default';  // or the browser lets it wait for the dead one
      const reader = (await fetchOnce(part, {signal: line.signal, cache})).body.getReader();
      for (pack.done = pack.arrived; ;) {
        const {done, value} = await reader.read();
        if (done) break;
        silence = 0;
        bar.classList.remove('stuck');
        pack.bytes.set(value, pack.done);
        pack.done += value.length;
        if (pack.isWanted) bar.querySelector('i').style.width = `${100 * pack.done / pack.length}%`;
      }
    } finally {
      clearInterval(clock);
    }
    pack.arrived = pack.done;
    pack.parts.shift();
  }
}

// The files come into the game's memory bit by bit, since it is being played.
async function unpack(name, pack) {
  await fetchPack(pack).catch(async error => {
    if (!(error instanceof TypeError)) throw error;
    await pause(2);  // a phone that has slept finds its connections broken, and has a new one only some moments later
    await fetchPack(pack);
  });
  await memory;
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

// Each pack comes after those whose files it needs: later islands show what earlier ones had.
function bring(name) {
  const pack = packs[name];
  return pack.coming ??= (async () => {
    for (const before of pack.after) await bring(before);
    await unpack(name, pack);
  })().catch(error => {
    if (error instanceof Gone && pack.isWanted) renew();
    pack.failed = true;
    pause(2).then(() => pack.failed = pack.coming = undefined);  // whoever needs it may try again
    throw error;
  });
}
const insist = name => insistOn(() => bring(name));

// Somebody waits for it, and so for those before it.
function want(pack) {
  pack.isWanted = true;
  for (const before of pack.after) want(packs[before]);
}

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
  return after.reduce((sum, before) => sum + bytesMissing(packs[before]), isOnPhone || coming ? 0 : length);
}

export const question = document.getElementById('metered');
question.addEventListener('close', () => mayUseMobileData = question.returnValue === 'yes');

// What the game asks for.
export const forGame = {
  comesLater: name => name in packs,
  // A scene waits for it.
  await(name) {
    if (packs[name].awaited) return;
    packs[name].awaited = true;
    want(packs[name]);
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
    want(pack);
    bring(name).catch(console.warn);
    return 0;
  },
  done: name => packs[name].done ?? 0,
  length: name => packs[name].length,
  allowMobileData: () => question.showModal(),
};

// What the story needs; then, while it is being played, what comes after it.
export async function bringStart() {
  packs = await insistOn(async () => (await fetch('packs.json')).json());
  want(packs.start);
  await insist('start');
  bar.hidden = true;
}
export async function bringOthers() {
  await findPacksOnPhone();
  await insist('first');
  await insist('home');
}
