// Service worker that lets the game start offline. pack.py fills in the two constants below; the version changes whenever
// one of the page's own files does. Packs are cached by packs.js; their names change with their content.
const version = 'VERSION';
const files = FILES;  // with hashes, which reject a mix of two versions while the newer one is being uploaded
const nameOf = ({url}) => url.split('/').pop();

// Updates all packs that the phone has cached. The old version keeps running until that is done, since the next start
// may be offline. On a metered connection, islands are left out: the game asks the player before it fetches them.
async function renewPacks(own) {
  const packs = await caches.open('packs'), kept = (await packs.keys()).map(nameOf);
  const {connection} = navigator, isMetered = connection?.type === 'cellular' || connection?.saveData;
  for (const [name, {parts}] of Object.entries(await (await own.match('packs.json')).json())) {
    if (!kept.some(part => part.startsWith(`${name}-`)) || (isMetered && name.startsWith('Season'))) continue;
    for (const part of parts.filter(part => !kept.includes(part))) {
      const answer = await fetch(part);
      if (!answer.ok) throw new Error(`${part}: ${answer.status}`);
      await packs.put(part, answer).catch(console.warn);  // the storage is full
    }
  }
}

self.addEventListener('install', event => event.waitUntil((async () => {
  const own = await caches.open(version);
  await own.addAll(Object.entries(files).map(([file, integrity]) => new Request(file, {cache: 'no-cache', integrity})));
  await renewPacks(own);
  await self.skipWaiting();
})()));

self.addEventListener('activate', event => event.waitUntil((async () => {
  for (const name of await caches.keys()) if (name !== version && name !== 'packs') await caches.delete(name);
  const listed = Object.values(await (await caches.match('packs.json')).json()).flatMap(pack => pack.parts);
  const packs = await caches.open('packs');
  for (const kept of await packs.keys()) if (!listed.includes(nameOf(kept))) await packs.delete(kept);
  await clients.claim();
})()));

self.addEventListener('fetch', event => {
  if (event.request.method !== 'GET') return;
  event.respondWith(caches.match(event.request, {ignoreSearch: true}).then(found => found ?? fetch(event.request)));
});
