// The world map's ground. A tile is 424 x 324: the cell's diamond fills the lower 216 rows, the 108 above it are room
// for what stands on the cell and may cover the cell behind.
import { P, icon, path, stroke, clipped, dice, round } from './kit.mjs';
import { settlement } from './buildings.mjs';

export const colours = {
    meadow: '#8f9458',
    sea: '#3f6b80',
    shallow: '#5f93a3',
    sand: '#d3bf86',
    wood: '#6d7a45',
    rock: '#7e7962',
    town: '#9a9270',
    field: '#b49a4a',
    dust: '#86806c',
    bog: '#5c6a4a'
};

// Corners and middles of the sides, clockwise from the top. Side k lies between corner k and corner k + 1.
const corner = [
    [212, 108],
    [424, 216],
    [212, 324],
    [0, 216]
];
const middle = [
    [318, 162],
    [318, 270],
    [106, 270],
    [106, 162]
];
const diamond = `M${corner.join('L')}Z`;
const bleed = 'M212 106L428 216L212 326L-4 216Z';

// What a mask says: bit k = the neighbour over side k is of another kind. Sides 0 to 3 lead to x + 1, y - 1, x - 1, y + 1.
const other = (mask, side) => (mask >> (side & 3)) & 1;

// The outline of the cell's own kind: a corner between two foreign sides is cut off in a flat curve from middle to
// middle, so that coasts and woods run smoothly from tile to tile. A cell on its own is rounder.
const cut = (mask, k) => {
    const from = middle[(k + 3) & 3];
    const to = middle[k];
    const bulge = mask == 15 ? 1 : 0.4;
    const bend = corner[k].map((c, i) => round(((from[i] + to[i]) / 2) * (1 - bulge) + c * bulge));
    return `${from}Q${bend} ${to}`;
};
const outline = mask =>
    'M' +
    corner
        .map(
            (c, k) =>
                (k ? 'L' : '') +
                (other(mask, k + 3) && other(mask, k)
                    ? cut(mask, k)
                    : `${middle[(k + 3) & 3]}L${c}L${middle[k]}`)
        )
        .join('') +
    'Z';
// Only the part of the outline that borders on something else.
const border = mask =>
    corner
        .map((c, k) => {
            const before = other(mask, k + 3);
            const after = other(mask, k);
            return before && after
                ? 'M' + cut(mask, k)
                : before
                  ? `M${middle[(k + 3) & 3]}L${c}`
                  : after
                    ? `M${c}L${middle[k]}`
                    : '';
        })
        .join('');
// The corners that the outline leaves to the neighbours' kind.
const cutOff = (mask, colour) =>
    path(
        corner.map((c, k) => (other(mask, k + 3) && other(mask, k) ? `M${cut(mask, k)}L${c}Z` : '')).join(''),
        colour,
        `stroke="${colour}" stroke-width="5"`
    );
// The sides towards the same kind.
const joined = mask => corner.map((c, k) => (other(mask, k) ? '' : `M${c}L${corner[(k + 1) & 3]}`)).join('');

// A beach goes on past its corner, where the next one begins.
const beach = (mask, colour, width) =>
    stroke(border(mask), colour, width).replace('linecap="round"', 'linecap="square"');
// Where only a corner touches the sea, the ends of the beaches on both sides of it grow together.
const beachEnd = (k, colour, width) => {
    const at = (...towards) =>
        corner[k].map((c, i) =>
            round(towards.reduce((sum, side) => sum + ((corner[(k + side) & 3][i] - c) / 238) * width, c))
        );
    const d = `M${at()}L${at(1)}Q${at(1, 3)} ${at(3)}Z`;
    return path(d, colour, `stroke="${colour}" stroke-width="4"`);
};
const beachEnds = (corners, colour, width) =>
    [0, 1, 2, 3].map(k => ((corners >> k) & 1 ? beachEnd(k, colour, width) : '')).join('');
const beaches = (mask, corners) =>
    clipped(
        bleed,
        beach(mask, '#b3aa6c', 92) +
            beachEnds(corners, '#b3aa6c', 57) +
            beach(mask, colours.sand, 72) +
            beachEnds(corners, colours.sand, 44.5)
    );

// The looks of a shore: the sides that lead to the sea, and the other corners that touch it.
export const shores = Array.from({ length: 256 }, (_, i) => ({ mask: i & 15, corners: i >> 4 })).filter(
    ({ mask, corners }) => !corners || (mask && !(corners & (mask | (mask << 1) | (mask >> 3))))
);

