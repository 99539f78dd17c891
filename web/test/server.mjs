// Tests what phones get from the server while the page is being rebuilt: node server.mjs
import fs from 'node:fs';
import http from 'node:http';
import os from 'node:os';
import path from 'node:path';
import {gzipSync} from 'node:zlib';
import {serve} from '../serve.mjs';
import {expect, wait} from './phone.mjs';

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'page-'));
const put = (name, content) => fs.writeFileSync(path.join(folder, name), content);

put('page.js', 'old');
put('page.js.gzip', gzipSync('old'));
put('large.pack', Buffer.alloc(50e6));
const server = await serve(folder, 0, '127.0.0.1'), address = `http://127.0.0.1:${server.address().port}/`;

put('page.js', 'new');
const early = await fetch(address + 'page.js');
expect(await early.text() === 'old', 'the server does not send the compressed file');
put('page.js.gzip', gzipSync('new'));
const again = await fetch(address + 'page.js', {headers: {'If-None-Match': early.headers.get('ETag')}});
expect(again.status === 200 && await again.text() === 'new', 'a phone does not get the new version of a file');

fs.rmSync(path.join(folder, 'page.js'));
expect((await fetch(address + 'page.js')).status === 404, 'a deleted file is still served');

await new Promise(done => http.get(address + 'large.pack', answer => answer.once('data', () => done(answer.destroy()))));
await wait(1);
const target = descriptor => {
  try {
    return fs.readlinkSync('/proc/self/fd/' + descriptor);
  } catch {
    return '';  // this file was closed after the folder was listed
  }
};
expect(!fs.readdirSync('/proc/self/fd').some(each => target(each).includes('large.pack')), 'the file stays open after the phone has disconnected');

server.close();
server.closeAllConnections();
fs.rmSync(folder, {recursive: true});
