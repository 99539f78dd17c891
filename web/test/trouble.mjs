// Tests what can go wrong on a phone: node trouble.mjs PAGE
// An old browser; files that fail or stall at first, also the fonts of the player's language; a script added by the
// server that never loads; sound that needs a touch; a slow phone; a failing database; full storage; two pages at once;
// a new version on the server; a lost WebGL context; a phone held upright.
import fs from 'node:fs';
import {Phone, expect, say, upright, wait} from './phone.mjs';

// Allows sound only after a touch, as phones do.
function muteUntilTouched() {
  const Context = AudioContext, {start, stop} = AudioBufferSourceNode.prototype;
  let isTouched = false;
  addEventListener('touchend', () => isTouched = true, true);
  window.AudioContext = class extends Context {
    constructor() {
      super();
      this.addEventListener('statechange', event => { if (!isTouched) event.stopImmediatePropagation(); });
      this.suspend();
    }
    async resume() { if (isTouched) await super.resume(); }
  };
  AudioBufferSourceNode.prototype.start = function(...when) {
    window.hasMusicBegun = true;
    start.apply(this, when);
  };
  AudioBufferSourceNode.prototype.stop = function(...when) {
    window.isStartSkipped = true;
    stop.apply(this, when);
  };
}

await Phone.with(process.argv[2], async phone => {
  await phone.open('', () => { WebAssembly.validate = () => false; });
  await phone.tab.waitForSelector('#too-old');
  await phone.shot('old-browser');

  const broken = new Set(['/Chinese_Letters', '/packs.json', '/quillfire.wasm']);
  const silent = new Set(['/Chinese_Letters', '/quillfire.wasm']);  // the second request for such a file gets no data
  let starts = 0;
  phone.server.prependListener('request', ({url, socket}, answer) => {
    const name = url.replace(/-.*/, '');
    starts += name === '/';
    if (starts === 1 ? name === '/page.js' : broken.delete(name)) socket.destroy();
    else if (silent.delete(name)) answer.write = () => false;
  });
  await phone.open('', () => {
    Object.defineProperty(navigator, 'languages', {value: ['ja-JP']});
    const added = {src: '/counts/visits.js'};
    addEventListener('load', () => document.body.append(Object.assign(document.createElement('script'), added)));
  }, muteUntilTouched);
  await phone.until('scene', 'Intro', 120);
  expect(await phone.tab.evaluate(() => FS.analyzePath('/baked/fonts/MPlusRounded.ttf').exists),
    'the font for Japanese is missing');
  expect(!broken.size && !silent.size, 'no download was interrupted, so nothing was tested');
  await wait(2);
  await phone.shot('japanese-story');
  await phone.tab.waitForFunction(() => window.hasMusicBegun);
  await phone.tab.touchscreen.tap(400, 180);
  await wait(3);
  expect(await phone.tab.evaluate(() => window.isStartSkipped), "the story's music starts with the first touch");
  const isEmpty = await phone.tab.evaluate(() => new Promise(tell => {
    const {width} = canvas, pen = new OffscreenCanvas(1, 1).getContext('2d');
    let time = 0;
    Object.defineProperty(document.timeline, 'currentTime', {get: () => time += 30});  // simulates late frames
    window._OwnMilliseconds = () => 0;
    const look = () => {  // runs after the game's own frame callback
      if (canvas.width === width) return requestAnimationFrame(look);
      pen.drawImage(canvas, 0, 0, 1, 1);
      tell(pen.getImageData(0, 0, 1, 1).data.slice(0, 3).every(part => part === 0));
    };
    requestAnimationFrame(look);
  }));
  expect(!isEmpty, 'the screen is black for a frame');

  await phone.takeSave(fs.readFileSync(new URL('../../tests/play/rich.save', import.meta.url), 'utf8').trim());
  phone.server.prependListener('request', ({url}, answer) => {
    const {writeHead} = answer;  // simulates a server that sends no content type
    if (url.endsWith('.wasm'))
      answer.writeHead = (status, {'Content-Type': _, ...headers}) => writeHead.call(answer, status, headers);
  });
  await phone.open('', () => {
    const {open} = IDBFactory.prototype;
    let count = 0;
    IDBFactory.prototype.open = function(name, version) { return open.call(this, name, count++ ? version : 1); };
  });
  await phone.until('popup', 'DailyRewardsPopup', 120);

  const browser = await phone.tab.createCDPSession();
  const quotaSize = await phone.tab.evaluate(async () => {  // just full: deleting the cached packs makes room
    await navigator.serviceWorker.ready;
    return (await navigator.storage.estimate()).usage;
  });
  await browser.send('Storage.overrideQuotaForOrigin', {origin: new URL(phone.address).origin, quotaSize});
  const {gold} = await phone.state();
  await wait(31);  // the browser remembers the free space for up to 30 seconds
  await phone.click('getRewardBtn');
  await phone.until('gold', gold + 200);
  await wait(2);

  const unseen = await phone.browser.newPage({background: true});
  await unseen.goto(phone.address);
  await phone.tab.touchscreen.tap(1, 1);
  await wait(1);
  expect((await phone.state()).gold === gold + 200, 'a page that opened in the background stopped the visible one');

  const first = phone.tab, last = '/home/web_user/.local/share/quillfire/last';
  await first.evaluate(file => document.addEventListener('visibilitychange', () => {
    FS.writeFile(file, '');
    Module.keepFiles();
  }, {once: true}), last);
  phone.tab = unseen;
  await unseen.bringToFront();
  await phone.until('gold', gold + 200, 120);
  expect(await unseen.evaluate(file => FS.analyzePath(file).exists, last),
    'a file that the first page saved last is lost');
  const startsAnew = first.waitForNavigation();
  await first.bringToFront();
  await startsAnew;
  say('the first page has reloaded');
  await first.close();

  let isThere = false;
  phone.server.prependListener('request', request => {
    if (isThere || !request.url.startsWith('/Season_2')) return;
    request.url = '/of an older version';
    isThere = true;
  });
  await phone.open('?developer=51');
  await phone.until('scene', 'Level', 180);
  await phone.until('aiming', 'yes');
  expect(isThere, 'the page never requested the pack of the second island');
  broken.add('/Season_3_Pack');
  expect(await phone.tab.evaluate(async () => {  // polls in each frame, as the game does
    const isHere = () => FS.analyzePath('/packs/Season_3_Pack').exists;
    while (!isHere() && Module.packs.download('Season_3_Pack') === 0) await new Promise(requestAnimationFrame);
    return isHere();
  }), 'the pack of an island does not arrive if the connection breaks once');
  phone.server.prependListener('request', ({url, socket}) => {
    if (url.startsWith('/Season_4_Pack')) socket.destroy();
  });
  expect(await phone.tab.evaluate(async () => {
    const download = () => Module.packs.download('Season_4_Pack'), failed = 2;
    while (download() !== failed) await new Promise(requestAnimationFrame);
    await new Promise(done => setTimeout(done, 1000));
    return download() !== failed;
  }), 'the button "Try again" does nothing at first');
  await phone.tab.evaluate(() => {
    const graphics = canvas.getContext('webgl2').getExtension('WEBGL_lose_context');
    graphics.loseContext();
    setTimeout(() => graphics.restoreContext(), 1000);
  });
  await phone.until('popup', 'PauseMenu');
  await wait(3);
  await phone.click('ResumeBtn');
  await phone.until('popup', 'none');
  await wait(1);
  await phone.shot('graphics-are-back');
  const emptyPicture = 20e3;  // bytes
  expect((await phone.tab.screenshot()).length > emptyPicture,
    'the screen stays empty after the WebGL context was restored');
  await phone.tab.setViewport(upright);
  await wait(1);
  const {time} = await phone.state();
  await wait(1);
  expect((await phone.state()).time === time, 'the game does not pause while the phone is upright');
  await phone.tab.touchscreen.tap(100, 100);
  await phone.lookAway();
  expect(await phone.tab.evaluate(() => AL.currentCtx.audioCtx.state) === 'suspended',
    'the sound continues while the phone is upright');
});
