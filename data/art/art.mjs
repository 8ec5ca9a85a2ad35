// The templates that pictures.txt names: draw.NAME(width, height, ...arguments) gives the inside of an SVG.
import {
    P,
    icon,
    slab,
    rail,
    rect,
    path,
    stroke,
    text,
    fade,
    fadeAcross,
    glow,
    hatching,
    blurred,
    dice,
    round,
    part
} from './kit.mjs';
import { tile, route, borderPiece } from './ground.mjs';
import { menuWall, cityGround, battleField, battleSea, wreck, startMap, club } from './scenes.mjs';
import { nightTown, warRoom } from './opening.mjs';
import { headOf, halfOf, person } from './people.mjs';
import { figure, shot, fieldMarks } from './figures.mjs';
import { defence, emplacement, levelBadge, shoulder } from './army.mjs';
import { building, scaffold } from './buildings.mjs';
import { sideHalf, emblem, chapterMap, battleSheet, battleArrow } from './tableaux.mjs';
import { town, field } from './dioramas.mjs';
import { matchups } from './matchups.mjs';
import { effectSheet, effectFiles } from './effects.mjs';

// The game's name and that of its makers: here and nowhere else.
const title = 'IRON MERIDIAN';
const makers = 'LANTERN YARD';

const num = v => +v || 0;
const disc = (x, y, r, fill, more = '') =>
    `<circle cx="${round(x)}" cy="${round(y)}" r="${round(r)}" fill="${fill}" ${more}/>`;

// Qualities 1 to 4 of officers: frame, top and bottom of the ground.
const quality = {
    green: ['#57eb48', '#357a30', '#143d12'],
    blue: ['#85d9f1', '#3f8499', '#17404f'],
    purple: ['#ff00ff', '#83347f', '#3a133a'],
    famous: ['#ffa000', '#a8741c', '#4f3108']
};
// Qualities 1 to 3 of things; 0 = broken.
const grades = ['#a8a68f', '#57c8f1', '#d070ff', '#ffb020'];

const frame = (w, h, colour, r = 10) =>
    rect(2, 2, w - 4, h - 4, 'none', r, `stroke="${P.ink}" stroke-width="4"`) +
    rect(6, 6, w - 12, h - 12, 'none', r - 3, `stroke="${colour}" stroke-width="4"`);
const rhomb = (w, h, inset = 0) =>
    `M${w / 2} ${inset / 2}L${w - inset} ${h / 2}L${w / 2} ${h - inset / 2}L${inset} ${h / 2}Z`;
const burst = (w, n, wide) =>
    Array.from({ length: n }, (_, i) => {
        const at = turn =>
            `${round(w / 2 + (w / 2) * Math.cos(turn))} ${round(w / 2 + (w / 2) * Math.sin(turn))}`;
        const middle = (i * 2 * Math.PI) / n;
        return `M${w / 2} ${w / 2}L${at(middle - wide)}L${at(middle + wide)}Z`;
    }).join('');
const inner = (w, h, x, y, s, name, metal) =>
    icon(name, x * w - (s * Math.min(w, h)) / 2, y * h - (s * Math.min(w, h)) / 2, s * Math.min(w, h), metal);

