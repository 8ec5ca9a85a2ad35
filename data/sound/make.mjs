// node make.mjs PACKAGE: the sounds of effects.txt and the music of music.txt.
import fs from 'node:fs';
import { execFile } from 'node:child_process';
import { promisify } from 'node:util';
import { cached, step } from '../art/render.mjs';

await step('sound', process.argv[2], ['sound'], async () => {
    const { play, readPieces, soundRate } = await import('./music.mjs');
    const run = promisify(execFile);
    const read = name => fs.readFileSync(new URL(name, import.meta.url), 'utf8');
    const raw = ['-t', 'raw', '-r', soundRate, '-e', 'signed', '-b', 16, '-c', 1];
    const plain = ['-r', soundRate, '-b', 16, '-c', 1];
    const score = read('music.mjs');

    const sounds = {};
    for (const line of read('effects.txt').split('\n')) {
        const [name, ...effects] = line.trim().split(/\s+/);
        if (!name || name == '#') continue;
        if (name == '+') Object.values(sounds).at(-1).layers.push(effects);
        else sounds[name] = { loudness: effects.shift(), layers: [effects] };
    }
    const files = {};
    const effect = async ([name, { loudness, layers }]) => {
        files[`effect/${name}.wav`] = fs.readFileSync(
            await cached(JSON.stringify([loudness, layers]), '.wav', async work => {
                const parts = layers.map((_, i) => `${work}.${i}.wav`);
                await Promise.all(
                    layers.map((effects, i) => run('sox', ['-R', '-n', ...plain, parts[i], ...effects]))
                );
                await run('sox', [
                    '-R',
                    ...(parts.length > 1 ? ['-m'] : []),
                    ...parts,
                    ...plain,
                    work + '.wav',
                    'gain',
                    '-n',
                    loudness
                ]);
                parts.forEach(part => fs.rmSync(part));
            })
        );
    };
    const music = async ([name, piece]) => {
        const once = name.startsWith('se_');
        const peak = once ? -5 : -14; // decibels: music stays behind the effects
        const kind = once ? '.wav' : '.mp3';
        files[`effect/${name}${kind}`] = fs.readFileSync(
            await cached(score + JSON.stringify([piece, peak]), kind, async work => {
                fs.writeFileSync(work + '.raw', play(piece, once));
                await run('sox', [
                    '-R',
                    ...raw,
                    work + '.raw',
                    ...plain,
                    `${work}.room.wav`,
                    'reverb',
                    28,
                    60,
                    70,
                    'gain',
                    '-n',
                    peak
                ]);
                if (once) fs.renameSync(`${work}.room.wav`, work + kind);
                else await run('lame', ['--quiet', '-m', 'm', '-b', 56, `${work}.room.wav`, work + kind]);
                for (const left of ['.raw', '.room.wav']) fs.rmSync(work + left, { force: true });
            })
        );
    };
    await Promise.all([
        ...Object.entries(readPieces(read('music.txt'))).map(music),
        ...Object.entries(sounds).map(effect)
    ]);
    return { files };
});
