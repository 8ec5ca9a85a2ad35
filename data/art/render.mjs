// Turns drawings into pictures of the package. Drawn pictures are kept by content in the user's cache, so a second
// folder or a changed template costs only what really changed.
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { createHash } from 'node:crypto';
import { execFile } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';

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

const draw = ({ w, h, svg }) =>
    cached(svg, '.png', async work => {
        fs.writeFileSync(work + '.svg', svg);
        await run('rsvg-convert', ['--unlimited', work + '.svg', '-o', work + '.png']);
        fs.rmSync(work + '.svg');
        const size = fs.readFileSync(work + '.png').subarray(16, 24);
        if (size.readUInt32BE(0) != w || size.readUInt32BE(4) != h) throw Error('came out in another size');
    });

// One step of the build. 'sources' are files and folders of data/; nothing happens while they and the results are unchanged.
// make() gives { pictures: { name: { w, h, svg } }, files: { name: text or bytes }, faults: [text] }.
export async function step(name, out, sources, make) {
    const manifest = path.join(out, '.' + name);
    const under = source => {
        const file = path.join(data, source);
        return fs.statSync(file).isDirectory()
            ? fs
                  .readdirSync(file)
                  .sort()
                  .map(f => path.join(file, f))
            : [file];
    };
    const sourceFiles = sources.flatMap(under).filter(f => fs.statSync(f).isFile());
    const state = sha(...sourceFiles.flatMap(f => [path.basename(f), fs.readFileSync(f)]));
    const before = fs.existsSync(manifest) ? JSON.parse(fs.readFileSync(manifest, 'utf8')) : { files: {} };
    if (before.sources == state && Object.keys(before.files).every(f => fs.existsSync(path.join(out, f))))
        return;

    const { pictures = {}, files = {}, faults = [] } = await make();
    const made = {};
    const drawn = {};
    const put = (file, hash, write) => {
        const target = path.join(out, file);
        made[file] = hash;
        if (before.files[file] == hash && fs.existsSync(target)) return;
        fs.mkdirSync(path.dirname(target), { recursive: true });
        write(target);
    };
    const queue = Object.entries(pictures);
    await Promise.all(
        Array.from({ length: os.availableParallelism() }, async () => {
            for (let next; (next = queue.pop());)
                try {
                    const [file, picture] = next;
                    const hash = sha(picture.svg);
                    const source = await (drawn[hash] ??= draw(picture));
                    put(file + '.png', hash, target => fs.copyFileSync(source, target));
                } catch (e) {
                    faults.push(`${next[0]}: ${e.message}`);
                }
        })
    );
    for (const [file, content] of Object.entries(files))
        put(file, sha(content), target => fs.writeFileSync(target, content));

    if (faults.length) throw Error(faults.map(f => `${name}: ${f}`).join('\n'));
    for (const old of Object.keys(before.files))
        if (!made[old]) fs.rmSync(path.join(out, old), { force: true });
    fs.writeFileSync(manifest, JSON.stringify({ sources: state, files: made }));
    console.log(`${name}: ${Object.keys(made).length} files`);
}
