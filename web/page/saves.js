// The player's saves: the game writes them as files, the browser's database keeps them.
import {forgetFetched, pause} from './packs.js';

const saves = '/home/web_user/.local/share/quillfire';

// Where two pages play, the one that was opened last goes on. The other would write old progress over the new one, so
// it starts anew once somebody comes back to it. One that was opened behind another counts only when it is seen.
const own = String(Math.random());
let shared = {player: own};
async function takeOver() {
  while (document.hidden) {
    await new Promise(done => document.addEventListener('visibilitychange', done, {once: true}));
    await pause(0.5);  // the one that was seen until now is still writing
  }
  try {
    localStorage.player = own;
    shared = localStorage;
  } catch {}  // the browser keeps nothing
}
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

// The game begins once they are there.
export function openSaves() {
  addRunDependency('saves');
  FS.mkdirTree(saves);
  FS.mount(IDBFS, {}, saves);
  read();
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
    writing.commit?.();  // also if the page ends before it hears of it
  }));
}

// Where the phone is full, packs make room for them.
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

// A page that nobody sees may end at any moment.
const hurry = () => { if (timer && document.hidden) copy(); };
document.addEventListener('visibilitychange', hurry);

// The game has written. Tells whether what it wrote before was kept.
export function keep() {
  clearTimeout(timer);
  timer = setTimeout(copy, 100);
  hurry();
  return isKept && isRead;
}
