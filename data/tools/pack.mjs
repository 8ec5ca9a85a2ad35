// The packed form of every table the game reads: packed length, zlib stream, unpacked length
// (both lengths 32-bit, little-endian) around a JSON array with one object a record.
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { deflateSync, inflateSync } from 'node:zlib';

/** The bytes of a table file that holds `records`. */
export function packed(records) {
    const text = Buffer.from(JSON.stringify(records));
    const stream = deflateSync(text, { level: 9 });
    const length = (n) => { const bytes = Buffer.alloc(4); bytes.writeUInt32LE(n); return bytes; };
    return Buffer.concat([length(stream.length), stream, length(text.length)]);
}

/** Writes `records` as the table file `path`, making its folder when it is missing. */
export function packTable(path, records) {
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(path + '.new', packed(records));
    renameSync(path + '.new', path);
}

/** The records of the table file `path`. */
export function unpackTable(path) {
    const file = readFileSync(path);
    return JSON.parse(inflateSync(file.subarray(4, 4 + file.readUInt32LE(0))));
}
