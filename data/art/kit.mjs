// The few strokes that all pictures share: colours, outlined icons, plates, lettering.
import fs from 'node:fs';
import { execFileSync } from 'node:child_process';

const here = new URL('.', import.meta.url);
export const readData = file => fs.readFileSync(new URL(file, here), 'utf8');
const icons = JSON.parse(readData('icons.json'));

export const P = {
    ink: '#17190f',
    olive0: '#23271a',
    olive1: '#3a4128',
    olive2: '#5a6238',
    olive3: '#7d8450',
    olive4: '#a7ab7c',
    sand: '#cdb98a',
    paper: '#e4d6ae',
    brown: '#6b6248',
    steel0: '#2b3338',
    steel1: '#4a565d',
    steel2: '#8b979c',
    steel3: '#c5d0d6',
    brass0: '#6e5419',
    brass1: '#b8912f',
    brass2: '#ecd07a',
    brass3: '#ffe9ad',
    red: '#9b3326',
    red2: '#e0604c',
    blue: '#2f5d7c',
    sea: '#3d6172',
    green: '#57eb48',
    sky: '#85d9f1',
    magenta: '#ff00ff',
    orange: '#ffa000'
};

// Metals of the icons: top and bottom colour.
const metals = {
    brass: [P.brass2, P.brass1],
    steel: [P.steel3, P.steel1],
    sand: ['#e9ddb8', '#a3946a'],
    olive: ['#b4b985', '#6c7347'],
    iron: ['#c5d0d6', '#5d6a72'],
    silver: ['#f4f7f8', '#9aa5ab'],
    gold: ['#ffdf6b', '#d08a1c'],
    oil: ['#9aa6ad', '#4a565d'],
    sky: ['#c8f1ff', '#4bb0dc'],
    red: ['#f58a72', '#b23a2a'],
    blue: ['#a8d4ea', '#3f7ea3'],
    green: ['#b7e08a', '#4e9a35'],
    wheat: ['#f0cf6a', '#a8781f'],
    white: ['#ffffff', '#d8dcd4'],
    grey: ['#7c7f72', '#55584d'],
    leather: ['#c99a63', '#7a5230'],
    bronze: ['#e2a56c', '#8f5a2c'],
    ink: ['#3a3c30', '#20221a']
};

// Gradients, clips and filters of the picture in hand. Numbered anew for each picture, so that the same picture always
// gives the same text.
let defs = [];
const define = write => {
    const id = `n${defs.length}`;
    defs.push(write(id));
    return `url(#${id})`;
};

export const round = v => Math.round(v * 10) / 10;
// The whole picture: closes it with what its parts defined.
export const svg = (w, h, body) => {
    const size = `width="${w}" height="${h}" viewBox="0 0 ${w} ${h}"`;
    const defined = defs.join('');
    defs = [];
    return `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${defined && `<defs>${defined}</defs>`}${body}</svg>`;
};
export const part = (x, y, w, h, box, body, fit = 'xMidYMid') =>
    `<svg x="${x}" y="${y}" width="${w}" height="${h}" viewBox="${box}" preserveAspectRatio="${fit}">${body}</svg>`;
