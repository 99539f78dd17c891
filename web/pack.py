#!/usr/bin/env python3
"""Assembles the web page: pack.py ASSETS BAKED PROGRAM PAGE

All files that the game reads go into packs, as packs.txt assigns them. A pack is the concatenated content of its files;
packs.json lists their names and lengths. Packs are sent in parts, so that a lost connection costs one part at most.
Each file of the page is also stored in compressed form.
"""
import base64
import concurrent.futures
import fnmatch
import hashlib
import json
import pathlib
import re
import subprocess
import sys

from functions import list_functions

assets, baked, program, page = map(pathlib.Path, sys.argv[1:])
here = pathlib.Path(__file__).parent
part_length = 2_000_000
recipes = {file.stem: file.relative_to(assets).with_suffix('') for file in (assets / 'sounds').rglob('*.txt')}
rules = [line.split() for line in (here / 'packs.txt').read_text().splitlines() if line and line[0] != '#']
order = sorted(dict.fromkeys(pack for pack, _ in rules if pack != '-'), key=lambda pack: pack.startswith('Season'))
packs = {pack: [] for pack in order}
useless = {pattern for _, pattern in rules}
comments = re.compile(rb'^ *//.*\n', re.MULTILINE)


def name_in_rules(file):
    """Returns the name that packs.txt uses: pages/enemies for baked/pages/enemies-12.zst, sounds/ui/sound/Coins for
    baked/sounds/Coins-2.ogg."""
    name = re.sub(r'(-\d+)?\.(zst|ogg)$', '', file.removeprefix('baked/'))
    return str(recipes.get(name.removeprefix('sounds/'), name)) if name.startswith('sounds/') else name


for root, folder in (assets, 'assets'), (baked, 'baked'):
    for path in sorted(path for path in root.rglob('*') if path.is_file()):
        file = f'{folder}/{path.relative_to(root)}'
        pack, pattern = next(rule for rule in rules if fnmatch.fnmatch(name_in_rules(file), rule[1]))
        useless.discard(pattern)
        if pack != '-':
            content = path.read_bytes()
            # Comments would be a fifth of what the texts add to the download.
            packs[pack].append((file, comments.sub(b'', content) if path.suffix == '.json' else content))
if useless:
    sys.exit(f'packs.txt: no file matches {", ".join(sorted(useless))}')

page.mkdir(parents=True, exist_ok=True)
written, version = [], hashlib.sha256()


def write(name, content):
    """Leaves unchanged files alone, so that they keep their time stamps and needn't be compressed again."""
    file = page / name
    if not file.exists() or file.read_bytes() != content:
        file.write_bytes(content)
    written.append(file)


letters = [pack for pack in packs if pack.endswith('Letters')]
chain = [pack for pack in packs if pack not in letters]
after = dict.fromkeys(letters, ['start']) | {pack: [before] for before, pack in zip(chain, chain[1:])}
after['home'] += letters

# The pictures of a level must be in the pack of its own island, in an earlier one, or in "home".
texts = {path.stem: set(re.findall(r'[\s[]"([^"]+)"(?!:)', path.read_text()))
         for folder in ('templates', 'levels') for path in (assets / folder).rglob('*.json')}
atlas = json.loads((baked / 'atlas.json').read_text())
pack_of = {file: pack for pack, files in packs.items() for file, _ in files}
sprites = {name: pack_of['baked/' + atlas['pages'][sprite['page']]['file']] for name, sprite in atlas['sprites'].items()}


def packs_shown(template, seen):
    seen.add(template)
    return {sprites[word] for word in texts[template] & sprites.keys()}.union(
        *(packs_shown(word, seen) for word in texts[template] & texts.keys() if word not in seen))


for level in [file for folder in ('season-*', 'tower', 'trials') for file in assets.glob(f'levels/{folder}/*.json')]:
    season = f'Season_{level.parent.name.removeprefix("season-")}_Pack'
    there = chain[:chain.index(season if season in chain else 'home') + 1]
    if late := packs_shown(level.stem, set()) - {*there, *letters}:
        sys.exit(f'packs.txt: {level.stem} needs files of later packs: {", ".join(sorted(late))}')

