#!/usr/bin/env python3
"""Puts the page together: pack.py ASSETS BAKED BUILD PAGE

All that the game reads goes into packs, in the order in which it is needed: a pack is its files' bytes in a row,
packs.json tells where each one begins. packs.txt says what belongs into which.
"""
import fnmatch
import hashlib
import json
import pathlib
import shutil
import sys

assets, baked, build, page = map(pathlib.Path, sys.argv[1:])
here = pathlib.Path(__file__).parent
page.mkdir(parents=True, exist_ok=True)

rules = [line.split() for line in (here / 'packs.txt').read_text().splitlines() if line and line[0] != '#']
packs = {name: [] for name, _ in rules}


def add(root, folder):
    for file in sorted(root.rglob('*')):
        name = f'{folder}/{file.relative_to(root)}'
        if file.is_file():
            pack = next((pack for pack, pattern in rules if fnmatch.fnmatch(name, pattern)), None)
            if pack and pack != '-':
                packs[pack].append((name, file))


add(assets, 'assets')
add(baked, 'baked')
packs.pop('-', None)
version = hashlib.sha1()
index = {}
for pack, files in packs.items():
    at, listed = 0, []
    with open(page / f'{pack}.pack', 'wb') as out:
        for name, file in files:
            content = file.read_bytes()
            version.update(content)
            out.write(content)
            listed.append([f'/{name}', at, at + len(content)])
            at += len(content)
    index[pack] = {'length': at, 'files': listed}
    print(f'{pack}: {len(files)} files, {at / 1e6:.1f} MB')
(page / 'packs.json').write_text(json.dumps(index, separators=(',', ':')))

for file in [build / 'quillfire.js', build / 'quillfire.wasm', *(here / 'page').iterdir()]:
    version.update(file.read_bytes())
    shutil.copy(file, page)
offline = page / 'offline.js'
offline.write_text(offline.read_text().replace('VERSION', version.hexdigest()[:12]))
