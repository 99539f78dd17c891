// What levels ask of a phone whose processor is four times as slow: node measure.mjs PAGE [LEVEL…]
import fs from 'node:fs';
import {Phone, say, wait} from './phone.mjs';

const [page, ...levels] = process.argv.slice(2);

// Counts what is drawn and what textures hold, before the game gets hold of WebGL.
function watchDrawing() {
  const drawing = window.drawing = {calls: 0, textures: 0}, bytes = new Map(), gl = WebGL2RenderingContext.prototype;
  const wrap = (name, also) => {
    const original = gl[name];
    gl[name] = function(...given) { also(this, ...given); return original.apply(this, given); };
  };
  for (const name of ['drawArrays', 'drawElements']) wrap(name, () => ++drawing.calls);
  wrap('texImage2D', (context, target, level, format, width, height) => {
    const texture = context.getParameter(context.TEXTURE_BINDING_2D);
    if (level || !texture) return;
    drawing.textures += width * height * 4 - (bytes.get(texture) ?? 0);
    bytes.set(texture, width * height * 4);
  });
  wrap('deleteTexture', (context, texture) => { drawing.textures -= bytes.get(texture) ?? 0; bytes.delete(texture); });
}

// While it lasts: the game's own work in each frame, and draw calls.
const measure = (tab, seconds) => tab.evaluate(seconds => new Promise(done => {
  const times = [], start = performance.now();
  drawing.calls = 0;
  (function next() {
    times.push(_OwnMilliseconds());
    if (performance.now() - start < seconds * 1000) return requestAnimationFrame(next);
    const calls = Math.round(drawing.calls / times.length);
    times.sort((a, b) => a - b);
    done({frames: times.length, median: times[times.length >> 1], p99: times[Math.floor(times.length * 0.99)],
      longest: times.at(-1), calls, textures: Math.round(drawing.textures / 2 ** 20), heap: HEAP8.length >> 20});
  })();
}), seconds);

// The page's processes are the renderers; the one with the game is by far the largest.
function processMegabytes() {
  let most = 0;
  for (const each of fs.readdirSync('/proc').filter(each => /^\d+$/.test(each)))
    try {
      if (!fs.readFileSync(`/proc/${each}/cmdline`, 'utf8').includes('--type=renderer')) continue;
      most = Math.max(most, Number(/^Pss:\s+(\d+)/m.exec(fs.readFileSync(`/proc/${each}/smaps_rollup`, 'utf8'))[1]));
    } catch {}  // it has just ended
  return most >> 10;
}

await Phone.with(page, async phone => {
  for (const level of levels.length ? levels : [30, 149, 200, 249, 300]) {
    await phone.open(`?developer=${level}`, watchDrawing);
    await phone.until('aiming', 'yes', 300);
    const slow = await phone.tab.createCDPSession();
    await slow.send('Emulation.setCPUThrottlingRate', {rate: 4});
    await phone.drag(900, 500, 540, 650);
    const warm = await measure(phone.tab, 10);
    await phone.drag(900, 500, 540, 650);
    say(level, 'warm-up', JSON.stringify(warm), 'then', JSON.stringify(await measure(phone.tab, 20)),
      'process', processMegabytes(), 'MB');
    await phone.shot(`level-${level}`);
    await slow.send('Emulation.setCPUThrottlingRate', {rate: 1});
  }
});
