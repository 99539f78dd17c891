// Plays a new player's first day on a simulated phone: node first_day.mjs PAGE
// Watches the intro, wins level 1 by touch, opens the second island, and starts the game twice more: normally, and
// offline after an update. The progress must still be there.
import {Phone, expect, say, wait} from './phone.mjs';

// `mostCompiledLate` limits how many functions the browser compiles during level 1, which calls about 900.
const mostBytesToTheStory = 8e6, mostCompiledLate = 200;

// Impatient fingers must not open menus, select text, drag pictures or zoom, even in browsers that ignore
// user-scalable=no.
async function fidget({tab}) {
  await tab.evaluate(() => {
    const view = document.querySelector('[name=viewport]');
    view.content = view.content.replace('user-scalable=no, ', '');
    document.documentElement.requestFullscreen = null;  // full screen prevents zooming, but not every phone has it
    window.answers = new Set();
    for (const event of ['contextmenu', 'dragstart', 'selectstart'])
      addEventListener(event, ({defaultPrevented}) => defaultPrevented || answers.add(event));
    visualViewport.addEventListener('resize', () => visualViewport.scale === 1 || answers.add('zoom'));
  });
  const {mouse, touchscreen} = tab;
  for (const [x, y] of [[400, 180], [400, 140]]) {  // the duck, then the text of the question
    const fingers = [await touchscreen.touchStart(x, y), await touchscreen.touchStart(x + 40, y)];
    for (let distance = 0; distance < 150; distance += 15) await fingers[1].move(x + 40 + distance, y);
    for (const finger of fingers) await finger.end();
    await mouse.click(x, y, {button: 'right'});
    await mouse.down();
    await mouse.move(x + 60, y + 20, {steps: 3});
    await mouse.up();
    await tab.evaluate(() => {
      metered.querySelector('span').textContent = '12 MB?';
      metered.open ? metered.close() : metered.showModal();
    });
  }
  const answers = await tab.evaluate(() => {
    delete document.documentElement.requestFullscreen;
    return [...answers];
  });
  expect(!answers.length, `the browser reacts to touches itself: ${answers}`);
}

await Phone.with(process.argv[2], async phone => {
  await phone.open('', () => {  // simulates browsers that send no blur event when the page is hidden
    addEventListener('blur', event => { if (event.isTrusted) event.stopImmediatePropagation(); }, true);
  });
  await fidget(phone);
  await phone.until('scene', 'Intro', 120);
  say((phone.bytesToTheStory / 1e6).toFixed(1), 'MB sent to get there');
  await wait(2);
  await phone.shot('1-story');
  expect(phone.bytesToTheStory < mostBytesToTheStory, 'too many bytes are downloaded before the story starts');

  phone.breakConnections();
  await phone.click('SkipBtn');
  await phone.until('aiming', 'yes', 120);
  await phone.tab.tracing.start({categories: ['-*', 'v8.wasm']});
  await phone.shot('2-level');
  await phone.back();
  await phone.until('popup', 'PauseMenu');
  await phone.shot('3-back');
  await phone.back();
  await phone.until('popup', 'none');
  await phone.lookAway();
  expect((await phone.state()).popup === 'PauseMenu', 'the game does not pause while the page is hidden');
  await phone.back();
  await phone.until('popup', 'none');
  const {ammo} = await phone.state();
  await phone.drag(900, 500, 540, 750, {isTakenAway: true});
  await wait(1);
  expect((await phone.state()).ammo === ammo, 'a pull that the phone canceled fired a shot');
  await phone.drag(900, 500, 540, 750, {picture: '4-aimed', rejectsPalm: true});
  await phone.until('enemies', 0);
  await phone.click('NextStageBtn');
  await phone.until('stage', 2);
  await wait(4);
  await phone.until('aiming', 'yes');
  await phone.drag(900, 500, 540, 830);
  await phone.until('enemies', 0);
  await phone.click('EndLevelBtn');
  await phone.until('result', 'won');
  await wait(2);
  const compiled = new TextDecoder().decode(await phone.tab.tracing.stop()).split('"wasm.CompileLazy"').length - 1;
  say(compiled, 'functions compiled during the level');
  expect(compiled < mostCompiledLate, 'too many functions are compiled during the level');
  await phone.shot('5-won');
  await phone.click('NoThanksBtn');
  await phone.click('ContinueBtn');
  await phone.until('scene', 'LevelMap');
  const {gold} = await phone.state();
  expect(gold > 0, 'winning the level gave no gold');

  const ends = phone.tab.waitForNavigation(), justWon = '/home/web_user/.local/share/quillfire/just-won';
  await phone.tab.evaluate(file => {
    FS.writeFile(file, '');
    Module.keepFiles();
    setTimeout(() => location.reload());
  }, justWon);
  await ends;
  await phone.open('?developer=51');
  await phone.until('aiming', 'yes', 120);
  expect(await phone.tab.evaluate(file => FS.analyzePath(file).exists, justWon),
    'a file that was saved right before a reload is lost');
  await phone.shot('6-second-island');

  await phone.tab.evaluate(() => navigator.serviceWorker.ready);
  for (const start of ['7-again', '8-updated-without-a-network']) {
    if (start.startsWith('8')) {
      await phone.update(process.argv[2]);
      phone.loseNetwork();
    }
    await phone.open();
    await phone.until('scene', 'MainMenu', 120);
    await wait(2);
    await phone.shot(start);
    expect((await phone.state()).gold === gold, 'the progress is lost');
  }
});