// n places inside the diamond, the far ones first.
const spots = (roll, n, share = 0.86) => {
    const found = [];
    while (found.length < n) {
        const x = 30 + roll() * 364;
        const y = 118 + roll() * 196;
        if (Math.abs(x - 212) / 212 + Math.abs(y - 216) / 108 < share)
            found.push([Math.round(x), Math.round(y)]);
    }
    return found.sort((a, b) => a[1] - b[1]);
};

const floor = (roll, colour, mask = 0) =>
    path(diamond, colour) +
    stroke(joined(mask), colour, 2) +
    spots(roll, 46, 0.93)
        .map(
            ([x, y]) =>
                `<ellipse cx="${x}" cy="${y}" rx="${Math.round(4 + roll() * 14)}" ry="${Math.round(1 + roll() * 4)}" fill="${roll() < 0.5 ? '#000' : '#fff'}" opacity=".06"/>`
        )
        .join('');
// A patch of another ground on the meadow.
const patch = (colour, mask = 15) =>
    path(outline(mask), colour, `stroke="${colour}" stroke-width="2"`) +
    stroke(border(mask), '#000', 4, 'opacity=".1"');

// Open cells differ a little in their green, so that the eye can tell one from the next.
const pasture = variant =>
    path(diamond, ['#3f5a1e', '#c9c46a', '#3f5a1e'][variant % 3], `opacity="${0.04 + (variant % 4) * 0.03}"`);

const grass = ([x, y]) => stroke(`M${x} ${y}v-9m5 9v-7m-10 7v-7`, '#5a6238', 2);
export const fir = ([x, y], s = 1) => {
    const h = 44 * s;
    const w = 15 * s;
    return (
        `<ellipse cx="${x + 4 * s}" cy="${y}" rx="${round(w)}" ry="${round(4 * s)}" fill="#000" opacity=".25"/>` +
        path(
            `M${x} ${round(y - h)}l${round(w * 0.75)} ${round(h * 0.45)}h${round(-w * 0.25)}l${round(w * 0.5)} ${round(h * 0.45)}h${round(-w * 2)}l${round(w * 0.5)} ${round(-h * 0.45)}h${round(-w * 0.25)}Z`,
            '#33522e',
            `stroke="#182615" stroke-width="${2 * s}" stroke-linejoin="round"`
        ) +
        path(
            `M${x} ${round(y - h + 3 * s)}l${round(-w * 0.6)} ${round(h * 0.38)}l${round(w * 0.5)} ${round(-h * 0.1)}Z`,
            '#4f7343'
        )
    );
};
export const bush = ([x, y], s = 1) =>
    `<ellipse cx="${x + 3 * s}" cy="${y}" rx="${round(15 * s)}" ry="${round(4 * s)}" fill="#000" opacity=".22"/>` +
    `<circle cx="${x}" cy="${round(y - 15 * s)}" r="${round(13 * s)}" fill="#48653a" stroke="#1c2a17" stroke-width="${2 * s}"/><circle cx="${round(x - 4 * s)}" cy="${round(y - 19 * s)}" r="${round(6 * s)}" fill="#648551"/>`;
const peak = (x, y, w, h) =>
    path(`M${round(x - w)} ${y}L${x} ${round(y - h)}L${round(x + w * 0.2)} ${y}Z`, '#918974') +
    path(`M${x} ${round(y - h)}L${round(x + w)} ${y}H${round(x + w * 0.1)}Z`, '#5b5546') +
    path(
        `M${round(x - w * 0.45)} ${y}L${round(x - w * 0.2)} ${round(y - h * 0.45)}L${round(x - w * 0.1)} ${y}Z`,
        '#827a66'
    ) +
    path(
        `M${x} ${round(y - h)}l${round(-w * 0.25)} ${round(h * 0.25)}l${round(w * 0.14)} ${round(-h * 0.03)}l${round(w * 0.1)} ${round(h * 0.07)}l${round(w * 0.2)} ${round(-h * 0.04)}Z`,
        '#ecebe2'
    );
const waves = places =>
    places.map(([x, y]) => stroke(`M${x - 22} ${y}q11-8 22 0t22 0`, '#9fc0c8', 3, 'opacity=".45"')).join('');

const along = { x: `M${middle[2]}L${middle[0]}`, y: `M${middle[1]}L${middle[3]}` };
const road = d =>
    stroke(d, '#5f5a40', 26, 'opacity=".5"') +
    stroke(d, '#c3b488', 19) +
    stroke(d, '#a3946c', 2, 'stroke-dasharray="10 12"');
const rails = d =>
    stroke(d, '#6f6850', 28, 'opacity=".6"') +
    `<path d="${d}" fill="none" stroke="#4a3c28" stroke-width="22" stroke-dasharray="6 8"/>` +
    `<path d="${d}" fill="none" stroke="#aeb6b8" stroke-width="13"/><path d="${d}" fill="none" stroke="#7a7258" stroke-width="8"/><path d="${d}" fill="none" stroke="#4a3c28" stroke-width="8" stroke-dasharray="6 8"/>`;
