// The units from the side, facing right, in a box of 200 x 104 whose ground is at 100; and what they shoot.
import { P, path, stroke, rect, fade, fadeAcross, glow, part } from './kit.mjs';

// Of the two sides: lit, plain and shaded paint, and the mark on hull and wing.
const paints = {
    1: { light: '#dfdf9c', plain: '#a9b25c', dark: '#66723a', mark: '#f4f1e6' },
    2: { light: '#dde5ea', plain: '#9aaab5', dark: '#596873', mark: '#d8503c' }
};
const iron = '#3a3d36';
const glass = '#bfe9f7';
const skin = '#e8bd8f';
const wood = '#8a5a2e';
const inked = (width = 3) => `stroke="${P.ink}" stroke-width="${width}" stroke-linejoin="round"`;
const shape = (d, fill) => path(d, fill, inked());
const box = (x, y, w, h, fill, r = 1.5) => rect(x, y, w, h, fill, r, inked(2.5));
const disc = (x, y, r, fill, edge = 2.5) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${inked(edge)}/>`;
const limb = (d, colour, width) => stroke(d, P.ink, width + 5) + stroke(d, colour, width);
const seam = d => stroke(d, P.ink, 1.5, 'opacity=".5"');
const moved = (x, y, body, scale = 1, turn = 0) =>
    `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${body}</g>`;
const plate = c => fade(c.light, c.plain, c.dark);
const row = (n, draw) => Array.from({ length: n }, (_, i) => draw(i)).join('');
const mark = (c, x, y, r = 6) =>
    c == paints[1]
        ? disc(x, y, r, P.blue, 1.5) + disc(x, y, r * 0.5, c.mark, 0)
        : path(`M${x} ${y - r - 1}l${r + 1} ${r + 1}l${-r - 1} ${r + 1}l${-r - 1} ${-r - 1}Z`, c.mark, inked(1.5));

// ---- men: each stands on (0, 0)
const head = (c, x, y) =>
    disc(x, y, 7.5, skin) +
    shape(
        c == paints[1]
            ? `M${x - 13} ${y - 1}l4-2q1-10 9-10t9 10l4 2Z`
            : `M${x - 11} ${y + 4}q-1-17 11-17q9 0 10 9l2 2h-13l-2 6Z`,
        c.plain
    );
const rifle = (x, y) => limb(`M${x + 18} ${y}h28`, iron, 2) + limb(`M${x} ${y + 2}l24-2`, wood, 4);
const trunk = (c, weapon, pack) =>
    pack +
    shape('M-9-56q9-5 18 0l-1 28h-17Z', plate(c)) +
    head(c, 2, -64) +
    weapon +
    limb('M0-51l9 8l13-7', c.light, 5) +
    disc(23, -51, 3, skin, 2);
const knapsack = box(-17, -55, 10, 17, '#9c8a5c', 3);
const standing = (c, weapon = rifle(2, -55), pack = knapsack) =>
    limb('M-2-30L-8-16L-15-3h5', c.dark, 8) + limb('M2-30L10-17L9-3h6', c.plain, 8) + trunk(c, weapon, pack);
const kneeling = (c, weapon = rifle(2, -55), pack = knapsack) =>
    limb('M-2-16L-5-3h-14', c.dark, 8) +
    limb('M2-16L15-19L14-3h6', c.plain, 8) +
    moved(0, 15, trunk(c, weapon, pack));
const flasks = box(-27, -62, 10, 30, '#b8452f', 5) + box(-19, -60, 11, 30, '#d65a3a', 5);
const lance =
    limb('M-18-32q10 10 24-14', iron, 2) +
    limb('M4-48l38-5', iron, 4) +
    path('M45-54q6-12 20-9q-6 2-5 5q6-1 9 2q-12 9-24 2Z', '#ffb03a', inked(2));

// ---- machines
const wheel = (c, x, y, r) => disc(x, y, r, c.dark) + disc(x, y, r * 0.32, c.light, 1.5);
const tracks = (c, from, to, high, wheels) => {
    const r = high / 2;
    const step = (to - from - high) / (wheels - 1);
    return (
        rect(from, 100 - high, to - from, high, iron, r, inked()) +
        row(wheels, i => wheel(c, from + r + i * step, 100 - r, r - 4))
    );
};
const barrel = (c, x, y, length, size, brake = true) =>
    box(x, y - size / 2, length, size, c.plain) +
    (brake ? box(x + length - 9, y - size / 2 - 2, 11, size + 4, c.dark) : '');
const propeller = (x, y, r) =>
    `<ellipse cx="${x}" cy="${y}" rx="3.5" ry="${r}" fill="#fff" fill-opacity=".55" stroke="${P.ink}" stroke-opacity=".5"/>` +
    shape(`M${x - 3} ${y - 4}q12 4 0 8Z`, iron);
const gunHouse = (c, x, y, facing, guns = 1) =>
    row(guns, i => limb(`M${x} ${y - 5 - i * 4}l${24 * facing}-4`, iron, 1.5)) +
    shape(`M${x - 9} ${y}l2-11h14l2 11Z`, c.plain);
const portholes = (x, y, n) => row(n, i => disc(x + i * 13, y, 1.6, P.ink, 0));
const sea = (from, to) =>
    path(
        `M${from} 96q4-8 14-5` + 'q7-6 14 0'.repeat(Math.floor((to - from - 24) / 14)) + `Q${to} 88 ${to} 96q0 6-14 6H${from + 14}q-14 0-14-6Z`,
        fade('#bfe3ee', '#3f84a8'),
        inked(2.5)
    );

const concrete = fade('#d6d1b4', '#7d7860');
const sandbags = (x, n) =>
    row(n, i => box(x + i * 22, 89, 24, 11, '#b9a476', 5)) + row(n - 1, i => box(x + 11 + i * 22, 79, 24, 11, '#cdb98a', 5));

const figures = {
    301: c => moved(48, 98, standing(c), 1.08) + moved(96, 94, standing(c), 1.08) + moved(142, 100, kneeling(c), 1.12),
    302: c =>
        moved(52, 100, kneeling(c, box(14, -62, 20, 15, '#c9a45c') + seam('M24-62v15'), flasks), 1.15) +
        moved(118, 100, standing(c, lance, flasks), 1.15),
    303: c =>
        moved(34, 100, kneeling(c, moved(14, -52, shape('M0-4h18l9 4l-9 4H0Z', P.brass2), 1, -20)), 0.95) +
        limb('M124 80L64 96h-6', c.dark, 7) +
        moved(118, 66, barrel(c, 0, 0, 78, 9) + box(-20, -8, 54, 16, plate(c), 3) + box(0, 6, 44, 6, c.dark), 1, -27) +
        shape('M124 38l13 3l9 43h-15Z', plate(c)) +
        disc(124, 81, 19, iron) +
        wheel(c, 124, 81, 12),
    304: c =>
        stroke('M92 48L84 18', P.ink, 2) +
        barrel(c, 130, 52, 36, 4, false) +
        shape('M92 64l5-21h31l8 21Z', plate(c)) +
        box(102, 37, 16, 6, c.light) +
        shape('M52 82l6-19h84l30 15v4Z', plate(c)) +
        mark(c, 112, 54, 5) +
        seam('M66 69h18M66 74h18') +
        tracks(c, 50, 176, 22, 5),
    305: c =>
        stroke('M74 36L66 8', P.ink, 2) +
        barrel(c, 126, 42, 64, 7, false) +
        box(84, 20, 20, 9, c.light, 4) +
        shape('M66 56q-2-29 22-29h20q20 0 22 29Z', plate(c)) +
        box(122, 34, 14, 17, c.dark, 4) +
        shape('M26 78l5-16l26-8h84l34 22Z', plate(c)) +
        mark(c, 96, 42) +
        box(34, 52, 18, 9, '#9c8a5c', 3) +
        seam('M58 64h78') +
        tracks(c, 24, 180, 26, 6),
    306: c =>
        barrel(c, 118, 33, 78, 9) +
        box(52, 9, 26, 10, c.light, 3) +
        box(26, 24, 16, 20, c.dark) +
        shape('M38 50V18h72l10 5v27Z', plate(c)) +
        box(114, 22, 18, 23, c.dark, 3) +
        shape('M6 74V49h146l2 9l26 9v7Z', plate(c)) +
        mark(c, 76, 34, 8) +
        seam('M16 56h24M16 61h24M108 50v20') +
        tracks(c, 4, 184, 31, 8) +
        box(8, 66, 172, 9, c.plain) +
        seam('M42 66v9M76 66v9M110 66v9M144 66v9'),
    307: c =>
        limb('M132 60l4 16l10-16', iron, 1.5) +
        disc(136, 77, 6, iron) +
        shape('M48 46l-2-20q12-5 22 20Z', c.plain) +
        shape('M46 45l64-6h54q6 11 0 22h-48Z', plate(c)) +
        disc(108, 36, 5, wood) +
        stroke('M122 24v38M148 24v38M122 24l26 38', P.ink, 2.5) +
        box(108, 19, 54, 8, c.light, 4) +
        box(110, 57, 48, 7, c.light, 4) +
        box(42, 44, 26, 5, c.light, 3) +
        mark(c, 92, 49, 5) +
        propeller(170, 50, 21),
    308: c =>
        moved(
            0,
            -8,
            shape('M24 46l-2-26h14l14 24Z', c.plain) +
                shape('M86 41l8-12h36l10 12Z', glass) +
                seam('M104 29v12M118 29v12') +
                shape('M22 44l120-5l32 4q5 8 0 15l-14 7h-60Z', plate(c)) +
                shape('M132 62l3 16h15q0-7-6-9l1-7Z', c.dark) +
                disc(142, 80, 5, iron) +
                shape('M84 69l8 3q24-6 32 3q-8 9-32 3l-8 3Z', '#c9a43c') +
                shape('M100 54h46l-8 12h-28l-26-6Z', c.light) +
                box(18, 43, 30, 5, c.light, 3) +
                mark(c, 70, 50, 5) +
                propeller(180, 50, 22),
            1,
            5
        ),
    309: c =>
        shape('M112 44l-6-17q10-4 16 2l14 15Z', c.dark) +
        shape('M34 50q-4-26 8-26q8 2 16 22Z', c.plain) +
        shape('M102 42q10-17 32 0Z', glass) +
        shape('M32 49q50-9 112-8q26 1 34 6v8q-20 9-58 9q-44-2-88-11Z', plate(c)) +
        path('M162 43q10 1 16 4v8l-16 5Z', P.brass2, inked(2)) +
        shape('M108 55h40q-12 22-42 27q-12-2 2-27Z', c.light) +
        box(30, 48, 28, 5, c.light, 3) +
        mark(c, 119, 66, 5) +
        seam('M142 47h14') +
        propeller(182, 51, 21),
    310: c =>
        shape('M100 36L84 12h16l36 24Z', c.dark) +
        box(112, 20, 26, 9, c.plain, 4) +
        shape('M8 44l4-34q12-6 18 4l20 26Z', c.plain) +
        shape('M124 34q7-13 14 0Z', glass) +
        shape('M4 44q60-10 146-11l14 5q30 2 32 12q-4 11-46 12H84Q40 58 4 51Z', plate(c)) +
        path('M178 40q16 3 18 10q-2 6-18 9ZM148 34l15 5v3h-17Z', glass, inked(2)) +
        shape('M92 50h52L96 90H76Z', c.light) +
        box(118, 54, 32, 11, c.plain, 5) +
        box(100, 70, 32, 11, c.plain, 5) +
        propeller(153, 59, 13) +
        propeller(135, 75, 13) +
        box(4, 44, 36, 6, c.light, 3) +
        mark(c, 64, 48),
    311: c =>
        stroke('M118 52V22M110 32h16', P.ink, 3) +
        shape('M74 72l-3-24h11l4 24ZM92 72l-3-26h11l4 26Z', c.dark) +
        shape('M108 74V50h18l2 10h6v14Z', plate(c)) +
        rect(116, 54, 9, 4, glass) +
        gunHouse(c, 148, 73, 1) +
        gunHouse(c, 54, 77, -1) +
        shape('M26 77h72l4-4l86-4l-16 25H34Z', plate(c)) +
        mark(c, 156, 80, 4) +
        portholes(50, 83, 7) +
        sea(18, 192),
    312: c =>
        stroke('M108 34V5M99 14h18M66 56V24', P.ink, 3) +
        shape('M74 60V34h15v26Z', c.dark) +
        shape('M56 72V54h40V40h4V26h18v14h6v18h22v14Z', plate(c)) +
        rect(103, 31, 13, 4, glass) +
        rect(103, 45, 19, 4, glass) +
        gunHouse(c, 136, 58, 1, 2) +
        gunHouse(c, 160, 69, 1, 2) +
        gunHouse(c, 40, 72, -1, 2) +
        shape('M6 72h110l81-5l-16 27H16Z', plate(c)) +
        mark(c, 168, 79, 5) +
        portholes(30, 81, 10) +
        sea(2, 198),
    313: c =>
        stroke('M110 30V8M102 16h16', P.ink, 3) +
        shape('M82 56V30h13v10h6V26h20v30Z', plate(c)) +
        rect(106, 32, 13, 5, glass) +
        [6, 128].map(x => moved(x, 30, figures[309](c), 0.32)).join('') +
        shape('M14 62h176l-14 32H24Z', plate(c)) +
        row(6, i => rect(38 + i * 20, 68, 13, 7, P.ink, 1)) +
        box(3, 55, 194, 8, '#b9a476') +
        mark(c, 168, 76, 5) +
        sea(2, 198),
    315: c =>
        shape('M34 100l8-46q4-22 50-24q46 2 52 24l10 46Z', concrete) +
        shape('M36 56q2-28 56-30q54 2 58 30Z', plate(c)) +
        rect(92, 62, 52, 14, P.ink, 3) +
        barrel(c, 122, 69, 62, 6) +
        mark(c, 66, 72, 7) +
        seam('M40 86h108M62 86v14M92 86v14') +
        sandbags(112, 3) +
        sandbags(10, 2),
    316: c =>
        limb('M92 78L22 96h-8', c.dark, 7) +
        barrel(c, 92, 56, 104, 7) +
        box(62, 48, 62, 16, plate(c), 3) +
        shape('M96 26h12l18 58h-24Z', plate(c)) +
        disc(96, 82, 18, iron) +
        wheel(c, 96, 82, 11) +
        sandbags(128, 3),
    317: c =>
        moved(92, 60, barrel(c, 8, -7, 80, 6) + barrel(c, 8, 7, 80, 6) + box(-24, -13, 52, 26, plate(c), 4), 1, -33) +
        shape('M72 90l10-30h22l10 30Z', plate(c)) +
        wheel(c, 93, 64, 8) +
        box(48, 88, 92, 11, c.dark, 3) +
        sandbags(8, 2) +
        sandbags(140, 2)
};

export const figure = (w, h, kind, side) => part(0, 0, w, h, '0 0 200 104', figures[kind](paints[side]));

// ---- what flies, to the right, in a box of 64 x 32
const trail = (from, size, colour) =>
    path(`M${from} 16L50 ${16 - size}v${2 * size}Z`, fadeAcross([colour, 0], [colour, 0.95]));
const shell = size => path(`M42 ${16 - size}h10q8 2 10 ${size}q-2 ${size - 2}-10 ${size}h-10Z`, '#fff3cf', inked(2));
const bomb = colour => shape('M12 9h10l6 7l-6 7H12Z', iron) + shape('M22 16l12-8h14q11 2 11 8t-11 8H34Z', colour);
const shots = {
    bullet: () => trail(14, 2.5, '#ffe28a') + limb('M48 16h8', '#fff', 1),
    tracer: () => trail(0, 3.5, '#ff7a3a') + stroke('M44 16h14', '#fff3cf', 4),
    flame: () =>
        `<ellipse cx="36" cy="16" rx="28" ry="16" fill="${glow('#fff3cf', '#ffc04a', ['#f0602a', 0.85], ['#c43c1c', 0])}"/>`,
    shell: () => trail(0, 5, '#ffc04a') + shell(4),
    heavy: () => trail(0, 9, '#ff8a3a') + shell(7),
    grenade: () => trail(0, 7, '#f4f1e6') + path('M38 10h14q9 3 10 6q-1 3-10 6H38Z', iron, inked(2)),
    bomb: () => bomb('#c9a43c'),
    load: () => bomb(iron),
    torpedo: () => trail(0, 8, '#e8f4f6') + box(24, 12, 38, 8, P.steel2, 4),
    plane: () => moved(0, 0, figures[309](paints[1]), 0.32)
};
export const shot = (w, h, kind) => part(0, 0, w, h, '0 0 64 32', shots[kind]());

// A house from above, in one of four tiles.
const roof = (x, y, w, h, tile) => {
    const [lit, shaded] = [['#b9694a', '#8c4a35'], ['#858c8c', '#5f6668'], ['#a85b44', '#7c4030'], ['#a58a5c', '#7a6542']][tile];
    return (
        rect(x - 7, y + 7, w, h, '#000', 3, 'opacity=".25"') +
        rect(x, y, w, h, shaded, 3, inked(3)) +
        path(`M${x} ${y}h${w}l-26 ${h / 2}h${52 - w}Z`, lit, inked(2)) +
        path(`M${x} ${y + h}l26 ${-h / 2}M${x + w} ${y + h}l-26 ${-h / 2}`, 'none', inked(2)) +
        rect(x + 36 + tile * 8, y + 14, 14, 14, '#55503f', 1, inked(2))
    );
};

// ---- marks on the field
const oval = (w, h, inset, more) =>
    `<ellipse cx="${w / 2}" cy="${h / 2}" rx="${w / 2 - inset}" ry="${h / 2 - inset}" ${more}/>`;
export const fieldMarks = {
    unitShadow: (w, h) => oval(w, h, 0, `fill="${glow(['#000', 0.4], ['#000', 0.32], ['#000', 0])}"`),
    unitRing: (w, h, colour) => oval(w, h, 3, `fill="none" stroke="${colour}" stroke-width="4"`),
    // The way that an army is about to take.
    chevrons: (w, h) =>
        row(w / 30, i => path(`M${i * 30 + 3} 3h12l12 ${h / 2 - 3}l-12 ${h / 2 - 3}h-12l12 ${3 - h / 2}Z`, '#fff3cf', inked(2))),
    // How far it shoots: brightest at the right end.
    reach: (w, h) => rect(0, 0, w, h, fadeAcross(['#ffd879', 0.12], ['#ffd879', 0.75])),
    banner: (w, h, colour) =>
        rect(0, 0, w, h, fadeAcross([colour, 0], [colour, 0.92], [colour, 0.92], [colour, 0.92], [colour, 0])) +
        [0, h - 4].map(y => rect(0, y, w, 4, fadeAcross([P.brass2, 0], P.brass2, [P.brass2, 0]))).join(''),
    // A city's wall from above, with the pavement behind it.
    rampart: (w, h) =>
        rect(40, 0, w - 40, h, '#8a856e') +
        row(h / 32, i => `<path d="M96 ${i * 32}H200${row(2, k => `M${124 + (i % 2) * 24 + k * 48} ${i * 32}v32`)}" stroke="#000" stroke-width="2" opacity=".14"/>`) +
        rect(200, 0, 44, h, '#6c6857') +
        row(h / 128, i => row(2, k => roof(252 + k * 128, i * 128 + 10 - k * 44, 112, 88 + ((i * 7 + k * 3) % 3) * 10, (i * 2 + k + (i >> 2)) % 4))) +
        rect(14, 0, 30, h, fadeAcross(['#000', 0], ['#000', 0.4])) +
        rect(40, -4, 56, h + 8, fadeAcross('#6b654c', '#c7bf98', '#a8a07c'), 0, inked(4)) +
        row(h / 64, i => box(32, i * 64 + 12, 30, 38, '#cfc8a4', 3) + seam(`M62 ${i * 64}h34`))
};
