// Serves the page in the local network and shows its address, also as a QR code: node serve.mjs PAGE
import {spawnSync} from 'node:child_process';
import dgram from 'node:dgram';
import fs from 'node:fs';
import http from 'node:http';
import path from 'node:path';
import {pipeline} from 'node:stream';
import {fileURLToPath} from 'node:url';

const kinds = {'.html': 'text/html; charset=utf-8', '.js': 'text/javascript', '.json': 'application/json',
  '.wasm': 'application/wasm', '.png': 'image/png'};

// Serves only the files directly in the folder. They may be rebuilt while phones request them.
export function serve(folder, port, host) {
  const server = http.createServer((request, answer) => {
    const name = request.url.split('?')[0].slice(1) || 'index.html';
    const files = fs.existsSync(folder) ? fs.readdirSync(folder) : [];  // the folder may have been deleted
    const accepted = request.headers['accept-encoding'] ?? '';
    const encoding = ['br', 'gzip'].find(each => accepted.includes(each) && files.includes(`${name}.${each}`));
    const sent = path.join(folder, encoding ? `${name}.${encoding}` : name);
    const state = files.includes(name) && fs.statSync(sent, {throwIfNoEntry: false});
    if (!state) return answer.writeHead(404).end();
    const headers = {'Content-Type': kinds[path.extname(name)] ?? 'application/octet-stream',
      'Cache-Control': name.endsWith('.pack') ? 'max-age=31536000, immutable' : 'no-cache',
      'ETag': `"${state.size}-${state.mtimeMs}"`, 'Vary': 'Accept-Encoding'};
    if (request.headers['if-none-match'] === headers.ETag) return answer.writeHead(304, headers).end();
    if (encoding) headers['Content-Encoding'] = encoding;
    headers['Content-Length'] = state.size;
    server.bytes += state.size;
    answer.writeHead(200, headers);
    pipeline(fs.createReadStream(sent), answer, () => {});  // phones may disconnect, and files may disappear
  });
  server.bytes = 0;
  return new Promise((done, failed) => server.once('error', failed).listen(port, host, () => done(server)));
}

// Returns this computer's address in the network. Connecting a UDP socket sends nothing.
function ownAddress() {
  const socket = dgram.createSocket('udp4');
  return new Promise(done => socket.once('error', () => done('localhost'))
    .once('connect', () => { done(socket.address().address); socket.close(); }).connect(9, '192.0.2.1'));
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  let server;
  for (let port = 8080; !server; ++port)  // browsers store the progress by address, so the port should stay the same
    server = await serve(process.argv[2], port).catch(error => { if (error.code !== 'EADDRINUSE') throw error; });
  const address = `http://${await ownAddress()}:${server.address().port}/`;
  spawnSync('qrencode', ['-t', 'ANSIUTF8', address], {stdio: 'inherit'});
  console.log(`${address}\nYour phone has to be in the same network. Ctrl+C ends it.`);
}
