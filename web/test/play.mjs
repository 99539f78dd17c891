// Runs a play script with the page's program in Node.js, without a browser and so without pictures: node play.mjs PAGE
// SCRIPT
import {once} from 'node:events';
import fs from 'node:fs';
import {createRequire} from 'node:module';
import path from 'node:path';
import vm from 'node:vm';
import {Worker, isMainThread, parentPort, workerData} from 'node:worker_threads';

const [page, script] = process.argv.slice(2);

// Each start of the game runs in a thread of its own, so that only stored files carry over.
async function playAll() {
  const program = await WebAssembly.compile(fs.readFileSync(`${page}/quillfire.wasm`));
  for (let left = {again: [], stored: []}; left;) {
    const game = new Worker(new URL(import.meta.url), {argv: [page, script], workerData: {program, ...left}});
    left = undefined;
    game.on('message', message => left = message);
    [process.exitCode] = await once(game, 'exit');
  }
}

function play({program, again, stored}) {
  globalThis.require = createRequire(import.meta.url);
  globalThis.__dirname = path.resolve(page);
  globalThis.Module = {
    instantiateWasm: (imports, done) => done(new WebAssembly.Instance(program, imports)) ?? {},
    arguments: ['--script', `/scripts/${path.basename(script)}`, ...again],
    again: [],
    print: text => fs.writeSync(1, `${text}\n`),
    printErr: text => fs.writeSync(2, `${text}\n`),
    keepFiles: () => true,
    isKept: true,
    packs: {  // all files are there, so each pack is complete as soon as the game requests it
      comesLater: name => name.startsWith('Season'),
      download(name) { FS.mkdirTree(`/packs/${name}`); return 0; },
      done: () => 1,
      length: () => 1,
    },
    preRun: [putFiles],
    onExit: () => Module.again.length && parentPort.postMessage({again: Module.again, stored: [...filesIn('/tmp')]}),
  };
  vm.runInThisContext(fs.readFileSync(`${page}/quillfire.js`, 'utf8'), {filename: `${page}/quillfire.js`});
}

function putFiles() {
  const put = (file, bytes) => {
    FS.mkdirTree(path.dirname(file));
    FS.createDataFile(path.dirname(file), path.basename(file), bytes, true, true, true);
  };
  for (const pack of Object.values(JSON.parse(fs.readFileSync(`${page}/packs.json`)))) {
    const bytes = Buffer.concat(pack.parts.map(part => fs.readFileSync(`${page}/${part}`)));
    let from = 0;
    for (const [file, length] of pack.files) put(file, bytes.subarray(from, from += length));
  }
  for (const each of fs.readdirSync(path.dirname(script), {withFileTypes: true}))
    if (each.isFile()) put(`/scripts/${each.name}`, fs.readFileSync(path.join(path.dirname(script), each.name)));
  for (const [file, bytes] of workerData.stored) put(file, bytes);
}

function* filesIn(folder) {
  for (const name of FS.readdir(folder).filter(name => !/^\.\.?$/.test(name))) {
    const file = `${folder}/${name}`;
    if (FS.isDir(FS.stat(file).mode)) yield* filesIn(file);
    else yield [file, FS.readFile(file)];
  }
}

if (isMainThread) await playAll();
else play(workerData);