const thing = (name, x, y, s, metal = ['#dccfa4', '#7f714a']) =>
    `<ellipse cx="${x + s / 2}" cy="${y + s * 0.93}" rx="${s * 0.5}" ry="${s * 0.12}" fill="#000" opacity=".22"/>` +
    icon(name, x, y, s, metal);
const city = (roll, side, below = '', before = '') =>
    floor(roll, colours.meadow) + patch(colours.town) + below + settlement('city', side) + before;
const streets = () => clipped(diamond, stroke(diamond, '#c4b990', 30) + stroke(diamond, '#6b685a', 20));
const creek = d =>
    stroke(d, '#b9a873', 44) +
    stroke(d, '#4f7f92', 30) +
    stroke(d, '#9fc0c8', 2, 'opacity=".6" stroke-dasharray="18 26"');

// draw(roll, variant). The variants of sea, shore, mountains and forest are masks (see 'other'); 16 and 17 are further
// looks of the open ground. Meadows have six looks, then those for each set of corners that touch the sea.
const grounds = {
    0: (roll, mask) =>
        floor(roll, colours.sea) +
        (mask % 16 ? cutOff(mask, colours.sand) : '') +
        waves(spots(roll, mask % 16 ? 3 : 6, 0.6)),
    2: (roll, look) => {
        const { mask, corners } = shores[look];
        return (
            floor(roll, colours.meadow, mask) +
            beaches(mask, corners) +
            cutOff(mask, colours.sea) +
            spots(roll, 4, 0.5).map(grass).join('')
        );
    },
    90: (roll, side) => grounds[2](roll, 1 << side) + thing('anchor', 164, 136, 96, ['#c5ced2', '#59636a']),
    4: (roll, variant) =>
        variant > 5
            ? floor(roll, colours.meadow) + beaches(0, variant - 5)
            : floor(roll, colours.meadow) +
              pasture(variant) +
              spots(roll, 2 + variant, 0.8)
                  .map(grass)
                  .join('') +
              (variant > 3
                  ? spots(roll, variant - 3, 0.7)
                        .map(p => (roll() < 0.5 ? bush(p, 0.8) : fir(p)))
                        .join('')
                  : ''),
    32: (roll, variant) =>
        floor(roll, colours.meadow) +
        path(diamond, '#e4d6ae', 'opacity=".13"') +
        spots(roll, 9 + 4 * variant, 0.85)
            .map(
                ([x, y]) =>
                    grass([x, y]) +
                    `<circle cx="${x + 9}" cy="${y - 6}" r="2.5" fill="${roll() < 0.5 ? '#e8d98a' : '#e9e6da'}"/>`
            )
            .join(''),
    100: roll => floor(roll, colours.meadow) + creek(along.x) + spots(roll, 3).map(grass).join(''),
    101: roll => floor(roll, colours.meadow) + patch('#a8935f') + settlement('site'),
    13: roll =>
        floor(roll, colours.meadow) +
        patch(colours.dust) +
        settlement('mine', true),
    61: roll => floor(roll, colours.meadow) + patch('#6f7050') + settlement('oilField', 1),
    200: (roll, variant) =>
        floor(roll, colours.meadow) +
        patch(colours.field) +
        clipped(
            outline(15),
            [0, 1, 2, 3, 4, 5, 6]
                .map(i =>
                    variant
                        ? stroke(`M${i * 44 - 20} ${234 + i * 18}l230-115`, '#8d7a32', 7)
                        : stroke(`M${30 + i * 36} ${246 - i * 18}l190 95`, '#7c8a3a', 7)
                )
                .join('')
        ) +
        settlement('farm'),
    300: (roll, mask) =>
        floor(roll, colours.meadow) +
        patch(colours.rock, mask % 16) +
        [
            [118, 232, 88, 92],
            [306, 236, 90, 104],
            [206, 290, 122, 156]
        ]
            .map(([x, y, w, h]) =>
                peak(
                    Math.round(x - 14 + roll() * 28),
                    y,
                    w * (0.85 + roll() * 0.25),
                    h * (0.8 + roll() * 0.4)
                )
            )
            .join(''),
    400: (roll, variant) =>
        floor(roll, colours.meadow) +
        patch(colours.bog) +
        spots(roll, 5, 0.6)
            .map(
                ([x, y]) =>
                    `<ellipse cx="${x}" cy="${y}" rx="34" ry="11" fill="#26312f"/><ellipse cx="${x - 6}" cy="${y - 3}" rx="16" ry="3" fill="#5c7476" opacity=".7"/>`
            )
            .join('') +
        settlement('oilField', variant),
    500: roll =>
        floor(roll, colours.meadow) +
        patch(colours.dust) +
        settlement('mine'),
    700: (roll, mask) =>
        floor(roll, colours.meadow) +
        patch(colours.wood, mask % 16) +
        spots(roll, 24, mask == 15 ? 0.62 : 0.84)
            .map(p => (roll() < 0.22 ? bush(p) : fir(p, 0.9 + roll() * 0.35)))
            .join(''),
    76: roll => floor(roll, colours.meadow) + road(along.x),
    77: roll => floor(roll, colours.meadow) + road(along.y),
    80: roll => floor(roll, colours.meadow) + road(along.x + along.y),
    81: roll => floor(roll, colours.meadow) + rails(along.x),
    82: roll => floor(roll, colours.meadow) + rails(along.y),
    85: roll => floor(roll, colours.meadow) + rails(along.x) + rails(along.y),
    104: roll =>
        floor(roll, colours.meadow) +
        patch('#8d8468') +
        peak(92, 232, 72, 116) +
        peak(334, 232, 72, 108) +
        settlement('watchtower'),
    1160: roll =>
        floor(roll, colours.meadow) +
        patch('#8d8468') +
        peak(80, 226, 58, 84) +
        peak(346, 226, 58, 78) +
        thing('bridge', 150, 136, 124),
    1150: roll =>
        floor(roll, colours.meadow) +
        patch('#86845c') +
        settlement('fort'),
    1170: roll => floor(roll, colours.meadow) + patch(colours.town) + settlement('village'),
    1171: roll => floor(roll, colours.town) + streets() + settlement('parish'),
    1172: roll => floor(roll, colours.town) + streets() + settlement('metropolis'),
    1173: (roll, variant) => floor(roll, colours.town) + streets() + settlement('suburb', variant),
    1201: roll => city(roll, 1),
    1202: roll => city(roll, 2),
    1203: roll => city(roll, 1, creek(along.x)),
    1204: roll => city(roll, 2, creek(along.x)),
    1205: roll => city(roll, 1, '', settlement('pier')),
    1206: roll => city(roll, 2, '', settlement('pier'))
};
export const tile = (id, variant) => grounds[id](dice(id * 20 + +variant), +variant);

