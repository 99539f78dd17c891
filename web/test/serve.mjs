// Serves the page: node serve.mjs PAGE [PORT]. Also a module for the browser test.
import fs from 'node:fs';
import http from 'node:http';
import path from 'node:path';

const kinds = {'.html': 'text/html; charset=utf-8', '.js': 'text/javascript', '.json': 'application/json',
  '.wasm': 'application/wasm', '.png': 'image/png', '.pack': 'application/octet-stream'};

export function serve(folder, port = 0) {
  const server = http.createServer((request, answer) => {
    const name = decodeURIComponent(new URL(request.url, 'http://x').pathname).replace(/\/$/, '/index.html');
    const file = path.join(folder, path.normalize(name));
    if (!fs.existsSync(file)) return answer.writeHead(404).end();
    const headers = {'Content-Type': kinds[path.extname(file)] ?? 'application/octet-stream', 'Cache-Control': 'no-cache'};
    const packed = fs.existsSync(`${file}.br`) && /\bbr\b/.test(request.headers['accept-encoding'] ?? '');
    if (packed) headers['Content-Encoding'] = 'br';
    server.bytes += fs.statSync(packed ? `${file}.br` : file).size;
    answer.writeHead(200, headers);
    fs.createReadStream(packed ? `${file}.br` : file).pipe(answer);
  });
  server.bytes = 0;
  return new Promise(done => server.listen(port, '127.0.0.1', () => done(server)));
}

if (process.argv[1] === import.meta.filename || process.argv[1]?.endsWith('serve.mjs')) {
  const server = await serve(process.argv[2], Number(process.argv[3] ?? 8080));
  console.log(`http://localhost:${server.address().port}/`);
}
