// Keeps the game's files, so that it also starts without a network. VERSION is written by pack.py: a new one
// fetches everything anew.
const version = 'VERSION';

self.addEventListener('install', event => event.waitUntil((async () => {
  const kept = await caches.open(version);
  await kept.addAll(['./', 'page.js', 'manifest.json', 'icon.png']);  // came before anybody listened
  await self.skipWaiting();
})()));
self.addEventListener('activate', event => event.waitUntil((async () => {
  for (const name of await caches.keys()) if (name !== version) await caches.delete(name);
  await clients.claim();
})()));

self.addEventListener('fetch', event => {
  const address = new URL(event.request.url);
  if (event.request.method !== 'GET' || address.origin !== location.origin) return;
  event.respondWith((async () => {
    const kept = await caches.open(version), name = address.pathname;
    const found = await kept.match(name);
    if (found) return found;
    const answer = await fetch(event.request);
    if (answer.ok) event.waitUntil(kept.put(name, answer.clone()));
    return answer;
  })());
});
