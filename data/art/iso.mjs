// Solids, seen from the angle of the ground. x runs to the lower right, y to the lower left, z up; the light comes from
// the left. A place is [x, y, z], z being 0 if left out. Nothing is sorted: draw the far things first.
import { path, stroke, rect, fadeAcross, round } from './kit.mjs';

const ink = '#26261b';
const outlined = `stroke="${ink}" stroke-width="1.3" stroke-linejoin="round"`;
const at = ([x, y, z = 0]) => [round(x - y), round((x + y) / 2 - z)];
const through = places => 'M' + places.map(at).join('L');
const face = (places, colour, more = outlined) => path(through(places) + 'Z', colour, more);
const tone = (colour, light) =>
    `rgb(${colour.match(/\w\w/g).map(c => Math.min(255, Math.round(parseInt(c, 16) * light)))})`;
const rounded = colour => fadeAcross(...[0.95, 1.12, 0.85, 0.6].map(light => tone(colour, light)));
const oval = (x, y, rx, ry, fill, more = outlined) =>
    `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}" fill="${fill}" ${more}/>`;

export const times = (n, draw) => Array.from({ length: n }, (_, i) => draw(i)).join('');
// Puts the parts, which may be nested lists with gaps, into a picture: their origin comes to lie at (x, y).
export const scene = (x, y, scale, parts) =>
    `<g transform="translate(${x} ${y}) scale(${scale})">${parts.flat(9).filter(Boolean).join('')}</g>`;

// ---- Flat drawings, laid on the ground or on a wall. On a wall, the second coordinate counts upwards.
const laid = matrix => (place, body) => `<g transform="matrix(${matrix} ${at(place)})">${body}</g>`;
export const onGround = laid('1 .5 -1 .5');
export const onLeft = laid('1 .5 0 -1');
export const onRight = laid('-1 .5 0 -1');

export const plot = (place, w, d, colour) => onGround(place, rect(0, 0, w, d, colour));
export const field = (place, w, d, colour) =>
    plot(place, w, d, colour) +
    onGround(
        place,
        times(Math.floor(d / 5), i => stroke(`M2 ${3 + i * 5}H${w - 2}`, tone(colour, 0.72), 1.8))
    );
export const door = (w, h, colour = '#3d3222') => rect(0, 0, w, h, colour, 0, outlined);
export const arch = (w, h, colour = '#2f2b20') =>
    path(`M0 0V${h - w / 2}a${w / 2} ${w / 2} 0 0 0 ${w} 0V0Z`, colour, outlined);

// ---- Solids
export const Storey = 14;
const windows = (w, h, colours) => {
    const n = Math.floor(w / 9);
    const pane = (i, floor) =>
        rect(
            round(((i + 0.5) * w) / n - 2.2),
            4.5 + floor * Storey,
            4.4,
            6.5,
            colours[+((i + floor * 2) % 3 == 1)]
        );
    return times(Math.floor(h / Storey), floor => times(n, i => pane(i, floor)));
};
const shadow = ([x, y, z = 0], w, d, h) => {
    const reach = Math.min(h / 3, 7);
    const corners = [
        [x + w, y],
        [x + w + reach, y],
        [x + w + reach, y + d - reach / 2],
        [x + w, y + d]
    ];
    return z ? '' : face(corners, '#000', 'opacity=".2"');
};
export const block = ([x, y, z = 0], w, d, h, colour, top = tone(colour, 1.14)) => {
    const [X, Y, Z] = [x + w, y + d, z + h];
    return (
        shadow([x, y, z], w, d, h) +
        face(
            [
                [x, Y, z],
                [X, Y, z],
                [X, Y, Z],
                [x, Y, Z]
            ],
            colour
        ) +
        face(
            [
                [X, y, z],
                [X, Y, z],
                [X, Y, Z],
                [X, y, Z]
            ],
            tone(colour, 0.7)
        ) +
        face(
            [
                [x, y, Z],
                [X, y, Z],
                [X, Y, Z],
                [x, Y, Z]
            ],
            top
        )
    );
};
// A block with a row of windows for each storey, under a roof: one of those below, or the colour of a flat one.
export const house = ([x, y, z = 0], w, d, h, colour, roof) =>
    block([x, y, z], w, d, h, colour) +
    onLeft([x, y + d, z], windows(w, h, ['#3d4f58', '#ffdf85'])) +
    onRight([x + w, y, z], windows(d, h, ['#2b373d', '#d9b75f'])) +
    (roof.call ? roof([x, y, z + h], w, d, colour) : plot([x + 2, y + 2, z + h], w - 4, d - 4, roof));
