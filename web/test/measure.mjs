// Measures heavy scenes on a simulated phone, whose processor is four times as slow as this one: node measure.mjs PAGE
// [SCENE…]
// Levels are played with the winning shots stored in their files. Without a scene's name, all scenes listed below are
// measured.
import fs from 'node:fs';
import {drawLittle, keepRhythm, playAlike, silenceGraphics, watchDrawing} from './meddle.mjs';
import {Phone, say, wait} from './phone.mjs';

const [page, ...wanted] = process.argv.slice(2), slowdown = 4;
const warmUp = 300;  // frames that don't count, since the browser compiles code at its first call

// --- Measuring

// Returns the page's work in each frame and between frames, converted to the milliseconds that a slow phone needs.
// Measures the thread's CPU time, so that the load of this computer doesn't matter.
async function measureWork(tab, play) {
  await tab.tracing.start({categories: ['-*', 'toplevel', 'rail', 'blink.user_timing', 'v8.wasm']});
  await play();
  const events = JSON.parse(new TextDecoder().decode(await tab.tracing.stop())).traceEvents;
  const frame = 'PageAnimator::serviceScriptedAnimations', task = 'ThreadControllerImpl::RunTask';
  const first = events.find(each => each.name === 'begins') ?? events.find(each => each.name === frame);
  const {pid, tid, ts} = first;  // only the page's main thread draws
  const end = events.find(each => each.name === 'ends')?.ts ?? Infinity;
  const questions = events.filter(each => each.name === 'asks').map(each => each.ts);
  const own = events.filter(each => each.pid === pid && each.tid === tid && each.tdur && each.ts > ts && each.ts < end &&
    !questions.some(at => at >= each.ts && at <= each.ts + each.dur)).sort((a, b) => a.ts - b.ts);
  const time = each => each.tdur / 1000 * slowdown;
  const frames = own.filter(each => each.name === frame), tasks = own.filter(each => each.name === task);
  // Tasks that run before a frame, such as decoding sounds and pictures, delay that frame as well.
  const whole = frames.map(() => 0), longest = frames.map(() => 0);
  let next = 0;
  for (const each of tasks) {
    while (next < frames.length && frames[next].ts < each.ts) ++next;
    if (next === frames.length) break;
    whole[next] += time(each);
    longest[next] = Math.max(longest[next], time(each));
  }
  const compiled = own.filter(each => each.name === 'wasm.CompileLazy').length;
  return {frames: frames.map(time), whole, longest, compiled, memory: megabytes(pid)};
}

const megabytes = process => /^Pss:\s+(\d+)/m.exec(fs.readFileSync(`/proc/${process}/smaps_rollup`, 'utf8'))[1] >> 10;

const shareOf = (frames, part) => {
  const warm = frames.slice(warmUp).sort((a, b) => a - b);
  return Math.round(warm[Math.floor(warm.length * part)] * 10) / 10;
};

// --- The scenes

const level = name => ({
  name,
  plays: 3,
  async enter(phone, ...runFirst) {
    if (!runFirst.includes(keepRhythm)) runFirst.push(keepRhythm);
    await phone.open(`?developer=${name}`, ...runFirst, playAlike);
    await phone.until('aiming', 'yes', 300);
  },
  play: phone => phone.tab.waitForFunction(() => window.isOver, {timeout: 300000, polling: 1000}),
});

const takeSave = (phone, save) =>
  phone.takeSave(fs.readFileSync(new URL(`../../tests/play/${save}`, import.meta.url), 'utf8').trim());

// `open` opens the screen before the measurement starts, so that the motionless loading screen isn't measured.
const screen = (name, save, open, play) => ({
  name,
  async enter(phone, ...runFirst) {
    await takeSave(phone, save);
    await phone.open('', ...runFirst);
    await phone.until('scene', 'MainMenu', 120);
    for (let calm = 0; calm < 3; ++calm) {  // one popup may follow another
      await wait(1.5);
      if ((await phone.state()).popup === 'none') continue;
      await phone.tab.evaluate(() => _GoBack());
      calm = 0;
    }
    await open(phone);
    await wait(1);
  },
  play,
});

