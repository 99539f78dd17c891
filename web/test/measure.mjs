// What heavy scenes ask of a phone whose processor is four times as slow: node measure.mjs PAGE [SCENE…]
// Levels are played by the pulls that win them. Without a scene's name, ten are measured.
import fs from 'node:fs';
import {Phone, say, wait} from './phone.mjs';

const [page, ...wanted] = process.argv.slice(2), slowdown = 4;
const playTime = 40, warmUp = 10;  // seconds

// --- Before the game starts

// Each of its frames is a sixtieth of a second to it, however busy this computer is.
function keepRhythm() {
  const request = requestAnimationFrame, now = performance.now.bind(performance);
  let frames = 0, last = 0, isFrame = false;
  performance.now = () => isFrame ? frames * 1000 / 60 : now();
  window.requestAnimationFrame = callback => request(time => {
    if (time > last) ++frames;  // all callbacks of a frame are given the same
    last = time;
    isFrame = true;
    callback(performance.now());
    isFrame = false;
  });
}

// Nobody hears what it tells the graphics card: all that is left is its own work.
function silenceGraphics() {
  const gl = WebGL2RenderingContext.prototype;
  for (const name of Object.getOwnPropertyNames(gl))
    if (/^(active|bind|blend|buffer|clear|color|disable|draw[AE]|enable|flush|generate|pixel|stencil|tex|uniform|use|vertex|viewport)/
      .test(name)) gl[name] = () => {};
}

// It tells everything, but one triangle of each call is enough: this computer has no graphics card.
function drawLittle() {
  const gl = WebGL2RenderingContext.prototype, draw = gl.drawElements;
  gl.drawElements = function(kind, count, type, from) { draw.call(this, kind, 3, type, from); };
}

// Notes down the most that a picture draws, and that textures hold. Overlaps count again, what lies beside the view
// doesn't.
function watchDrawing() {
  const most = window.mostDrawn = {calls: 0, covered: 0, textures: 0};
  const bytes = new Map(), buffers = {}, uniforms = {};
  let calls = 0, covered = 0, textures = 0, pictures = 0, looks = false;
  const gl = WebGL2RenderingContext.prototype;
  const wrap = (name, also) => {
    const original = gl[name];
    gl[name] = function(...given) { also(this, ...given); return original.apply(this, given); };
  };
  wrap('texImage2D', (context, target, level, format, width, height) => {
    const texture = context.getParameter(context.TEXTURE_BINDING_2D);
    if (level || !texture) return;
    textures += width * height * 4 - (bytes.get(texture) ?? 0);
    bytes.set(texture, width * height * 4);
  });
  wrap('deleteTexture', (context, texture) => { textures -= bytes.get(texture) ?? 0; bytes.delete(texture); });
  wrap('bufferData', (context, target, memory, usage, from, length) => {
    if (looks && length) buffers[target] = memory.slice(from, from + length).buffer;
  });
  wrap('uniform4f', (context, place, ...axes) => uniforms.axes = axes);
  wrap('uniform2f', (context, place, ...origin) => uniforms.origin = origin);
  wrap('drawElements', (context, kind, count, type, from) => {
    ++calls;
    const corners = buffers[context.ARRAY_BUFFER], triangles = buffers[context.ELEMENT_ARRAY_BUFFER];
    if (!looks || !corners || !triangles) return;
    const stride = context.getVertexAttrib(0, context.VERTEX_ATTRIB_ARRAY_STRIDE), place = new Float32Array(corners);
    const index = new Uint32Array(triangles, from, count), [a, b, c, d] = uniforms.axes, [x, y] = uniforms.origin;
    for (let i = 0; i < count; i += 3) {
      let shape = [0, 1, 2].map(k => index[i + k] * stride / 4)
        .map(at => [a * place[at] + c * place[at + 1] + x, b * place[at] + d * place[at + 1] + y]);
      for (const [axis, sign] of [[0, 1], [0, -1], [1, 1], [1, -1]]) {
        const inside = point => 1 - sign * point[axis];
        shape = shape.flatMap((point, k) => {
          const next = shape[(k + 1) % shape.length], here = inside(point), there = inside(next);
          const kept = here >= 0 ? [point] : [];
          if (here * there < 0) kept.push(point.map((value, j) => value + (next[j] - value) * here / (here - there)));
          return kept;
        });
      }
      covered += Math.abs(shape.reduce((sum, point, k) => {
        const next = shape[(k + 1) % shape.length];
        return sum + point[0] * next[1] - next[0] * point[1];
      }, 0)) / 8;  // the view's area is 4
    }
  });
  requestAnimationFrame(function look() {  // from here to the next time lies exactly one of the game's pictures
    requestAnimationFrame(look);
    most.calls = Math.max(most.calls, calls);
    most.covered = Math.max(most.covered, covered);
    most.textures = Math.max(most.textures, textures);
    calls = covered = 0;
    looks = ++pictures % 10 === 0;
  });
}

// --- While it is played

