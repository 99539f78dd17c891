// Functions that measure.mjs runs in the page before the game starts. Each function is passed to the page as text, so
// it can't use anything outside itself.

// Makes the game believe that each frame takes 1/60 s, however busy this computer is.
export function keepRhythm() {
  const request = requestAnimationFrame, now = performance.now.bind(performance);
  let frames = 0, last = 0, isFrame = false;
  performance.now = () => isFrame ? frames * 1000 / 60 : now();
  // Keeps sharpness.js from lowering the resolution.
  Object.defineProperty(document.timeline, 'currentTime', {get: () => frames * 1000 / 60});
  window.requestAnimationFrame = callback => request(time => {
    if (time > last) {  // all callbacks of a frame get the same time
      ++frames;
      window.beforeFrame?.();
    }
    last = time;
    isFrame = true;
    callback(performance.now());
    isFrame = false;
  });
}

// Plays a level up to the last tap on "Next". Its steps are timed in frames, so that each run takes the same course.
export function playAlike() {
  const longest = 6000, aimTime = 30, flightTime = 170, patience = 30, thought = 20;  // in frames
  const touch = (type, x, y) => () => {
    const point = new Touch({identifier: 1, target: canvas, clientX: x / devicePixelRatio, clientY: y / devicePixelRatio});
    const touches = type === 'touchend' ? [] : [point];
    canvas.dispatchEvent(new TouchEvent(type,
      {bubbles: true, cancelable: true, touches, targetTouches: touches, changedTouches: [point]}));
  };
  // These return steps: functions to call, and numbers of frames to wait.
  const click = (x, y) => [touch('touchstart', x, y), 2, touch('touchend', x, y), patience];
  const drag = (x, y, toX, toY) => [touch('touchstart', x, y), ...Array.from({length: aimTime}, (_, i) => {
    const part = (i + 1) / aimTime;
    return touch('touchmove', x + (toX - x) * part, y + (toY - y) * part);
  }), touch('touchend', toX, toY), flightTime];

  let frame = 0, steps = [], now = {}, stage = 0, shot = 0;
  window.course = [];  // a log to compare runs by
  const look = () => {
    performance.mark('asks');  // measure.mjs doesn't count this task as the game's work
    now = JSON.parse(UTF8ToString(_GameStateAsJson()));
    if (now.enemies !== 0) return;
    now.buttons = ['NextStageBtn', 'EndLevelBtn', 'NoThanksBtn', 'ContinueBtn']
      .map(name => ({name, at: JSON.parse(UTF8ToString(ccall('FindClickPoint', 'number', ['string'], [name])))}))
      .filter(({at}) => Array.isArray(at));
  };
  const ask = () => { setTimeout(look); };  // runs look() between two frames, long before decide() needs the answer
  const decide = () => {
    course.push([frame, now.stage, now.enemies, now.ammo].join(' '));
    if (now.result === 'lost' || now.popup === 'PopupExtraAmmo' || frame > longest) window.isOver = true;
    if (now.stage !== stage) [stage, shot] = [now.stage, 0];
    if (now.buttons) {
      for (const {name, at} of now.buttons) {
        steps = click(...at);
        if (name !== 'ContinueBtn') continue;
        performance.mark('ends');
        window.isOver = true;
      }
    } else if (now.aiming === 'yes') {
      steps = drag(...JSON.parse(UTF8ToString(_WinningPull(shot++))));
    }
  };
  window.beforeFrame = () => {
    if (!window.Module?.calledRun || window.isOver) return;
    if (frame === 0) {
      look();
      if (now.scene !== 'Level') return _SeedChance(1);
      if (now.aiming !== 'yes') return;
      performance.mark('begins');
    }
    ++frame;
    if (!steps.length) steps = [ask, thought, decide];
    if (typeof steps[0] === 'number' && --steps[0] > 0) return;
    const step = steps.shift();
    if (typeof step === 'function') step();
  };
}

// Turns all WebGL commands into no-ops, so that only the game's own work is left.
export function silenceGraphics() {
  const gl = WebGL2RenderingContext.prototype;
  for (const name of Object.getOwnPropertyNames(gl))
    if (/^(active|bind|blend|buffer|clear|color|disable|draw[AE]|enable|flush|generate|pixel|stencil|tex|uniform|use|vertex|viewport)/
      .test(name)) gl[name] = () => {};
}

// Passes on all WebGL commands, but draws only one triangle per call, since this computer has no GPU.
export function drawLittle() {
  const gl = WebGL2RenderingContext.prototype, draw = gl.drawElements;
  gl.drawElements = function(kind, count, type, from) { draw.call(this, kind, 3, type, from); };
}

// Records the most draw calls and the largest covered area of a frame, and the most texture memory. Overlapping
// triangles count repeatedly; parts outside the view don't count.
export function watchDrawing() {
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
      }, 0)) / 8;  // as a share of the view: the sum is twice the area, and the view's area is 4
    }
  });
  requestAnimationFrame(function look() {  // exactly one frame of the game lies between two calls
    requestAnimationFrame(look);
    most.calls = Math.max(most.calls, calls);
    most.covered = Math.max(most.covered, covered);
    most.textures = Math.max(most.textures, textures);
    calls = covered = 0;
    looks = ++pictures % 10 === 0;
  });
}
