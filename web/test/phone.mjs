// Simulates a phone: a browser with touch input. If PICTURES is set, screenshots are written to that folder.
import {createHash} from 'node:crypto';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import puppeteer from 'puppeteer-core';
import {serve} from '../serve.mjs';

// Landscape and portrait.
const across = {width: 800, height: 360, deviceScaleFactor: Number(process.env.SCALE ?? 1.5), isMobile: true,
  hasTouch: true, isLandscape: true};
export const upright = {width: 360, height: 800, isMobile: true, hasTouch: true};
const {PICTURES: pictures, CHROMIUM: executablePath = '/usr/bin/chromium'} = process.env;
const began = performance.now();

export const wait = seconds => new Promise(done => setTimeout(done, seconds * 1000));
export const say = (...words) => console.log(((performance.now() - began) / 1000).toFixed(1).padStart(6), ...words);

export function expect(isSo, what) {
  if (!isSo) throw new Error(what);
}

export class Phone {
  static async with(page, play) {
    const phone = new Phone();
    phone.server = await serve(page, 0, '127.0.0.1');
    phone.address = `http://localhost:${phone.server.address().port}/`;
    phone.server.prependListener('request', ({url}) => {  // the first level's pack is fetched after the story's
      if (url.startsWith('/first-')) phone.bytesToTheStory ??= phone.server.bytes;
    });
    phone.browser = await puppeteer.launch({executablePath, protocolTimeout: 600000,
      networkEnabled: false,  // else the browser keeps all responses in memory
      args: ['--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist',
        '--disable-background-networking', '--disable-component-update', '--disable-sync', '--disable-quic',
        ...process.getuid() === 0 ? ['--no-sandbox'] : []]});  // required for root
    try {
      await play(phone);
    } catch (error) {
      say(error.stack);
      await phone.shot('failed').catch(() => {});
      process.exitCode = 1;
    }
    await phone.browser.close();
    phone.server.close();
  }

  open(query = '', ...runFirst) {
    return this.openHeld(across, query, ...runFirst);
  }
  async openHeld(view, query = '', ...runFirst) {
    await this.tab?.close();
    this.tab = await this.browser.newPage();
    this.tab.on('console', message => say('  page:', message.text()));
    this.tab.on('pageerror', error => say('  page error:', error.message, error.stack));
    await this.tab.setViewport(view);
    for (const each of runFirst) await this.tab.evaluateOnNewDocument(each);
    await this.tab.goto(this.address + query);
  }

  // Interrupts every fifth download of a pack's part.
  breakConnections() {
    let count = 0;
    this.server.prependListener('request', ({url, socket}) => {
      if (url.endsWith('.pack') && ++count % 5 === 0) setTimeout(() => socket.destroy(), 1);
    });
  }
  // Puts a newer version on the server, in which all packs have other names, and waits until the phone has installed
  // it. First offers an incomplete version, which the phone must reject.
  async update(page) {
    const later = fs.mkdtempSync(path.join(os.tmpdir(), 'later-page-')), {port} = this.server.address();
    for (const file of fs.readdirSync(page))
      fs.symlinkSync(path.resolve(page, file), path.join(later, file.replace('.pack', '-later.pack')));
    const read = file => fs.readFileSync(path.join(page, file), 'utf8');
    const copy = (file, text) => {
      for (const ending of ['', '.br', '.gzip']) fs.rmSync(path.join(later, file + ending));
      fs.writeFileSync(path.join(later, file), text);
    };
    const hash = text => createHash('sha256').update(text).digest('base64');
    const packs = read('packs.json'), laterPacks = packs.replaceAll('.pack"', '-later.pack"');
    copy('offline.js', read('offline.js').replace("version = '", "version = 'later ")
      .replace(hash(packs), hash(laterPacks)));
    copy('icon.png', 'smaller');  // some servers recompress pictures
    this.loseNetwork();
    this.server = await serve(later, port, '127.0.0.1');
    expect(await this.lookForUpdate() === 'redundant', 'the phone installed an incomplete new version');
    copy('packs.json', laterPacks);
    expect(await this.lookForUpdate() === 'activated', 'the phone did not install the new version');
    fs.rmSync(later, {recursive: true});
  }
  // Returns what becomes of the new service worker: "activated" or "redundant".
  lookForUpdate() {
    return this.tab.evaluate(async () => {
      const registration = await navigator.serviceWorker.ready;
      await registration.update();
      const {installing: found} = registration;
      while (!/redundant|activated/.test(found.state))
        await new Promise(done => found.addEventListener('statechange', done, {once: true}));
      return found.state;
    });
  }
  loseNetwork() {
    this.server.close();
    this.server.closeAllConnections();
  }

