// Fetches the game's packs, caches them on the phone, and copies their files into the program's file system.
const bar = document.getElementById('waiting');
export const pause = seconds => new Promise(done => setTimeout(done, seconds * 1000));

// Repeats the work until it succeeds. After a failure, an icon above the progress bar signals that there is no
// connection.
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

let packs = {};  // by name, from packs.json

let tellMemory;
const memory = new Promise(done => tellMemory = done);
export const openMemory = () => tellMemory();  // called when the program and its file system are loaded

let tellFirstPack;
export const firstPack = new Promise(done => tellFirstPack = done);  // resolves when one pack has been downloaded

class Gone extends Error {}

// Fetched files stay in the browser's cache storage, which only pages from https: may use.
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

// Called when the phone's storage is full: deletes the cached packs and caches no more.
export async function forgetFetched() {
  const kept = await openKept();
  isFull = true;
  for (const pack of await kept?.keys() ?? []) await kept.delete(pack);
}

// When a phone changes its network, connections aren't closed: they only stop delivering data.
export const longestSilence = 20;  // seconds

// Fetches the remaining parts of a pack. A lost connection costs only the part that was on its way.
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
      const cache = pack.silent === part ? 'reload' : 'default';  // else the browser would wait for the stalled request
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

// Copies the files of a pack into the program's file system, 4 ms at a time, since the game is running.
async function unpack(name, pack) {
  await fetchPack(pack).catch(async error => {
    if (!(error instanceof TypeError)) throw error;
    await pause(2);  // after a phone has slept, its connections are broken, and a new one takes a moment
    await fetchPack(pack);
  });
  tellFirstPack();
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
  FS.mkdirTree(`/packs/${name}`);  // tells the game that the pack is complete
}

// Called when the server no longer has a pack, because it has a newer version: reloads the page with that one.
const worker = navigator.serviceWorker, firstController = worker?.controller;
async function renew() {
  if (!firstController || worker.controller !== firstController) return location.reload();
  worker.addEventListener('controllerchange', () => location.reload());
  await (await worker.getRegistration()).update();
}

// Fetches and unpacks a pack after those that it depends on: later islands reuse the pictures of earlier ones.
function bring(name) {
  const pack = packs[name];
  return pack.coming ??= (async () => {
    for (const before of pack.after) await bring(before);
    await unpack(name, pack);
  })().catch(error => {
    if (error instanceof Gone && pack.isWanted) renew();
    pack.failed = true;
    // Allows another attempt after half a second: by then the game has noticed the failure, and the player can't have
    // tapped "Try again" yet.
    pause(0.5).then(() => pack.failed = pack.coming = undefined);
    throw error;
  });
}
const insist = name => insistOn(() => bring(name));

// Marks a pack and its dependencies as needed right now, so that the progress bar shows them.
function want(pack) {
  pack.isWanted = true;
  for (const before of pack.after) want(packs[before]);
}

// Only caches the pack, without unpacking it: the level that is being played needs the memory.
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

// Returns how many bytes must still be downloaded for a pack and its dependencies.
function bytesMissing({isOnPhone, coming, length, after}) {
  return after.reduce((sum, before) => sum + bytesMissing(packs[before]), isOnPhone || coming ? 0 : length);
}

export const question = document.getElementById('metered');
question.addEventListener('close', () => mayUseMobileData = question.returnValue === 'yes');

// The functions that the game calls.
export const forGame = {
  comesLater: name => name in packs,
  // A scene can't open without this pack: shows the progress bar until it is complete.
  await(name) {
    if (packs[name].awaited) return;
    packs[name].awaited = true;
    want(packs[name]);
    bar.hidden = false;
    insist(name).then(() => bar.hidden = true);
  },
  // The pack will be needed soon: caches it, unless the connection is metered.
  expect(name) {
    if (packs[name] && !packs[name].coming && !isMetered())
      fetchAhead(packs[name]).catch(console.warn);
  },
  // Starts the download if necessary. Returns 0: in progress, 1: waits for Wi-Fi, 2: failed.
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

// bringStart() fetches what the story needs, bringOthers() the rest while the story is playing.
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