// The same without windows.
export const shed = ([x, y, z = 0], w, d, h, colour, roof) =>
    block([x, y, z], w, d, h, colour) + roof([x, y, z + h], w, d, colour);

// A roof of one cross-section, given in shares of its span and rise. Its ridge runs along 'x' or 'y'.
const swept =
    (section, seams = outlined) =>
    (colour, rise, ridge = 'y') =>
    ([x, y, z], w, d, wall) => {
        const point = ([s, t], far) =>
            ridge == 'y' ? [x + s * w, y + far * d, z + t * rise] : [x + far * w, y + s * d, z + t * rise];
        const slope = i => {
            const [a, b] = [section[i], section[i + 1]];
            const [run, fall] = [(b[0] - a[0]) * (ridge == 'y' ? w : d), (a[1] - b[1]) * rise];
            if (run + fall <= 0) return ''; // turned away
            const fill = tone(colour, 1 + (fall / Math.hypot(run, fall)) * (ridge == 'y' ? -0.3 : 0.14));
            const rib = k => through([point(a, k / 7), point(b, k / 7)]);
            return (
                face([point(a, 0), point(b, 0), point(b, 1), point(a, 1)], fill, seams) +
                stroke(
                    times(6, k => rib(k + 1)),
                    '#000',
                    0.7,
                    'opacity=".17"'
                )
            );
        };
        const end = section.map(p => point(p, 1));
        return (
            stroke(through(section.map(p => point(p, 0))), ink, 1.6) +
            times(section.length - 1, slope) +
            face(end, tone(wall, ridge == 'y' ? 1 : 0.7), '') +
            stroke(through(end), ink, 3) +
            stroke(through(end), tone(colour, 1.15), 1.3)
        );
    };
export const gable = swept([
    [0, 0],
    [0.5, 1],
    [1, 0]
]);
export const gambrel = swept([
    [0, 0],
    [0.17, 0.65],
    [0.5, 1],
    [0.83, 0.65],
    [1, 0]
]);
export const vault = swept(
    Array.from({ length: 11 }, (_, i) => [
        (1 - Math.cos((i * Math.PI) / 10)) / 2,
        Math.sin((i * Math.PI) / 10)
    ]),
    'stroke="#000" stroke-opacity=".2" stroke-width=".6"'
);
const tooth = swept([
    [0, 0],
    [0.85, 1],
    [1, 0]
]);
export const sawtooth =
    (colour, rise, teeth) =>
    ([x, y, z], w, d, wall) =>
        times(teeth, i => {
            const end = x + ((i + 1) * w) / teeth;
            const crest = end - (0.15 * w) / teeth;
            const glass = [
                [crest, y, z + rise],
                [end, y, z],
                [end, y + d, z],
                [crest, y + d, z + rise]
            ];
            return tooth(colour, rise)([end - w / teeth, y, z], w / teeth, d, wall) + face(glass, '#8fc0d0');
        });
export const hip =
    (colour, rise) =>
    ([left, back, z], w, d) => {
        const [x, y, X, Y, inset] = [left - 2, back - 2, left + w + 2, back + d + 2, Math.min(w, d) / 2 + 2];
        const [far, near] = [
            [x + inset, y + inset, z + rise],
            [X - inset, Y - inset, z + rise]
        ];
        const [leftEnd, rightEnd] = w > d ? [far, near] : [near, far];
        return (
            face([[x, Y, z], [x, y, z], [X, y, z], rightEnd, leftEnd], tone(colour, 0.92)) +
            face([[x, Y, z], [X, Y, z], near, leftEnd], tone(colour, 1.1)) +
            face([[X, y, z], [X, Y, z], near, rightEnd], tone(colour, 0.75))
        );
    };

