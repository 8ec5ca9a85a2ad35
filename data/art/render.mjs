// Turns drawings into pictures of the package. Drawn pictures are kept by content in the user's cache, so a second
// folder or a changed template costs only what really changed.
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { createHash } from 'node:crypto';
import { execFile } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { cutOut, decode } from './png.mjs';

const cache = path.join(process.env.XDG_CACHE_HOME || path.join(os.homedir(), '.cache'), 'qv7-art');
const sha = (...parts) => parts.reduce((hash, part) => hash.update(part), createHash('sha1')).digest('hex');
const run = promisify(execFile);
const data = fileURLToPath(new URL('..', import.meta.url));

// The file that 'make' writes as WORK + ending, made once for each 'key' and kept for all folders of this user.
export async function cached(key, ending, make) {
    const hash = sha(key);
    const file = path.join(cache, hash + ending);
    const work = path.join(cache, `${hash}.${process.pid}`);
    if (fs.existsSync(file)) return file;
    fs.mkdirSync(cache, { recursive: true });
    await make(work);
    fs.renameSync(work + ending, file);
    return file;
}

const drawnFile = svg => path.join(cache, sha(svg) + '.png');

// Starting the drawing tool costs more than most pictures do, so small ones are drawn together, one below the other.
const sheetsOf = pictures => {
    const small = ({ w, h }) => w * h < 300000;
    const sheets = pictures.filter(p => !small(p)).map(p => [p]);
    const rest = pictures.filter(small).sort((p, q) => p.w - q.w);
    for (let i = 0; i < rest.length; i += 40) sheets.unshift(rest.slice(i, i + 40));
    return sheets;
};

const drawSheet = async pictures => {
    const alone = pictures.length == 1;
    const w = Math.max(...pictures.map(p => p.w)) + !alone; // a free column keeps the sheet from being stored without alpha
    const tops = pictures.map((_, i) => pictures.slice(0, i).reduce((sum, p) => sum + p.h, 0));
    const h = tops.at(-1) + pictures.at(-1).h;
    const parts = pictures.map(({ svg }, i) => {
        const own = svg.replace(/id="n/g, `id="p${i}n`).replace(/url\(#n/g, `url(#p${i}n`);
        return own.replace('<svg ', `<svg y="${tops[i]}" `);
    });
    const size = `width="${w}" height="${h}"`;
    const sheet = `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${parts.join('')}</svg>`;
    const work = path.join(cache, `${sha(sheet)}.${process.pid}`);
    fs.writeFileSync(work + '.svg', sheet);
    await run('rsvg-convert', ['--unlimited', work + '.svg', '-o', work + '.png']);
    if (alone) fs.renameSync(work + '.png', drawnFile(pictures[0].svg));
    else {
        const drawn = decode(fs.readFileSync(work + '.png'));
        for (const [i, picture] of pictures.entries()) {
            fs.writeFileSync(work + '.cut', await cutOut(drawn, tops[i], picture.w, picture.h));
            fs.renameSync(work + '.cut', drawnFile(picture.svg));
        }
        fs.rmSync(work + '.png');
    }
    fs.rmSync(work + '.svg');
};

// Draws what the cache lacks.
const drawAll = async pictures => {
    fs.mkdirSync(cache, { recursive: true });
    const missing = new Map(pictures.filter(p => !fs.existsSync(drawnFile(p.svg))).map(p => [p.svg, p]));
    const queue = sheetsOf([...missing.values()]);
    const worker = async () => {
        while (queue.length) {
            const sheet = queue.pop();
            try {
                await drawSheet(sheet);
            } catch (e) {
                if (sheet.length == 1) throw Error(`${sheet[0].name}: ${e.message}`);
                queue.push(...sheet.map(p => [p])); // one by one, to find the culprit
            }
        }
    };
    await Promise.all(Array.from({ length: os.availableParallelism() }, worker));
};

// One step of the build. 'sources' are files and folders of data/; nothing happens while they and the results are
// unchanged.
// make() gives { pictures: { name: { w, h, svg } }, files: { name: text or bytes }, faults: [text] }.
export async function step(name, out, sources, make) {
    const manifest = path.join(out, '.' + name);
    const under = source => {
        const file = path.join(data, source);
        if (!fs.statSync(file).isDirectory()) return [file];
        return fs
            .readdirSync(file, { withFileTypes: true })
            .flatMap(f => (f.isFile() ? [path.join(file, f.name)] : []));
    };
    const sourceFiles = sources.flatMap(under).sort();
    const state = sha(...sourceFiles.flatMap(f => [path.basename(f), fs.readFileSync(f)]));
    const before = fs.existsSync(manifest) ? JSON.parse(fs.readFileSync(manifest, 'utf8')) : { files: {} };
    if (before.sources == state && Object.keys(before.files).every(f => fs.existsSync(path.join(out, f))))
        return;

    const { pictures = {}, files = {}, faults = [] } = await make();
    const made = {};
    const put = (file, hash, write) => {
        const target = path.join(out, file);
        made[file] = hash;
        if (before.files[file] == hash && fs.existsSync(target)) return;
        fs.mkdirSync(path.dirname(target), { recursive: true });
        write(target);
    };
    if (faults.length) throw Error(faults.map(f => `${name}: ${f}`).join('\n'));
    await drawAll(Object.entries(pictures).map(([name, picture]) => ({ name, ...picture })));
    for (const [file, { svg }] of Object.entries(pictures))
        put(file + '.png', sha(svg), target => fs.copyFileSync(drawnFile(svg), target));
    for (const [file, content] of Object.entries(files))
        put(file, sha(content), target => fs.writeFileSync(target, content));

    for (const old of Object.keys(before.files))
        if (!made[old]) fs.rmSync(path.join(out, old), { force: true });
    fs.writeFileSync(manifest, JSON.stringify({ sources: state, files: made }));
    console.log(`${name}: ${Object.keys(made).length} files`);
}