  // Returns the values that a play script can read.
  state() {
    return this.tab.evaluate(() => {
      performance.mark('asks');  // lets measure.mjs ignore this work
      return window.Module?.calledRun ? JSON.parse(UTF8ToString(_GameStateAsJson())) : {};
    });
  }
  async until(what, value, seconds = 60) {
    for (const end = Date.now() + seconds * 1000; ;) {
      const now = await this.state().catch(error => ({error: error.message}));
      if (now[what] === value) return say(what, value);
      if (Date.now() > end) throw new Error(`${what} is ${now[what]}, not ${value}: ${JSON.stringify(now)}`);
      await wait(0.1);
    }
  }

  // Makes a back gesture, after giving a newly opened popup time to settle.
  async back() {
    await wait(1);
    await this.tab.goBack();
  }

  // Hides the page for a while, as an incoming call does.
  async lookAway() {
    const other = await this.browser.newPage();
    await other.bringToFront();
    await wait(1);
    await this.tab.bringToFront();
    await other.close();
    await wait(1);
  }

  async shot(name) {
    if (!pictures) return;
    fs.mkdirSync(pictures, {recursive: true});
    await this.tab.screenshot({path: `${pictures}/${name}.png`});
  }

  // Presses the button with this object name as soon as it stands still.
  async click(name, seconds = 30) {
    for (let end = Date.now() + seconds * 1000, before; ;) {
      const at = await this.tab.evaluate(name => {
        performance.mark('asks');
        const found = JSON.parse(UTF8ToString(ccall('FindClickPoint', 'number', ['string'], [name])));
        return Array.isArray(found) ? found.map(pixels => pixels / devicePixelRatio) : found;
      }, name);
      if (Array.isArray(at) && before && Math.hypot(at[0] - before[0], at[1] - before[1]) < 1) {
        say('click', name);
        return this.tab.touchscreen.tap(...at);
      }
      if (Date.now() > end) throw new Error(`${name}: ${JSON.stringify(at)}`);
      before = Array.isArray(at) ? at : undefined;
      await wait(0.1);
    }
  }

  // Replaces the saved game, for the next start. Holds the phone upright meanwhile: the page then reads the old save,
  // but no game starts that would overwrite the new one.
  async takeSave(save) {
    await this.openHeld(upright);
    await this.tab.waitForFunction(() => window.IDBFS && Object.keys(IDBFS.dbs).length && FS.syncFSRequests === 0);
    await this.tab.evaluate(save => new Promise(done => {
      const folder = '/home/web_user/.local/share/quillfire', cloud = `${folder}/cloud`;
      FS.writeFile(`${folder}/preferences.json`, JSON.stringify({SaveData: save}));
      if (FS.analyzePath(cloud).exists)  // else the game would ask which save to keep
        for (const file of FS.readdir(cloud).slice(2)) FS.unlink(`${cloud}/${file}`);
      FS.syncfs(false, done);
    }), save);
  }

  // Fires one of the pulls that clear this stage, as listed in the level's file. `number` wraps around.
  async shoot(number) {
    const pull = await this.tab.evaluate(number => JSON.parse(UTF8ToString(_WinningPull(number)))
      .map(pixels => pixels / devicePixelRatio * 1080 / innerHeight), number);
    await this.drag(...pull);
  }

  // Takes the coordinates of play scripts, for a screen 1080 pixels high.
  async drag(x, y, toX, toY, {picture, isTakenAway, rejectsPalm} = {}) {
    const at = part => [(x + (toX - x) * part) * across.height / 1080, (y + (toY - y) * part) * across.height / 1080];
    const finger = await this.tab.touchscreen.touchStart(...at(0));
    for (let step = 1; step <= 12; ++step) {
      await wait(0.03);
      await finger.move(...at(step / 12));
    }
    await wait(0.3);
    if (picture) await this.shot(picture);
    await this.tab.evaluate((isTakenAway, rejectsPalm) => {
      const cancel = changedTouches => canvas.dispatchEvent(new TouchEvent('touchcancel', {changedTouches}));
      if (rejectsPalm) cancel([new Touch({identifier: 99, target: canvas})]);
      const takeAway = release => cancel([...release.changedTouches]);
      if (isTakenAway) canvas.addEventListener('touchend', takeAway, {capture: true, once: true});
    }, isTakenAway, rejectsPalm);
    await finger.end();
  }
}