export const path = (d, fill, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;
export const stroke = (d, colour, width, more = '') =>
    `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linejoin="round" stroke-linecap="round" ${more}/>`;
export const rect = (x, y, w, h, fill, r = 0, more = '') =>
    `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" ${more}/>`;

const stops = colours =>
    colours
        .map((c, i) => {
            const [colour, alpha = 1] = [].concat(c);
            return `<stop offset="${i / (colours.length - 1)}" stop-color="${colour}" stop-opacity="${alpha}"/>`;
        })
        .join('');
// What each returns serves as a colour; the colours it takes may be [colour, opacity].
export const fade = (...colours) =>
    define(id => `<linearGradient id="${id}" x2="0" y2="1">${stops(colours)}</linearGradient>`);
export const fadeAcross = (...colours) =>
    define(id => `<linearGradient id="${id}">${stops(colours)}</linearGradient>`);
export const glow = (...colours) =>
    define(id => `<radialGradient id="${id}">${stops(colours)}</radialGradient>`);
export const hatching = (gap, turn, body) =>
    define(
        id =>
            `<pattern id="${id}" width="${gap}" height="${gap}" patternUnits="userSpaceOnUse" patternTransform="rotate(${turn})">${body}</pattern>`
    );
export const clipped = (shape, body) =>
    `<g clip-path="${define(id => `<clipPath id="${id}"><path d="${shape}"/></clipPath>`)}">${body}</g>`;
export const blurred = (radius, body) =>
    `<g filter="${define(id => `<filter id="${id}" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="${radius}"/></filter>`)}">${body}</g>`;

// An icon with dark outline and metal shine in the square s at (x, y); 'flip' mirrors it, 'turn' in degrees.
export const icon = (name, x, y, s, metal = 'brass', { flip = false, turn = 0, outline = 34 } = {}) => {
    if (!icons[name]) throw Error(`no icon "${name}"`);
    const [top, bottom] = Array.isArray(metal) ? metal : metals[metal];
    const fill = fade(top, bottom);
    const k = s / 512;
    const place = `translate(${round(x + (flip ? s : 0))},${round(y)}) scale(${flip ? -k : k},${k}) rotate(${turn} 256 256)`;
    const body = colour => icons[name].replace(/currentColor/g, colour);
    const edge = outline
        ? `<g stroke="${P.ink}" stroke-width="${outline}" stroke-linejoin="round">${body(P.ink)}</g>`
        : '';
    return `<g transform="${place}">${edge}${body(fill)}</g>`;
};

// A plate: radius r, colours from top to bottom, inner edge or '-', depth of the lower lip, a sign drawn as a path.
export const slab = (w, h, r, top, bottom, edge = '-', lip = 0, sign = '') => {
    const fill = fade(top, bottom);
    const ring = (i, f, more = '', up = 0) =>
        rect(i, i, w - 2 * i, h - 2 * i - up, f, Math.max(2, r - i), more);
    return (
        ring(0, '#12140c') +
        (lip ? ring(3, bottom) + ring(3, '#12140c', 'opacity=".45"') : '') +
        ring(3, fill, '', lip) +
        `<path d="M${r} 4.5H${w - r}" stroke="#fff" stroke-width="3" opacity="${lip ? 0.45 : 0.12}"/>` +
        (edge != '-' ? ring(7, 'none', `stroke="${edge}" stroke-width="2"`, lip) : '') +
        (sign ? stroke(sign, '#12140c', 18) + stroke(sign, '#f4ecd0', 10) : '')
    );
};

// A strip over the screen's width: brass line at y or '-', 'cut' = slant of the right end.
export const rail = (w, h, top, bottom, y = '-', cut = 0) => {
    const fill = fade(top, bottom);
    return (
        path(`M0 0H${w}L${w - cut} ${h}H0Z`, fill) +
        (y != '-' ? `<path d="M0 ${+y + 1.5}H${w}" stroke="#a78b45" stroke-width="3"/>` : '')
    );
};

// Widths of letters, read from the very font file that the drawing tool takes. rsvg-convert takes another font
// without a word when one is missing, so this is also where a missing font shows.
const fonts = {};
const faces = { word: ['Bebas Neue', 700, 'bold'], stencil: ['Allerta', 400, 'regular'] };
const advances = face =>
    (fonts[face] ??= (() => {
        const [family, , style] = faces[face];
        const [name, file] = execFileSync('fc-match', ['-f', '%{family[0]}|%{file}', `${family}:${style}`], {
            encoding: 'utf8'
        }).split('|');
        if (name != family) throw Error(`font "${family}" is missing: see tools/packages.txt`);
        const f = fs.readFileSync(file);
        const table = {};
        for (let i = 0, at = 12; i < f.readUInt16BE(4); i++, at += 16)
            table[f.toString('latin1', at, at + 4)] = f.readUInt32BE(at + 8);
        const em = f.readUInt16BE(table.head + 18);
        const metrics = f.readUInt16BE(table.hhea + 34);
        const map = {};
        for (let i = 0; i < f.readUInt16BE(table.cmap + 2); i++) {
            const at = table.cmap + f.readUInt32BE(table.cmap + 8 + 8 * i);
            if (f.readUInt16BE(at) != 4) continue;
            const two = f.readUInt16BE(at + 6);
            const end = at + 14;
            const start = end + two + 2;
            const delta = start + two;
            const range = delta + two;
            for (let s = 0; s < two; s += 2)
                for (let c = f.readUInt16BE(start + s); c <= f.readUInt16BE(end + s) && c < 0xffff; c++) {
                    const jump = f.readUInt16BE(range + s);
                    const glyph = jump
                        ? f.readUInt16BE(range + s + jump + 2 * (c - f.readUInt16BE(start + s)))
                        : c;
                    map[c] = glyph || !jump ? (glyph + f.readUInt16BE(delta + s)) & 0xffff : 0;
                }
        }
        return c => {
            const glyph = map[c.codePointAt(0)];
            if (!glyph) throw Error(`font "${family}" has no "${c}"`);
            return f.readUInt16BE(table.hmtx + 4 * Math.min(glyph, metrics - 1)) / em;
        };
    })());
export const textWidth = (words, size, face = 'word') =>
    [...words].reduce((sum, c) => sum + advances(face)(c), 0) * size;

const escape = words => words.replace(/&/g, '&amp;').replace(/</g, '&lt;');
// Lettering with a dark edge. 'room' is the width it must keep to: too long a word stops the build.
export const text = (
    words,
    x,
    y,
    size,
    { colour = '#fff', face = 'word', anchor = 'middle', room = Infinity, edge = size / 10, rim = P.ink, more = '' } = {}
) => {
    const width = textWidth(words, size, face) + edge;
    if (width > room) throw Error(`"${words}" is ${Math.round(width)} wide, its place ${Math.round(room)}`);
    const [family, weight] = faces[face];
    return (
        `<text x="${x}" y="${y}" font-family="${family}" font-weight="${weight}" font-size="${size}" text-anchor="${anchor}" ` +
        `fill="${colour}" stroke="${rim}" stroke-width="${edge}" paint-order="stroke" stroke-linejoin="round" ${more}>${escape(words)}</text>`
    );
};

// Numbers that look random and are the same in every build.
export const dice = seed => {
    let q = (seed * 7919 + 1) % 2147483647;
    return () => (q = (q * 16807) % 2147483647) / 2147483647;
};
