// Plays the page in a browser as on a phone: node touch.mjs PAGE PICTURES [PART…]
// Needs chromium, puppeteer-core from npm, and a page built with -DDEVELOPER=ON.
import fs from 'node:fs';
import puppeteer from 'puppeteer-core';
import {serve} from './serve.mjs';

const [page, pictures, ...parts] = process.argv.slice(2);
const phone = {width: 800, height: 360, deviceScaleFactor: Number(process.env.SCALE ?? 1.5), isMobile: true, hasTouch: true,
  isLandscape: true};
fs.mkdirSync(pictures, {recursive: true});
const server = await serve(page);
const address = `http://localhost:${server.address().port}/`;
const browser = await puppeteer.launch({
  executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium', protocolTimeout: 600000,
  args: ['--no-sandbox', '--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader',
    '--ignore-gpu-blocklist'],
});
const wait = seconds => new Promise(done => setTimeout(done, seconds * 1000));
const say = (...words) => console.log(((performance.now() - began) / 1000).toFixed(1).padStart(6), ...words);
const began = performance.now();

async function open(query = '') {
  const tab = await browser.newPage();
  tab.on('console', message => say('  page:', message.text()));
  tab.on('pageerror', error => say('  page error:', error.message, error.stack));
  await tab.setViewport(phone);
  if (process.env.OPENED) await tab.evaluateOnNewDocument(noteOpenedFiles);
  await tab.goto(address + query);
  return tab;
}

// OPENED=FILE writes down what the game reads: with that, packs.txt says what belongs into the first pack.
function noteOpenedFiles() {
  window.opened = new Set();
  document.addEventListener('DOMContentLoaded', () => Module.preRun.push(() => {
    const open = FS.open;
    FS.open = (path, ...rest) => { opened.add(String(path)); return open(path, ...rest); };
  }));
}

const state = tab => tab.evaluate(() => window.Module?.calledRun ? JSON.parse(UTF8ToString(_PlayState())) : {});
async function until(tab, what, value, seconds) {
  const end = Date.now() + seconds * 1000;
  for (;;) {
    const now = await state(tab).catch(error => ({error: error.message}));
    if (now[what] === value) return now;
    if (Date.now() > end) throw new Error(`${what} is ${now[what]}, not ${value}: ${JSON.stringify(now)}`);
    await wait(0.1);
  }
}
async function shot(tab, name) {
  await tab.screenshot({path: `${pictures}/${name}.png`});
  say('picture', name);
}

// Presses a button, by its object's name, once it rests.
async function click(tab, name, seconds = 20) {
  const end = Date.now() + seconds * 1000;
  for (let before; ;) {
    const at = await tab.evaluate(name => JSON.parse(UTF8ToString(ccall('ClickPoint', 'number', ['string'], [name]))), name);
    if (Array.isArray(at) && before && Math.hypot(at[0] - before[0], at[1] - before[1]) < 1) {
      say('click', name);
      return tab.touchscreen.tap(at[0] / phone.deviceScaleFactor, at[1] / phone.deviceScaleFactor);
    }
    if (Date.now() > end) throw new Error(`${name}: ${JSON.stringify(at)}`);
    before = Array.isArray(at) ? at : undefined;
    await wait(0.1);
  }
}

// From and to as a play script writes them: for a screen that is 1080 pixels high.
async function drag(tab, x, y, toX, toY, seconds, name) {
  const at = part => [(x + (toX - x) * part) * phone.height / 1080, (y + (toY - y) * part) * phone.height / 1080];
  const finger = await tab.touchscreen.touchStart(...at(0));
  const steps = 12;
  for (let i = 1; i <= steps; ++i) {
    await wait(seconds / steps);
    await finger.move(...at(i / steps));
  }
  await wait(0.3);
  if (name) await shot(tab, name);
  await finger.end();
}

// How long the game's own work takes in a frame, and how many frames a second there are.
const measure = (tab, seconds) => tab.evaluate(seconds => new Promise(done => {
  const times = [], start = performance.now();
  (function next() {
    times.push(_FrameMilliseconds());
    if (performance.now() - start < seconds * 1000) return requestAnimationFrame(next);
    times.sort((a, b) => a - b);
    done({median: times[times.length >> 1], p99: times[Math.floor(times.length * 0.99)],
      perSecond: times.length / seconds, wasmMegabytes: HEAP8.length / 2 ** 20});
  })();
}), seconds);

