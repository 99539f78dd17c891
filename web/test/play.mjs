// Plays a script with the page's code, without a browser: node play.mjs PAGE SCRIPT
// It can't start the game a second time, nor take pictures.
import fs from 'node:fs';
import {createRequire} from 'node:module';
import path from 'node:path';
import vm from 'node:vm';

const [page, script] = process.argv.slice(2), packs = JSON.parse(fs.readFileSync(`${page}/packs.json`));

globalThis.require = createRequire(import.meta.url);
globalThis.__dirname = path.resolve(page);
globalThis.Module = {
  wasmBinary: fs.readFileSync(`${page}/quillfire.wasm`),
  arguments: ['--script', `/scripts/${path.basename(script)}`],
  keepFiles() {},
  isKept: true,
  packs: {comesLater: () => false},
  preRun: [() => {
    const put = (file, bytes) => {
      FS.mkdirTree(path.dirname(file));
      FS.createDataFile(path.dirname(file), path.basename(file), bytes, true, false, true);
    };
    for (const pack of Object.values(packs)) {
      const bytes = Buffer.concat(pack.parts.map(part => fs.readFileSync(`${page}/${part}`)));
      let from = 0;
      for (const [file, length] of pack.files) put(file, bytes.subarray(from, from += length));
    }
    for (const each of fs.readdirSync(path.dirname(script)))
      put(`/scripts/${each}`, fs.readFileSync(path.join(path.dirname(script), each)));
  }],
};
vm.runInThisContext(fs.readFileSync(`${page}/quillfire.js`, 'utf8'), {filename: `${page}/quillfire.js`});