// Round things stand on the middle of their foot; r is half the width that they show.
export const cylinder = (place, r, h, colour, { top = r, lid = tone(colour, 1.15) } = {}) => {
    const [x, y] = at(place);
    return (
        path(
            `M${x - top} ${y - h}L${x - r} ${y}a${r} ${r / 2} 0 0 0 ${2 * r} 0L${x + top} ${y - h}Z`,
            rounded(colour),
            outlined
        ) + oval(x, y - h, top, top / 2, lid)
    );
};
export const dome = (place, r, h, colour) => {
    const [x, y] = at(place);
    return (
        path(
            `M${x - r} ${y}a${r} ${r / 2} 0 0 0 ${2 * r} 0a${r} ${h} 0 0 0 ${-2 * r} 0`,
            rounded(colour),
            outlined
        ) +
        stroke(
            times(2, i => `M${x} ${y - h}q${(i - 0.5) * r} ${h / 6} ${(i - 0.5) * r} ${h + r * 0.42}`),
            ink,
            0.8,
            'opacity=".35"'
        )
    );
};
export const heap = (place, r, h, colour) => cylinder(place, r, h, colour, { top: 0.5 });
export const beam = (places, colour, width = 2) =>
    stroke(through(places), ink, width + 1.6) + stroke(through(places), colour, width);
// A braced tower that narrows from 'foot' to 'head'.
export const lattice = ([x, y, z = 0], foot, head, h, colour) => {
    const bays = Math.round(h / 13);
    const joint = ([dx, dy], bay) => {
        const half = (foot + ((head - foot) * bay) / bays) / 2;
        return [x + dx * half, y + dy * half, z + (h * bay) / bays];
    };
    const legs = [
        [-1, 1],
        [1, 1],
        [1, -1]
    ];
    const braces = bay => [joint(legs[0], bay), joint(legs[1], bay + 1), joint(legs[2], bay)];
    return (
        times(
            bays,
            bay =>
                beam(braces(bay), colour, 0.6) +
                beam(
                    legs.map(leg => joint(leg, bay + 1)),
                    colour,
                    0.6
                )
        ) + legs.map(leg => beam([joint(leg, 0), joint(leg, bays)], colour, 1.3)).join('')
    );
};

// ---- Things that many buildings have
export const smoke = (place, colour = '#efece0') => {
    const [x, y] = at(place);
    return `<g opacity=".75">${times(3, i => oval(x + 2 + i * 6, y - 4 - i * 4, 3.5 + i * 1.5, 3 + i * 1.2, colour, ''))}</g>`;
};
export const flame = place => {
    const [x, y] = at(place);
    return (
        path(`M${x} ${y}q-7-4 1-15q0 5 3 8q2 6-4 7`, '#ff8a24') +
        path(`M${x} ${y}q-3-3 0-8q4 6 0 8`, '#ffe680')
    );
};
export const chimney = ([x, y], h, colour = '#a5573d') =>
    cylinder([x, y], 6, h - 9, colour, { top: 4.3 }) +
    cylinder([x, y, h - 9], 4.3, 4, '#ece4cc') +
    cylinder([x, y, h - 5], 4.3, 5, colour, { lid: ink }) +
    smoke([x, y, h]);
export const flag = ([x, y, z = 0], h, colour) =>
    beam(
        [
            [x, y, z],
            [x, y, z + h]
        ],
        '#e8e2cc',
        0.8
    ) + path(`M${at([x, y, z + h])}q4-2 7 0t7 0v9q-4 2-7 0t-7 0Z`, colour, outlined);
export const tree = (place, r = 7) => {
    const [x, y] = at(place);
    return (
        oval(x + 2, y, r, r / 2.5, '#000', 'opacity=".2"') +
        stroke(`M${x} ${y}v-6`, '#4a3620', 2.4) +
        oval(x, y - r - 4, r, r * 1.05, '#4a7038') +
        oval(x - r / 4, y - r * 1.3 - 4, r / 2, r / 2, '#6f9650', '')
    );
};
