// Lets the game start without a network. pack.py writes in a new VERSION whenever one of the page's own files changes;
// packs are kept by packs.js, under names that change with them.
const version = 'VERSION';
const files = ['./', 'too_old.js', 'page.js', 'packs.js', 'phone.js', 'saves.js', 'sharpness.js', 'quillfire.js',
  'quillfire.wasm', 'packs.json', 'manifest.json', 'icon.png'];

self.addEventListener('install', event => event.waitUntil((async () => {
  await (await caches.open(version)).addAll(files);
  await self.skipWaiting();
})()));

self.addEventListener('activate', event => event.waitUntil((async () => {
  for (const name of await caches.keys()) if (name !== version && name !== 'packs') await caches.delete(name);
  const listed = Object.values(await (await caches.match('packs.json')).json()).flatMap(pack => pack.parts);
  const packs = await caches.open('packs');
  for (const {url} of await packs.keys()) if (!listed.includes(url.split('/').pop())) await packs.delete(url);
  await clients.claim();
})()));

self.addEventListener('fetch', event => {
  if (event.request.method !== 'GET') return;
  event.respondWith(caches.match(event.request, {ignoreSearch: true}).then(found => found ?? fetch(event.request)));
});
