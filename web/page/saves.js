// Stores the player's saves: the game writes files, which are copied to the browser's database.
import {forgetFetched, pause} from './packs.js';

const saves = '/home/web_user/.local/share/quillfire';

// If the game is open in two pages, the one opened last owns the saves. The other one reloads when the player returns
// to it; else it would overwrite newer progress. A page that opens in the background takes over only when it becomes
// visible.
const own = String(Math.random());
let shared = {player: own};
async function takeOver() {
  while (document.hidden) {
    await new Promise(done => document.addEventListener('visibilitychange', done, {once: true}));
    await pause(0.5);  // the page that was visible until now may still be writing
  }
  try {
    localStorage.player = own;
    shared = localStorage;
  } catch {}  // the browser stores nothing
}
const isReplaced = () => shared.player !== own;
for (const event of ['visibilitychange', 'pointerup'])
  document.addEventListener(event, () => { if (!document.hidden && isReplaced()) location.reload(); });

// A phone that is short of resources may close the database or leave its requests unanswered. In that case the
// connection is dropped, so that the next attempt opens a new one.
async function ask(work) {
  try {
    return await Promise.race([work(), pause(10).then(() => { throw new Error('The database is silent'); })]);
  } catch (error) {
    IDBFS.dbs = {};
    throw error;
  }
}

let isRead = false;  // until then nothing is written, so that a new game can't overwrite the saves
async function read() {
  await takeOver();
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

// Starts reading the saves. The game begins when that is done.
export function openSaves() {
  addRunDependency('saves');
  FS.mkdirTree(saves);
  FS.mount(IDBFS, {}, saves);
  read();
}

// Copies all files to the database in one transaction, since files that are written together depend on each other.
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
    writing.commit?.();  // succeeds even if the page is closed right now
  }));
}

// If the storage is full, deletes the cached packs to make room for the saves.
const insistOnStoring = () => ask(store).catch(() => ask(store)).catch(async () => {
  await forgetFetched();
  await ask(store);
});

let timer = 0, isKept = true;
async function copy() {
  clearTimeout(timer);
  timer = 0;
  if (isReplaced() || !isRead) return;
  try {
    await insistOnStoring();
    isKept = true;
  } catch (error) {
    console.error('The progress was not kept', error);
    isKept = false;
  }
}

// A hidden page may be closed at any moment, so pending changes are stored at once.
const hurry = () => { if (timer && document.hidden) copy(); };
document.addEventListener('visibilitychange', hurry);

// Called after the game has written files. Returns whether everything written before is stored.
export function keep() {
  clearTimeout(timer);
  timer = setTimeout(copy, 100);
  hurry();
  return isKept && isRead;
}
