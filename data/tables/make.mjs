// node make.mjs PACKAGE: checks the tables and texts and packs them for the game.
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { step } from '../art/render.mjs';

const data = fileURLToPath(new URL('..', import.meta.url));
const out = process.argv[2], language = `texts/${process.env.TEXTS || 'en'}`;

await step('tables', out, ['tables', 'texts', language, 'tools', 'map', 'art/pictures.txt'], async () => {
    const { packed, unpackTable } = await import('../tools/pack.mjs');
    const { readRows } = await import('../tools/rows.mjs');
    const { addTexts, recordsOf } = await import('./rules.mjs');
    const { faultsOf } = await import('./checks.mjs');

    const readFolder = (folder) => Object.fromEntries(fs.readdirSync(path.join(data, folder)).filter((file) => file.endsWith('.txt'))
        .map((file) => [path.parse(file).name, readRows(path.join(data, folder, file))]));
    const ofMap = Object.fromEntries(['famouscity', 'groupmap', 'langtable_cityname']
        .map((name) => [name, unpackTable(path.join(out, `table/${name}.bct`))]));

    const texts = readFolder(language);
    const tables = recordsOf(readFolder('tables'), texts, ofMap.famouscity);
    addTexts(tables, texts);
    return {
        faults: faultsOf({ ...tables, ...ofMap }),
        files: Object.fromEntries(Object.entries(tables).map(([name, records]) => [`table/${name}.bct`, packed(records)])),
    };
});
