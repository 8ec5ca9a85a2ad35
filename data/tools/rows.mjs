// Reads the tables that people write: a heading of keys, then a line a record, in columns two or more blanks apart.
// data/tables/README.md describes the form.
import { readFileSync } from 'node:fs';
import { basename } from 'node:path';

const columns = (line) => line.match(/"[^"]*"(?= {2}|$)|\S+(?: \S+)*/g);
const parts = (cell) => cell.split(',').map((part) => part.trim());
const pairs = (cell) => parts(cell).map((part) => part.split('x').map(Number));

function scalar(cell) {
    if (cell.startsWith('"') && cell.endsWith('"')) return cell.slice(1, -1);
    if (cell === 'true' || cell === 'false') return cell === 'true';
    return /^-?\d+(\.\d+)?$/.test(cell) ? Number(cell) : cell;
}

// What a column's heading makes of a cell: the keys and values that it gives a record.
function readerOf(heading) {
    const [, key, form, second, third] = heading.match(/^(\w+)(?:(\[\]|\*|\{)(\w*)(?:,(\w+)\})?)?$/) ?? [];
    if (form === '[]') return (cell) => ({ [key]: parts(cell).map(Number) });
    if (form === '*') return (cell) => ({ [key]: pairs(cell).map((p) => p[0]), [second]: pairs(cell).map((p) => p[1]) });
    if (form === '{') return (cell) => ({ [key]: pairs(cell).map((p) => ({ [second]: p[0], [third]: p[1] })) });
    if (key) return (cell) => ({ [key]: scalar(cell) });
    throw new Error(`'${heading}' is no heading`);
}

const numbersIn = (value) => [value].flat(2).flatMap((v) => (v instanceof Object ? Object.values(v) : [v]));

/** The records of the file `path`. A mistake names its line. */
export function readRows(path) {
    const rows = [];
    const kinds = {}; // type of each key, set by the first record that has it
    let heading;
    readFileSync(path, 'utf8').split("\n").forEach((line, index) => {
        if (!line.trim() || line.startsWith('#')) return;
        const fail = (what) => { throw new Error(`${basename(path)}:${index + 1}: ${what}`); };
        const cells = columns(line.trimEnd());
        if (!heading) return void (heading = cells.map(readerOf));
        if (cells.length !== heading.length) fail(`${cells.length} columns, the heading has ${heading.length}`);
        const row = {};
        cells.forEach((cell, i) => cell !== '-' && Object.assign(row, heading[i](cell)));
        for (const [key, value] of Object.entries(row)) {
            if (numbersIn(value).some(Number.isNaN)) fail(`'${key}' holds something that is no number`);
            if ((kinds[key] ??= typeof value) !== typeof value) fail(`'${key}' is a ${typeof value}, above a ${kinds[key]}`);
        }
        rows.push(row);
    });
    return rows;
}
