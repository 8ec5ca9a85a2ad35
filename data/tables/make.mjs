// node make.mjs PACKAGE: checks the tables and texts and packs them for the game.
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { step } from '../art/render.mjs';

const data = fileURLToPath(new URL('..', import.meta.url));
const out = process.argv[2], language = process.env.TEXTS || 'en';

await step('tables', out, ['tables', 'texts', `texts/${language}`, 'tools', 'map'], async () => {
    const { packed, unpackTable } = await import('../tools/pack.mjs');
    const { readRows } = await import('../tools/rows.mjs');
    const { recordsOf } = await import('./rules.mjs');
    const { faultsOf } = await import('./checks.mjs');

    const readFolder = (folder) => Object.fromEntries(fs.readdirSync(path.join(data, folder))
        .filter((file) => file.endsWith('.txt')).map((file) => [path.parse(file).name, readRows(path.join(data, folder, file))]));
    const ofMap = (name) => unpackTable(path.join(out, `table/${name}.bct`));

    const texts = readFolder(`texts/${language}`);
    const tables = recordsOf(readFolder('tables'), texts, ofMap('famouscity'));

    // Texts join the records that their first column names, or stand as records of their own.
    for (const [name, rows] of Object.entries(texts)) {
        if (!tables[name]) { tables[name] = rows; continue; }
        for (const { ...row } of rows) {
            const [key, id] = Object.entries(row)[0];
            for (const record of tables[name]) if (record[key] === id) Object.assign(record, row);
        }
    }

    const made = Object.fromEntries(['famouscity', 'groupmap', 'langtable_cityname'].map((name) => [name, ofMap(name)]));
    return {
        faults: faultsOf({ ...tables, ...made }),
        files: Object.fromEntries(Object.entries(tables).map(([name, records]) => [`table/${name}.bct`, packed(records)])),
    };
});
