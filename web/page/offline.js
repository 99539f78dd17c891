// Lets the game start without a network. pack.py writes in a new VERSION whenever one of the page's own files changes;
// packs are kept by packs.js, under names that change with them.
const version = 'VERSION';
const files = FILES;  // with their hashes: who comes while a new version is copied to the server would get half of it
const nameOf = ({url}) => url.split('/').pop();

// The old version plays on until the phone has all of the new one that it had of the old: the next time there may be no
// network. Where it costs money, the game asks before it fetches islands.
async function renewPacks(own) {
  const packs = await caches.open('packs'), kept = (await packs.keys()).map(nameOf);
  const {connection} = navigator, isMetered = connection?.type === 'cellular' || connection?.saveData;
  for (const [name, {parts}] of Object.entries(await (await own.match('packs.json')).json())) {
    if (!kept.some(part => part.startsWith(`${name}-`)) || (isMetered && name.startsWith('Season'))) continue;
    for (const part of parts.filter(part => !kept.includes(part))) {
      const answer = await fetch(part);
      if (!answer.ok) throw new Error(`${part}: ${answer.status}`);
      await packs.put(part, answer).catch(console.warn);  // the phone is full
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