const scenes = [
  ...[30, 50, 149, 150, 200, 249, 300, 'Tower_29'].map(level),
  {
    name: 'popups',  // opened during a level
    async enter(phone, ...runFirst) {
      await takeSave(phone, 'skills_3.save');
      await phone.open('?developer=5', ...runFirst);
      await phone.until('aiming', 'yes', 300);
    },
    async play(phone) {
      await phone.click('PauseBtn');
      await phone.until('popup', 'PauseMenu');
      await phone.back();
      await phone.until('popup', 'none');
      while ((await phone.state()).ammo > 0) {
        await phone.until('aiming', 'yes');
        await phone.drag(900, 500, 780, 950);
        await wait(1);
      }
      await phone.until('popup', 'PopupExtraAmmo', 300);  // opens when the level can't be won anymore
      await phone.click('CloseBtn');
      await phone.until('popup', 'none');
    },
  },
  screen('map', 'six_islands.save', async phone => {
    await phone.click('BattleBtn');
    await phone.until('scene', 'LevelMap');
  }, async phone => {
    for (let i = 0; i < 8; ++i) {
      await wait(2);
      await phone.drag(i % 3 ? 1500 : 400, 400, i % 3 ? 400 : 1500, 400);
    }
  }),
  screen('shop', 'rich.save', async phone => {
    await phone.click('ShopBtn');
    await phone.until('scene', 'Shop');
  }, async phone => {
    await phone.click('weaponsBtn');
    for (let i = 0; i < 10; ++i) {
      await wait(1);
      await phone.drag(1500, 800, 1500, 300);
    }
  }),
  screen('chest', 'rich.save', phone => phone.click('ChestsBtn'), async phone => {
    await phone.click('claimBtn');
    for (let i = 0; i < 20; ++i) {
      await wait(1);
      await phone.drag(1200, 540, 1200, 540);
    }
  }),
];

// Each trace starts at a slightly different frame. Finds the offset between two traces by aligning their slow frames.
function shiftBetween(frames, others) {
  const common = by => frames.reduce((sum, time, i) => sum + Math.min(time, others[i + by] ?? 0), 0);
  return Array.from({length: 61}, (_, i) => i - 30).reduce((best, by) => common(by) > common(best) ? by : best, 0);
}

// On a busy computer, the same work may take twice as long. So a level is played several times, and the fastest time of
// each frame counts.
async function measureQuickest(phone, scene, runFirst) {
  const plays = [];
  for (let left = scene.plays ?? 1; left > 0; --left) {
    await scene.enter(phone, keepRhythm, runFirst);
    const work = await measureWork(phone.tab, () => scene.play(phone));
    plays.push({...work, course: await phone.tab.evaluate(() => window.course?.join())});
  }
  const alike = plays.map(({course}) => plays.filter(each => each.course === course))
    .reduce((most, each) => each.length > most.length ? each : most);
  say(scene.name, alike.length, 'of', plays.length, 'went alike');
  const [first] = alike, shifts = alike.map(({frames}) => shiftBetween(first.frames, frames));
  const quickest = what =>
    first[what].map((_, i) => Math.min(...alike.map((play, k) => play[what][i + shifts[k]] ?? Infinity)));
  const {compiled, memory} = first;
  return {frames: quickest('frames'), whole: quickest('whole'), longest: quickest('longest'), compiled, memory};
}

await Phone.with(page, async phone => {
  const rows = {};
  for (const scene of wanted.length ? wanted.map(name => scenes.find(each => each.name == name) ?? level(name)) : scenes) {
    const own = await measureQuickest(phone, scene, silenceGraphics);
    const all = await measureQuickest(phone, scene, drawLittle);
    const hitches = all.longest.map((time, i) => ({time, at: i / 60})).filter(({time}) => time > 50);
    for (const {time, at} of hitches) say(scene.name, 'hitch:', Math.round(time), 'ms after', at.toFixed(1), 's');
    await scene.enter(phone, watchDrawing);
    await scene.play(phone).catch(error => say(scene.name, 'drawn only in part:', error.message));
    await phone.shot(`heavy-${scene.name}`);
    const {calls, covered, textures} = await phone.tab.evaluate(() => mostDrawn);
    rows[scene.name] = {frames: own.frames.length,
      'own median': shareOf(own.frames, 0.5), 'own p99': shareOf(own.frames, 0.99),
      'all median': shareOf(all.frames, 0.5), 'all p99': shareOf(all.frames, 0.99),
      'thread p99': shareOf(all.whole, 0.99), longest: Math.round(Math.max(...all.longest)), hitches: hitches.length,
      'compiled late': all.compiled, calls, 'screens drawn': Math.round(covered * 10) / 10,
      'MB of textures': textures >> 20, 'MB in all': all.memory};
    console.table(rows);
  }
});