export const draw = {
    slab: (w, h, r, top, bottom, edge = '-', lip = 0, sign = '') =>
        slab(w, h, +r, top, bottom, edge, num(lip), sign),
    rail: (w, h, top, bottom, y = '-', cut = 0) => rail(w, h, top, bottom, y, num(cut)),
    fill: (w, h, colour, opacity = 1) => rect(0, 0, w, h, colour, 0, `opacity="${opacity}"`),
    empty: () => '',

    // ---- icons
    // One in the middle, as large as fits.
    icon: (w, h, name, metal = 'brass', share = 0.92) => inner(w, h, 0.5, 0.5, share, name, metal),
    // On a round or square plate.
    coin: (w, h, name, metal = 'brass', edge = P.brass1, share = 0.6) =>
        slab(w, h, w / 2, '#3c4329', '#1c2014', edge) + inner(w, h, 0.5, 0.5, share, name, metal),
    tileIcon: (w, h, name, metal = 'brass', edge = '#75652f', share = 0.72) =>
        slab(w, h, 16, '#3c4329', '#1c2014', edge) + inner(w, h, 0.5, 0.5, share, name, metal),
    // A figure that stands on the map.
    figure: (w, h, name, metal) =>
        `<ellipse cx="${w / 2}" cy="${h - 10}" rx="${w * 0.38}" ry="8" fill="#000" opacity=".35"/>` +
        icon(name, w / 2 - 46, 0, 92, metal),
    // A technology: its series and, in the corner, its level.
    tech: (w, h, name, level) =>
        inner(w, h, 0.5, 0.46, 0.86, name, 'brass') +
        disc(w - 24, h - 24, 22, P.ink) +
        disc(w - 24, h - 24, 18, '#2e3321', `stroke="${P.brass1}" stroke-width="3"`) +
        text(String(+level), w - 24, h - 12, 32, { colour: '#fff3cf', edge: 1.5 }),
    crate: (w, h, name, metal) =>
        icon('wooden-crate', w * 0.1, h * 0.3, w * 0.8 * 0.88, 'leather') +
        icon(name, w * 0.24, h * 0.02, w * 0.54, metal),
    grey: (w, h, name) => inner(w, h, 0.5, 0.5, 0.66, name, 'grey'),

    // ---- words and numbers
    word: (w, h, words, colour = '#ffe9ad', face = 'word', share = 0.8, edge = 0.1) => {
        const size = h * share;
        return text(words, w / 2, round(h / 2 + size * 0.35), round(size), {
            colour,
            face,
            room: w,
            edge: round(size * edge)
        });
    },
    // At the foot of its picture, whose middle is the cell's: so it stands before what is on the cell.
    tag: (w, h, words) =>
        `<g transform="translate(0 ${h - 34})">` +
        slab(w, 34, 9, '#2e3321', '#171a11') +
        text(words, w / 2, 26, 25, { colour: '#fff3cf', room: w - 10, edge: 1.5 }) +
        '</g>',
    digit: (w, h, sign, colour) =>
        text(sign, w / 2, round(h * 0.88), round(h * 1.08), { colour, room: w + 4, edge: round(h / 12) }),
    result: (w, h, words, name, metal, colour) =>
        icon(name, 20, h / 2 - 110, 220, metal) +
        text(words, 250, round(h * 0.69), 140, { colour, face: 'stencil', anchor: 'start', room: w - 260 }),
    stamp: (w, h, words, colour) =>
        `<g transform="rotate(-6 ${w / 2} ${h / 2})">` +
        rect(6, 8, w - 12, h - 16, '#14170f', 8, `fill-opacity=".75" stroke="${colour}" stroke-width="4"`) +
        text(words, w / 2, round(h * 0.68), round(h * 0.52), { colour, room: w - 20, edge: 0 }) +
        '</g>',

    // ---- world map
    tile: (w, h, id, variant) => tile(id, variant),
    ground: (w, h, id, variant) => part(0, 0, w, h, '0 0 424 324', tile(id, variant)),
    route: (w, h, name, colour) => route(name, colour),
    border: (w, h, name, colour) => borderPiece(name, colour),
    cellMark: (w, h, colour, inset) =>
        stroke(rhomb(w, h, +inset), P.ink, 12, 'opacity=".7"') + stroke(rhomb(w, h, +inset), colour, 6),
    rhomb: (w, h, colour, opacity = 1, edge = 'none') =>
        path(
            rhomb(w, h, edge == 'none' ? 0 : 4),
            colour,
            `fill-opacity="${opacity}" stroke="${edge}" stroke-width="3" stroke-linejoin="round"`
        ),
    cloud: (w, h, number, shadow) => {
        const roll = dice(number * 13);
        const puffs =
            Array.from({ length: 9 }, (_, i) => {
                const x = w * (0.2 + i * 0.075);
                const rise = Math.sin((i / 8) * Math.PI);
                const r = 20 + rise * 34 + roll() * 16;
                return `<ellipse cx="${round(x)}" cy="${round(h * 0.58 - rise * 22 * roll())}" rx="${round(r * 1.5)}" ry="${round(r)}"/>`;
            }).join('') +
            `<ellipse cx="${w / 2}" cy="${h * 0.64}" rx="${round(w * (0.28 + roll() * 0.08))}" ry="26"/>`;
        return blurred(
            13,
            `<g fill="${shadow ? '#000' : '#fff'}" opacity="${shadow ? 0.35 : 0.78}">${puffs}</g>`
        );
    },
    miniMap: (w, h) => {
        const x = w / 2;
        const y = h / 2;
        const r = (a, b) => `M${x} ${y - b}L${x + a} ${y}L${x} ${y + b}L${x - a} ${y}Z`;
        // One for every ten cells, so that plain land is a map too.
        const lines = [-2, -1, 0, 1, 2]
            .map(i => [x + i * 35, y + i * 17])
            .map(([a, b]) => `M${a - 107} ${b + 52}l214-104M${a - 107} ${2 * y - b - 52}l214 104`)
            .join('');
        return (
            path(r(236, 118), P.ink) +
            path(r(226, 112), 'none', `stroke="${P.brass1}" stroke-width="3"`) +
            path(r(214, 105), fade('#78824a', '#5c6636')) +
            stroke(lines, '#1d2210', 2, 'opacity=".28"')
        );
    },
    view: (w, h) =>
        rect(2, 2, w - 4, h - 4, 'none', 0, `stroke="${P.ink}" stroke-width="4"`) +
        rect(2, 2, w - 4, h - 4, 'none', 0, 'stroke="#fff" stroke-width="2"'),
    meadow: (w, h) => {
        const roll = dice(8);
        return (
            rect(0, 0, w, h, '#8f9458') +
            blurred(
                22,
                Array.from(
                    { length: 60 },
                    () =>
                        `<ellipse cx="${round(roll() * w)}" cy="${round(roll() * h)}" rx="${round(50 + roll() * 110)}" ry="${round(20 + roll() * 40)}" fill="${roll() < 0.5 ? '#7d8450' : '#a3a669'}" opacity=".5"/>`
                ).join('')
            )
        );
    },
    // A region's state, laid over its shape: colour and hatching.
    region: (w, h, colour, turn, lit) =>
        rect(0, 0, w, h, colour, 0, `opacity="${num(lit) ? 0.8 : 0.5}"`) +
        (turn == '-'
            ? ''
            : rect(
                  0,
                  0,
                  w,
                  h,
                  hatching(16, turn, '<path d="M0 8H16" stroke="#fff" stroke-width="3" opacity=".3"/>'),
                  0,
                  `opacity="${num(lit) ? 1 : 0.6}"`
              )),

    // ---- people
    head: headOf,
    half: halfOf,
    // The player himself, on a plate.
    commander: (w, h, side) =>
        slab(w, h, 12, '#59623a', '#262c18') +
        part(6, 6, w - 12, h - 12, '60 40 664 664', person(0, +side)) +
        frame(w, h, P.brass1, 12),
    frame: (w, h, colour) => frame(w, h, quality[colour]?.[0] ?? colour),
    portraitGround: (w, h, colour) => {
        const fill = fade(quality[colour][1], quality[colour][2]);
        return rect(0, 0, w, h, fill);
    },
    stars: (w, h, n, size = 24) =>
        Array.from({ length: +n }, (_, i) =>
            icon('round-star', w / 2 + (i - n / 2) * size, h - size - 4, +size, 'gold', { outline: 60 })
        ).join(''),
    chevron: (w, h) => stroke(`M10 8L${w - 8} ${h / 2}L10 ${h - 8}`, '#b9ad80', 8),
    // Behind the chart of a player's powers: eight spokes, and rings from none to all.
    web: w => {
        const ways = [[0, 1], [0.7, 0.7], [1, 0], [0.7, -0.7], [0, -1], [-0.7, -0.7], [-1, 0], [-0.7, 0.7]];
        const corners = r => ways.map(([x, y]) => `${round(w / 2 + x * r)} ${round(w / 2 + y * r)}`);
        const ring = (r, fill) => path(`M${corners(r).join('L')}Z`, fill, 'stroke="#5d5a3c" stroke-width="2"');
        return (
            ring(310, '#14170f') +
            [256, 202, 149, 95].map(r => ring(r, 'none')).join('') +
            stroke(corners(310).map(corner => `M${w / 2} ${w / 2}L${corner}`).join(''), '#3d3c29', 2)
        );
    },
    emptyPost: (w, h) =>
        slab(w, h, 12, '#12140d', '#1b1f14', '#4f4a32') +
        path(
            `M${w * 0.5} ${h * 0.2}c-${w * 0.17} 0-${w * 0.19} ${h * 0.3} -${w * 0.07} ${h * 0.38}v${h * 0.06}Q${w * 0.14} ${h * 0.7} ${w * 0.1} ${h - 12}H${w * 0.9}Q${w * 0.86} ${h * 0.7} ${w * 0.57} ${h * 0.64}v-${h * 0.06}c${w * 0.12}-${h * 0.08} ${w * 0.1}-${h * 0.38}-${w * 0.07}-${h * 0.38}Z`,
            '#3f4236'
        ) +
        path(
            `M${w * 0.3} ${h * 0.26}Q${w * 0.34} ${h * 0.12} ${w * 0.52} ${h * 0.12}T${w * 0.72} ${h * 0.26}Z`,
            '#4c4f42'
        ),
    shoulder,

    // ---- army and buildings
    unit: (w, h, kind, side) => figure(w, h, +kind, +side),
    matchups: (w, h, side) => matchups(w, h, +side),
    onLine: figure,
    shot,
    ...fieldMarks,
    defence,
    emplacement,
    building,
    scaffold: (w, h, step) => scaffold(+step),
    levelBadge,

    // ---- things
    glowRing: (w, h, grade) => {
        const fill = glow(
            [grades[grade], 0],
            [grades[grade], 0],
            [grades[grade], 0.12],
            [grades[grade], 0.75]
        );
        return (
            rect(4, 4, w - 8, h - 8, fill, 14) +
            rect(4, 4, w - 8, h - 8, 'none', 14, `stroke="${grades[grade]}" stroke-width="3" opacity=".8"`)
        );
    },
    gradeMark: (w, h, grade) =>
        path(
            `M6 6H${w * 0.4}L6 ${w * 0.4}Z`,
            grades[grade],
            `stroke="${P.ink}" stroke-width="4" stroke-linejoin="round"`
        ) +
        (num(grade)
            ? Array.from({ length: +grade }, (_, i) =>
                  disc(17 + (i % 2) * 12, 17 + (i > 1) * 12, 4, '#fff', `stroke="${P.ink}" stroke-width="2"`)
              ).join('')
            : stroke('M12 12L24 24M24 12L12 24', P.ink, 5)),
    itemFrame: (w, h, grade, pressed) => frame(w, h, num(pressed) ? P.brass3 : grades[grade], 12),
    chosen: (w, h) =>
        rect(4, 4, w - 8, h - 8, 'none', 14, `stroke="${P.ink}" stroke-width="8"`) +
        rect(4, 4, w - 8, h - 8, 'none', 14, `stroke="${P.brass2}" stroke-width="5"`),
    rays: (w, h, colour, n = 14) => {
        const fill = glow([colour, 0.85], [colour, 0.3], [colour, 0]);
        return path(burst(w, +n, Math.PI / n / 2), fill);
    },
    flare: (w, h, colour) => {
        const fill = glow(['#fff', 0.95], [colour, 0.55], [colour, 0.12], [colour, 0]);
        return rect(0, 0, w, h, fill);
    },
    ring: (w, h, colour, dashes = '') =>
        disc(w / 2, h / 2, w / 2 - 8, 'none', `stroke="${P.ink}" stroke-width="13"`) +
        disc(
            w / 2,
            h / 2,
            w / 2 - 8,
            'none',
            `stroke="${colour}" stroke-width="7" stroke-dasharray="${dashes.replace(/-/g, ' ')}"`
        ),
    landmark: (w, h, name) => {
        const ground = fade('#6f7746', '#333a20');
        return (
            disc(w / 2, h / 2, w / 2 - 2, P.ink) +
            disc(w / 2, h / 2, w / 2 - 6, ground) +
            inner(w, h, 0.5, 0.5, 0.68, name, 'sand')
        );
    },
    pack: (w, h, name, metal, second, metal2) => {
        const fill = glow(['#ffe9ad', 0.35], ['#ffe9ad', 0]);
        return (
            rect(0, 0, w, h, fill) +
            inner(w, h, second ? 0.42 : 0.5, 0.46, second ? 0.74 : 0.84, name, metal) +
            (second ? inner(w, h, 0.72, 0.7, 0.5, second, metal2) : '')
        );
    },

    // ---- plates with something on them
    card: (w, h, side, chosen) =>
        side == 1
            ? slab(w, h, 14, '#4d5632', '#262c18', num(chosen) ? P.brass2 : '#75652f')
            : slab(w, h, 14, '#4a5a65', '#232c32', num(chosen) ? P.brass2 : '#5f6d74'),
    needed: (w, h) => rect(3, 3, w - 6, h - 6, 'none', 10, `stroke="${P.brass2}" stroke-width="5"`),
    badge: (w, h, words = '') => {
        const fill = fade('#f0604a', '#a92a1c');
        const r = w / 2;
        return (
            disc(r, r, r - 1, '#12140c') +
            disc(r, r, r - 4, fill) +
            (words ? text(words, r, round(h * 0.74), round(h * 0.68), { edge: 2 }) : '')
        );
    },
    // On a dark plate, to be seen on any ground.
    spinner: w =>
        disc(w / 2, w / 2, w / 2 - 2, P.ink, `fill-opacity=".9" stroke="${P.brass1}" stroke-width="3"`) +
        Array.from({ length: 12 }, (_, i) =>
            rect(
                w / 2 - 4.5,
                14,
                9,
                25,
                P.brass2,
                4.5,
                `opacity="${round(1.5 + i * 0.77) / 10}" transform="rotate(${i * 30} ${w / 2} ${w / 2})"`
            )
        ).join(''),
    // The region map holds it lower than the place it means: so much room stays below its tip.
    pin: w => icon('position-marker', (w - 72) / 2, 0, 72, 'red'),
    // A board on two chains of this length.
    hanging: (w, h, drop, ...colours) =>
        `<g transform="translate(0 ${drop})">${slab(w, h - drop, 28, ...colours)}</g>` +
        [110, w - 110]
            .map(
                x =>
                    disc(x, +drop + 36, 13, P.ink) +
                    stroke(`M${x} 0V${+drop + 34}`, P.ink, 14) +
                    stroke(`M${x} 0V${+drop + 34}`, P.brass1, 8, 'stroke-dasharray="14 14"')
            )
            .join(''),
    // Says where to touch next; its tip is the middle of the lower edge.
    pointer: (w, h) => {
        const fill = fade(P.brass3, P.brass1);
        const m = w / 2;
        return (
            path(
                `M${m} ${h - 6}L8 ${h * 0.5}H${m - 22}V8H${m + 22}V${h * 0.5}H${w - 8}Z`,
                fill,
                `stroke="${P.ink}" stroke-width="7" stroke-linejoin="round"`
            ) + stroke(`M${m - 14} 16V${h * 0.5 + 8}H28`, '#fff', 4, 'opacity=".6"')
        );
    },
    order: (w, h, sign, lit) => stroke(sign, P.ink, 22) + stroke(sign, num(lit) ? '#fff3cf' : P.brass2, 13),
    // More lies that way.
    wedge: (w, h, colour, down) =>
        path(
            num(down) ? `M6 4H${w - 6}L${w / 2} ${h - 4}Z` : `M6 ${h - 4}H${w - 6}L${w / 2} 4Z`,
            colour,
            `stroke="${P.ink}" stroke-width="5" stroke-linejoin="round"`
        ),
    sign: (w, h, path2) =>
        disc(w / 2, h / 2, w / 2 - 1, P.ink) +
        disc(w / 2, h / 2, w / 2 - 4, '#2e3321', `stroke="${P.brass2}" stroke-width="2"`) +
        stroke(path2, '#fff3cf', 5),

    // ---- the first screens
    logo: (w, h) => {
        const fill = fade('#fff0bd', '#d6a63c', '#8a6420');
        const size = 96;
        return (
            stroke(`M30 ${h / 2 + 74}H${w - 30}`, P.ink, 9) +
            stroke(`M30 ${h / 2 + 74}H${w - 30}`, P.brass2, 4) +
            icon('compass', w / 2 - 60, 2, 120, 'gold') +
            text(title, w / 2, h / 2 + 54, size, { colour: fill, face: 'stencil', room: w, edge: 16 }) +
            text('The war for Europe', w / 2, h - 16, 50, { colour: '#f2e6c2', room: w, edge: 7 })
        );
    },
    makers: (w, h) =>
        icon('lantern-flame', w / 2 - 90, 20, 180, 'gold') +
        text(makers, w / 2, 310, 104, { colour: '#3a4128', face: 'stencil', room: w, edge: 0 }),
    presents: (w, h) =>
        text('PRESENTS', w / 2, 130, 52, { colour: '#8a7438', face: 'stencil', room: w, edge: 0 }) +
        text(title, w / 2, 270, 104, { colour: '#3a4128', face: 'stencil', room: w, edge: 0 }),
    startButton: (w, h, pressed) =>
        slab(w, h, 20, ...(num(pressed) ? ['#b98a2c', '#f6d87d', '-', 3] : ['#f6d87d', '#b98a2c', '-', 9])) +
        text('Start', w / 2, round(h * 0.69) + num(pressed) * 4, 78, { colour: '#201a08', edge: 0 }),
    streak: (w, h, colour) => {
        const fill = glow(['#fff', 1], [colour, 0.6], [colour, 0]);
        return `<ellipse cx="${w / 2}" cy="${h / 2}" rx="${w / 2}" ry="${h / 2}" fill="${fill}"/>`;
    },
    shine: (w, h) =>
        path(`M${w * 0.4} 0H${w}L${w * 0.6} ${h}H0Z`, fadeAcross(['#fff', 0], ['#fff', 0.9], ['#fff', 0])),
    aim: w =>
        disc(w / 2, w / 2, w * 0.34, 'none', `stroke="${P.ink}" stroke-width="12"`) +
        disc(w / 2, w / 2, w * 0.34, 'none', 'stroke="#ff5a3c" stroke-width="7"') +
        stroke(
            `M${w / 2} 8V${w * 0.34}M${w / 2} ${w - 8}V${w * 0.66}M8 ${w / 2}H${w * 0.34}M${w - 8} ${w / 2}H${w * 0.66}`,
            '#ff5a3c',
            8
        ) +
        disc(w / 2, w / 2, 6, '#ff5a3c'),
    orders: (w, h) => {
        return (
            `<g transform="rotate(-8 200 250)">` +
            rect(62, 92, 276, 330, P.ink, 4, 'opacity=".35"') +
            rect(54, 84, 276, 330, P.paper, 4, `stroke="${P.ink}" stroke-width="4"`) +
            text('Orders', 192, 146, 54, { colour: '#7a2a1e', edge: 0 }) +
            Array.from({ length: 8 }, (_, i) =>
                rect(84, 172 + i * 24, i % 3 == 2 ? 150 : 216, 7, '#6b6248', 2, 'opacity=".7"')
            ).join('') +
            '</g>' +
            icon('envelope', 190, 320, 170, 'leather') +
            icon('rank-3', 26, 356, 110, 'gold')
        );
    },
    menuWall,
    cityGround,
    battleField,
    battleSea,
    wreck,
    startMap,
    club,
    nightTown,
    warRoom,
    town,
    field,
    side: (w, h, side, chosen) => sideHalf(w, h, +side, num(chosen)),
    emblem: (w, h, side) => emblem(w, h, +side),
    chapterMap: (w, h, chapter, side) => chapterMap(w, h, +chapter, +side),
    battleSheet: (w, h, id) => battleSheet(w, h, +id),
    battleArrow: (w, h, id) => battleArrow(w, h, +id),
    effectSheet,
    // A soft white dot, drop or puff for the particles.
    mote: (w, h, kind) => {
        const fill = glow(['#fff', 1], ['#fff', kind == 'spark' ? 0.45 : 0.7], ['#fff', 0]);
        return kind == 'drop'
            ? `<ellipse cx="${w / 2}" cy="${h / 2}" rx="2" ry="${h / 2}" fill="#fff" opacity=".85"/>`
            : `<circle cx="${w / 2}" cy="${h / 2}" r="${w / 2}" fill="${fill}" opacity="${kind == 'smoke' || kind == 'dust' ? 0.6 : 1}"/>`;
    }
};

// What lies beside the pictures: places of frames, animations, particles.
export const files = effectFiles;