// What the page works in each frame and between them, in milliseconds of a slow phone. The thread's own clock counts,
// so that it doesn't matter how busy this computer is.
async function measureWork(tab, play) {
  await tab.tracing.start({categories: ['-*', 'toplevel', 'rail']});
  await play();
  const events = JSON.parse(new TextDecoder().decode(await tab.tracing.stop())).traceEvents;
  const frame = 'PageAnimator::serviceScriptedAnimations', task = 'ThreadControllerImpl::RunTask';
  const {pid, tid} = events.find(each => each.name === frame);  // nobody else draws
  const own = events.filter(each => each.pid === pid && each.tid === tid && each.tdur);
  const start = Math.min(...own.map(each => each.ts)), second = each => (each.ts - start) / 1e6;
  const time = each => each.tdur / 1000 * slowdown;
  const frames = own.filter(each => each.name === frame && second(each) > warmUp).map(time)
    .sort((a, b) => a - b);
  const hitches = own.filter(each => each.name === task && time(each) > 50)
    .map(each => `${Math.round(time(each))} ms after ${second(each).toFixed(1)} s`);
  return {count: frames.length, median: frames[frames.length >> 1], p99: frames[Math.floor(frames.length * 0.99)],
    hitches, memory: megabytes(pid)};
}

const megabytes = process => /^Pss:\s+(\d+)/m.exec(fs.readFileSync(`/proc/${process}/smaps_rollup`, 'utf8'))[1] >> 10;

// --- The scenes

const level = name => ({
  name,
  async enter(phone, ...runFirst) {
    await phone.open(`?developer=${name}`, ...runFirst);
    await phone.until('aiming', 'yes', 300);
  },
  async play(phone) {
    let shot = 0, stage = 1;
    for (const end = Date.now() + playTime * 1000; Date.now() < end; await wait(0.2)) {
      const now = await phone.state();
      if (now.stage !== stage) { stage = now.stage; shot = 0; }
      if (now.result !== 'none') return;
      if (now.enemies === 0)
        for (const button of ['NextStageBtn', 'EndLevelBtn']) await phone.click(button, 0.3).catch(() => {});
      else if (now.aiming === 'yes') await phone.shoot(shot++);
    }
  },
});

const screen = (name, save, play) => ({
  name,
  async enter(phone, ...runFirst) {
    await phone.takeSave(fs.readFileSync(new URL(`../../tests/play/${save}`, import.meta.url), 'utf8').trim());
    await phone.open('', ...runFirst);
    await phone.until('scene', 'MainMenu', 120);
    for (let calm = 0; calm < 3; ++calm) {  // one popup follows the other
      await wait(1.5);
      if ((await phone.state()).popup === 'none') continue;
      await phone.tab.evaluate(() => _GoBack());
      calm = 0;
    }
  },
  play,
});

const scenes = [
  ...[30, 50, 149, 200, 249, 300, 'Tower_29'].map(level),
  screen('map', 'six_islands.save', async phone => {
    await phone.click('BattleBtn');
    await phone.until('scene', 'LevelMap');
    for (let i = 0; i < 8; ++i) {
      await wait(2);
      await phone.drag(i % 3 ? 1500 : 400, 400, i % 3 ? 400 : 1500, 400);
    }
  }),
  screen('shop', 'rich.save', async phone => {
    await phone.click('ShopBtn');
    await phone.until('scene', 'Shop');
    await phone.click('weaponsBtn');
    for (let i = 0; i < 10; ++i) {
      await wait(1);
      await phone.drag(1500, 800, 1500, 300);
    }
  }),
  screen('chest', 'rich.save', async phone => {
    await phone.click('ChestsBtn');
    await phone.click('claimBtn');
    for (let i = 0; i < 20; ++i) {
      await wait(1);
      await phone.drag(1200, 540, 1200, 540);
    }
  }),
];

await Phone.with(page, async phone => {
  const rows = {};
  const round = time => Math.round(time * 10) / 10;
  for (const scene of wanted.length ? wanted.map(name => scenes.find(each => each.name == name) ?? level(name)) : scenes) {
    const measure = async runFirst => {
      await scene.enter(phone, keepRhythm, runFirst);
      return measureWork(phone.tab, () => scene.play(phone));
    };
    const own = await measure(silenceGraphics), all = await measure(drawLittle);
    for (const each of all.hitches) say(scene.name, 'hitch:', each);
    await scene.enter(phone, watchDrawing);
    await scene.play(phone);
    await phone.shot(`heavy-${scene.name}`);
    const {calls, covered, textures} = await phone.tab.evaluate(() => mostDrawn);
    rows[scene.name] = {frames: all.count, 'own median': round(own.median), 'own p99': round(own.p99),
      'all median': round(all.median), 'all p99': round(all.p99), hitches: all.hitches.length, calls,
      'screens drawn': round(covered), 'MB of textures': textures >> 20, 'MB in all': all.memory};
    console.table(rows);
  }
});
