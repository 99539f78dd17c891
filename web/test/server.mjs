// Tests what phones get from the server while the page is being rebuilt: node server.mjs
import {execFileSync} from 'node:child_process';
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
expect(await early.text() === 'old', 'what is packed is not sent');
put('page.js.gzip', gzipSync('new'));
const again = await fetch(address + 'page.js', {headers: {'If-None-Match': early.headers.get('ETag')}});
expect(again.status === 200 && await again.text() === 'new', 'a phone keeps the old version for good');

fs.rmSync(path.join(folder, 'page.js'));
expect((await fetch(address + 'page.js')).status === 404, 'what has gone is still there');

await new Promise(done => http.get(address + 'large.pack', answer => answer.once('data', () => done(answer.destroy()))));
await wait(1);
const open = execFileSync('ls', ['-l', `/proc/${process.pid}/fd`], {encoding: 'utf8'});
expect(!open.includes('large.pack'), 'what a phone that went away had asked for stays open');

server.close();
server.closeAllConnections();
fs.rmSync(folder, {recursive: true});