const plays = {
  // Only pictures, at some times: for the first steps.
  async first() {
    const tab = await open(process.env.QUERY ?? '');
    for (const seconds of [5, 10, 15]) {
      await wait(seconds);
      await shot(tab, `first-${Math.round((performance.now() - began) / 1000)}`);
      say(JSON.stringify(await state(tab).catch(error => error.message)));
    }
    await tab.close();
  },

  // From the first launch over a won level to the map; then everything is still there.
  async road() {
    let tab = await open();
    await until(tab, 'scene', 'Intro', 120);
    say('the story begins');
    await wait(3);
    await shot(tab, 'start');
    await click(tab, 'SkipBtn', 60);
    await until(tab, 'aiming', 'yes', 60);
    await shot(tab, 'level-1');
    await drag(tab, 900, 500, 540, 750, 0.4, 'level-1-aimed');
    await wait(0.5);
    await shot(tab, 'level-1-shot');
    await until(tab, 'enemies', 0, 60);
    await click(tab, 'NextStageBtn');
    await until(tab, 'stage', 2, 60);
    await wait(4);
    await until(tab, 'aiming', 'yes', 60);
    await drag(tab, 900, 500, 520, 620, 0.4);
    await until(tab, 'enemies', 0, 60);
    await click(tab, 'EndLevelBtn');
    await until(tab, 'result', 'won', 60);
    await wait(3);
    await shot(tab, 'level-1-won');
    await click(tab, 'NoThanksBtn');
    await click(tab, 'ContinueBtn');
    await until(tab, 'scene', 'LevelMap', 60);
    await wait(5);
    await shot(tab, 'map');
    const before = await state(tab);
    if (process.env.OPENED) fs.writeFileSync(process.env.OPENED, (await tab.evaluate(() => [...opened].sort())).join('\n'));
    await tab.reload();
    await until(tab, 'scene', 'MainMenu', 120);
    await wait(4);
    await shot(tab, 'menu-after-reload');
    if ((await state(tab)).popup !== 'none') await click(tab, 'CloseBtn');  // an offer
    await click(tab, 'BattleBtn');
    await until(tab, 'scene', 'LevelMap', 60);
    await wait(5);
    await shot(tab, 'map-after-reload');
    const after = await state(tab);
    if (after.gold !== before.gold || after.gold === 0) throw new Error(`gold: ${before.gold}, then ${after.gold}`);
    say(`kept: ${after.gold} gold`);
    await wait(1);
    await tab.close();
  },

  // A late level, and how fast it runs.
  async level30() {
    const tab = await open('?developer=30');
    await until(tab, 'aiming', 'yes', 120);
    await wait(1);
    await shot(tab, 'level-30');
    say('frames', JSON.stringify(await measure(tab, 10)));
    await drag(tab, 900, 500, 540, 650, 0.4, 'level-30-aimed');
    await wait(1);
    await shot(tab, 'level-30-shot');
    await tab.close();
  },

  // After the first touch there is music.
  async sound() {
    const tab = await open();
    await until(tab, 'scene', 'Intro', 120);
    await tab.touchscreen.tap(400, 100);
    await wait(3);
    const heard = await tab.evaluate(async () => {
      const meter = AL.currentCtx.audioCtx.createAnalyser(), wave = new Float32Array(meter.fftSize);
      AL.currentCtx.gain.connect(meter);
      let loudest = 0;
      for (let i = 0; i < 50; ++i) {
        await new Promise(done => setTimeout(done, 50));
        meter.getFloatTimeDomainData(wave);
        loudest = Math.max(loudest, ...wave.map(Math.abs));
      }
      return {context: AL.currentCtx.audioCtx.state, loudest};
    });
    say(JSON.stringify(heard));
    if (!heard.loudest) throw new Error('it is silent');
    await tab.close();
  },

  // With the network gone, the page still starts.
  async offline() {
    let tab = await open();
    await tab.waitForFunction(() => Module.restIsHere, {timeout: 120000});
    await wait(2);
    await tab.close();
    server.close();
    server.closeAllConnections();
    tab = await open();
    await tab.waitForFunction(() => Module.calledRun && Module.restIsHere, {timeout: 120000});
    await wait(5);
    say((await state(tab)).scene, 'without a server');
    await shot(tab, 'offline');
    await tab.close();
  },
};

for (const part of parts.length ? parts : ['sound', 'road', 'level30', 'offline'])
  try {
    say(part);
    await plays[part]();
    say(part, 'ok; from the server:', (server.bytes / 1e6).toFixed(1), 'MB');
  } catch (error) {
    say(part, 'failed:', error.stack);
    process.exitCode = 1;
    for (const tab of await browser.pages()) await tab.screenshot({path: `${pictures}/failed-${part}.png`}).catch(() => {});
  }
await browser.close();
server.close();
