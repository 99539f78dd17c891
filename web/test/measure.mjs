// What levels ask of a phone whose processor is four times as slow: node measure.mjs PAGE [LEVEL…]
import fs from 'node:fs';
import {Phone, say, wait} from './phone.mjs';

const [page, ...levels] = process.argv.slice(2), slowdown = 4;

// Notes down what is drawn and what textures hold, before the game gets hold of WebGL.
function watchDrawing() {
  const drawing = window.drawing = {calls: 0, textures: 0, covered: 0}, bytes = new Map(), buffers = {}, uniforms = {};
  const gl = WebGL2RenderingContext.prototype;
  const wrap = (name, also) => {
    const original = gl[name];
    gl[name] = function(...given) { also(this, ...given); return original.apply(this, given); };
  };
  wrap('texImage2D', (context, target, level, format, width, height) => {
    const texture = context.getParameter(context.TEXTURE_BINDING_2D);
    if (level || !texture) return;
    drawing.textures += width * height * 4 - (bytes.get(texture) ?? 0);
    bytes.set(texture, width * height * 4);
  });
  wrap('deleteTexture', (context, texture) => { drawing.textures -= bytes.get(texture) ?? 0; bytes.delete(texture); });
  wrap('bufferData', (context, target, memory, usage, from, length) => {
    if (drawing.looks && length) buffers[target] = memory.slice(from, from + length).buffer;
  });
  wrap('uniform4f', (context, place, ...axes) => uniforms.axes = axes);
  wrap('uniform2f', (context, place, ...origin) => uniforms.origin = origin);
  wrap('drawElements', (context, kind, count, type, from) => {
    ++drawing.calls;
    const corners = buffers[context.ARRAY_BUFFER], triangles = buffers[context.ELEMENT_ARRAY_BUFFER];
    if (!drawing.looks || !corners || !triangles) return;
    const stride = context.getVertexAttrib(0, context.VERTEX_ATTRIB_ARRAY_STRIDE), place = new Float32Array(corners);
    const index = new Uint32Array(triangles, from, count), [a, b, c, d] = uniforms.axes, [x, y] = uniforms.origin;
    for (let i = 0; i < count; i += 3) {
      let shape = [0, 1, 2].map(k => index[i + k] * stride / 4)
        .map(at => [a * place[at] + c * place[at + 1] + x, b * place[at] + d * place[at + 1] + y]);
      for (const [axis, sign] of [[0, 1], [0, -1], [1, 1], [1, -1]]) {  // what lies beside the view isn't drawn
        const inside = point => 1 - sign * point[axis];
        shape = shape.flatMap((point, k) => {
          const next = shape[(k + 1) % shape.length], here = inside(point), there = inside(next);
          const kept = here >= 0 ? [point] : [];
          if (here * there < 0) kept.push(point.map((value, j) => value + (next[j] - value) * here / (here - there)));
          return kept;
        });
      }
      drawing.covered += Math.abs(shape.reduce((sum, point, k) => {
        const next = shape[(k + 1) % shape.length];
        return sum + point[0] * next[1] - next[0] * point[1];
      }, 0)) / 8;  // the view's area is 4
    }
  });
}

// What the page works in each frame, all calls for drawing included, in milliseconds of a slow phone. The thread's own
// clock counts, so that it doesn't matter how busy this computer is.
async function measureWork(tab, play) {
  await tab.tracing.start({categories: ['-*', 'toplevel', 'devtools.timeline']});
  await play();
  const events = JSON.parse(new TextDecoder().decode(await tab.tracing.stop())).traceEvents;
  const {pid, tid} = events.find(each => each.name === 'FireAnimationFrame');  // nobody else draws
  const times = name => events.filter(each => each.name === name && each.pid === pid && each.tid === tid)
    .map(each => each.tdur / 1000 * slowdown).sort((a, b) => a - b);
  const frames = times('FireAnimationFrame'), share = part => frames[Math.floor(frames.length * part)].toFixed(1);
  const hitches = times('RunTask').filter(time => time > 50).map(Math.round);
  return {frames: frames.length, median: share(0.5), p99: share(0.99), hitches};
}

// What one frame draws, and how much of the screen that covers, overlaps counted again.
const measureDrawing = tab => tab.evaluate(() => new Promise(done => {
  const before = drawing.calls;
  drawing.looks = true;
  requestAnimationFrame(() => drawing.covered = 0);  // from here to the next one lies exactly one of the game's
  requestAnimationFrame(() => requestAnimationFrame(() => {
    drawing.looks = false;
    done({calls: Math.round((drawing.calls - before) / 2), covered: Math.round(drawing.covered * 10) / 10,
      textures: drawing.textures >> 20, heap: HEAP8.length >> 20});
  }));
}));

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
  const shoot = async () => {
    await phone.drag(900, 500, 540, 650);
    await wait(6);
  };
  const enter = async (level, runFirst) => {
    await phone.open(`?developer=${level}`, runFirst);
    await phone.until('aiming', 'yes', 300);
  };
  for (const level of levels.length ? levels : [30, 149, 200, 249, 300]) {
    await enter(level);
    say(level, 'first shot', JSON.stringify(await measureWork(phone.tab, shoot)));
    say(level, 'later', JSON.stringify(await measureWork(phone.tab, async () => { await shoot(); await shoot(); })));
    say(level, 'process', processMegabytes(), 'MB');
    await enter(level, watchDrawing);  // which takes time of its own
    await shoot();
    say(level, 'draws', JSON.stringify(await measureDrawing(phone.tab)));
    await phone.shot(`level-${level}`);
  }
});