// Pieces of march routes and of borders, 216 high, drawn for one direction; the map flips them for the others.
const routes = {
    arrow0: 'M106 162Q212 108 106 54',
    arrow1: 'M106 162Q212 108 318 162',
    arrow2: 'M106 162L318 54',
    arrow3: 'M212 108L318 54',
    arrow4: 'M318 54L240 94'
};
const signs = {
    arrow3: colour =>
        `<ellipse cx="212" cy="108" rx="30" ry="15" fill="${colour}" stroke="${P.ink}" stroke-width="4"/>`,
    arrow4: colour =>
        path('M196 116L236 68L276 104Z', colour, `stroke="${P.ink}" stroke-width="4" stroke-linejoin="round"`)
};
export const route = (name, colour) =>
    [
        [P.ink, 24, ''],
        [colour, 16, 'stroke-linecap="square"'] // reaches into the next piece, so that no seam shows
    ]
        .map(([c, w, cap]) => `<path d="${routes[name]}" fill="none" stroke="${c}" stroke-width="${w}" ${cap}/>`)
        .join('') + (signs[name]?.(colour) ?? '');
// A border runs a little inside its cell, so that nothing is cut off at the corners, and goes on past the picture's
// sides, where the next piece takes over.
const edge = (x, from = 0) => `${x} ${round(117 - ((x + from) * 54) / 106)}`;
const borders = {
    line1: `M${edge(-20)}L${edge(126)}`,
    line2: `M${edge(-20, 106)}L${edge(126, 106)}`,
    smallcircle1: `M${edge(126)}L${edge(106)}Q17.7 108 106 153L126 163.2`,
    smallcircle2: `M${edge(-20, 106)}L${edge(0, 106)}Q64.8 30 106 30H126`,
    bigcircle1: `M${edge(-20, 106)}L${edge(0, 106)}Q66 29.4 66 0V-20`,
    bigcircle2: `M${edge(126)}L${edge(106)}Q42 95.6 0 95.6H-20`
};
export const borderPiece = (name, colour) =>
    [
        [P.ink, 16, 0.4],
        [colour, 11, 1]
    ]
        .map(
            ([c, w, o]) =>
                `<path d="${borders[name]}" fill="none" stroke="${c}" stroke-width="${w}" opacity="${o}"/>`
        )
        .join('');