index = {}
for pack, files in packs.items():
    content = b''.join(content for _, content in files)
    parts = {}
    for start in range(0, len(content), part_length):
        part = content[start:start + part_length]
        parts[f'{pack}-{hashlib.sha256(part).hexdigest()[:12]}.pack'] = part  # the name changes with the content
    index[pack] = {'parts': list(parts), 'after': after.get(pack, []), 'length': len(content),
                   'files': [[f'/{name}', len(content)] for name, content in files]}
    for file, part in parts.items():
        write(file, part)
own = {path.name: path.read_bytes()
       for path in [*program.glob('quillfire.*'), *(here / 'page').iterdir(), baked / 'icon.png']}
own['packs.json'] = json.dumps(index, separators=(',', ':')).encode()


def find_called():
    """Returns the functions that the program calls until a new player reaches the third level. warm_up.js has them
    compiled in advance. Finds them by playing a script, which is repeated whenever the program has changed."""
    noted = program / f'called-{hashlib.sha256(own["quillfire.wasm"]).hexdigest()[:12]}.txt'
    if not noted.exists():
        for name in 'quillfire.js', 'quillfire.wasm', 'packs.json':
            (page / name).write_bytes(own[name])
        play = [here / 'test/play.mjs', page, here.parent / 'tests/play/first_three_levels.txt']
        told = subprocess.run(['node', '--wasm-lazy-compilation', '--trace-wasm-compilation-times', *play],
                              stdout=subprocess.PIPE).stdout
        for older in program.glob('called-*.txt'):
            older.unlink()
        noted.write_text('\n'.join(re.findall(r'#(\d+) using Liftoff', told.decode())))
    return [int(function) for function in dict.fromkeys(noted.read_text().split())]


own['quillfire.wasm'] = list_functions(own['quillfire.wasm'], find_called())
for name in sorted(own):
    version.update(own[name])
hashes = {name: 'sha256-' + base64.b64encode(hashlib.sha256(content).digest()).decode()
          for name, content in own.items() if name not in ('index.html', 'icon.png', 'offline.js')}
# Pages and pictures have no hash, because some servers modify them on the way to the phone.
own['offline.js'] = own['offline.js'].replace(b'VERSION', version.hexdigest()[:12].encode()).replace(
    b'FILES', json.dumps({'./': '', 'icon.png': '', **hashes}).encode())
for name, content in own.items():
    write(name, content)


def pack_for_network(file):
    """Compresses a file with brotli, and with gzip, since browsers accept brotli only over https:."""
    sizes = []
    for ending, command in ('br', ['brotli', '-q', '5', '-w', '24', '-c']), ('gzip', ['gzip', '-6', '-n', '-c']):
        packed = file.with_name(f'{file.name}.{ending}')
        if not packed.exists() or packed.stat().st_mtime < file.stat().st_mtime:
            draft = packed.with_name(f'{packed.name}.draft')  # a full disk may truncate this draft
            draft.write_bytes(subprocess.run([*command, file], capture_output=True, check=True).stdout)
            draft.replace(packed)
        sizes.append(packed.stat().st_size / 1e6)
    return re.sub('-.*', '', file.name), [file.stat().st_size / 1e6, *sizes]


with concurrent.futures.ThreadPoolExecutor() as workers:
    sent = list(workers.map(pack_for_network, written))
for name in dict.fromkeys(name for name, _ in sent):
    own, brotli, gzip = map(sum, zip(*[sizes for each, sizes in sent if each == name]))
    if own > 0.1:
        print(f'{name:15} {own:5.1f} MB, sent as {brotli:.1f} or {gzip:.1f}')
wanted = {file.name for file in written}
for path in page.iterdir():
    if re.sub(r'\.(br|gzip)$', '', path.name) not in wanted:
        path.unlink()
