// node make.mjs PACKAGE: draws every line of pictures.txt into the package. Drawn pictures are kept by content in
// the user's cache, so a second folder or a changed template costs only what really changed.
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { createHash } from 'node:crypto';
import { execFile } from 'node:child_process';
import { promisify } from 'node:util';

const here = import.meta.dirname, out = path.resolve(process.argv[2]);
const cache = path.join(process.env.XDG_CACHE_HOME || path.join(os.homedir(), '.cache'), 'qv7-art');
const manifest = path.join(out, '.art');
const sha = text => createHash('sha1').update(text).digest('hex');

const sourceFiles = [here, path.join(here, '../map')].flatMap(dir => fs.readdirSync(dir).map(f => path.join(dir, f)));
const sources = sha(sourceFiles.filter(f => fs.statSync(f).isFile()).map(f => f + fs.readFileSync(f)).join());
const before = fs.existsSync(manifest) ? JSON.parse(fs.readFileSync(manifest, 'utf8')) : { files: {} };
if (before.sources == sources && Object.keys(before.files).every(f => fs.existsSync(path.join(out, f)))) process.exit();

const { draw, files } = await import('./art.mjs');
const { startPicture, svg, readData } = await import('./kit.mjs');

// "a{1..3}" = a1 a2 a3; "{x:sun,y:rain}" = x and y, where $1 in the arguments becomes sun and rain.
const choices = group => group.split(',').flatMap(item => {
    const [, from, to] = item.match(/^(\d+)\.\.(\d+)$/) || [];
    if (!from) { const [name, value = name] = item.split(':'); return [[name, value]]; }
    return Array.from({ length: to - from + 1 }, (_, i) => { const n = String(+from + i).padStart(from.length, '0'); return [n, n]; });
});
const expand = (name, values = []) => {
    const group = name.match(/\{(.*?)\}/);
    if (!group) return [[name, values]];
    return choices(group[1]).flatMap(([text, value]) => expand(name.replace(group[0], text), [...values, value]));
};

const wanted = {}, faults = [];
for (const line of readData('pictures.txt').split('\n')) {
    if (!line.trim() || line.startsWith('# ')) continue;
    const [names, w, h, template, ...args] = line.match(/"[^"]*"|\S+/g);
    for (const [name, values] of expand(names)) try {
        if (wanted[name]) throw Error('named twice');
        if (!draw[template]) throw Error(`no template "${template}"`);
        startPicture();
        const filled = args.map(a => a.replace(/^"|"$/g, '').replace(/\$(\d)/g, (_, n) => values[n - 1]));
        wanted[name] = { w: +w, h: +h, svg: svg(w, h, draw[template](+w, +h, ...filled)) };
    } catch (e) { faults.push(`${name}: ${e.message}`); }
}

const run = promisify(execFile);
const render = async (hash, { w, h, svg }) => {
    const file = path.join(cache, hash + '.png'), work = path.join(cache, `${hash}.${process.pid}`);
    if (fs.existsSync(file)) return file;
    fs.writeFileSync(work + '.svg', svg);
    await run('rsvg-convert', [work + '.svg', '-o', work + '.png']);
    fs.rmSync(work + '.svg');
    const size = fs.readFileSync(work + '.png').subarray(16, 24);
    if (size.readUInt32BE(0) != w || size.readUInt32BE(4) != h) throw Error('came out in another size');
    fs.renameSync(work + '.png', file);
    return file;
};

const made = {};
const put = (name, hash, write) => {
    const target = path.join(out, name);
    made[name] = hash;
    if (before.files[name] == hash && fs.existsSync(target)) return;
    fs.mkdirSync(path.dirname(target), { recursive: true });
    write(target);
};

fs.mkdirSync(cache, { recursive: true });
const queue = Object.entries(wanted), count = queue.length, drawn = {};
await Promise.all(Array.from({ length: os.availableParallelism() }, async () => {
    for (let next; (next = queue.pop());) try {
        const [name, picture] = next, hash = sha(picture.svg);
        const file = await (drawn[hash] ??= render(hash, picture));
        put(name + '.png', hash, target => fs.copyFileSync(file, target));
    } catch (e) { faults.push(`${next[0]}: ${e.message}`); }
}));
for (const [name, data] of Object.entries(files())) {
    const text = JSON.stringify(data, null, 1);
    put(name, sha(text), target => fs.writeFileSync(target, text));
}

if (faults.length) {
    console.error(faults.map(f => `pictures: ${f}`).join('\n'));
    process.exit(1);
}
for (const name of Object.keys(before.files)) if (!made[name]) fs.rmSync(path.join(out, name), { force: true });
fs.writeFileSync(manifest, JSON.stringify({ sources, files: made }));
console.log(`${count} pictures`);
