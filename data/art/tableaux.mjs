// The two sides, and the maps of the campaign.
import { fileURLToPath } from 'node:url';
import { readRows } from '../tools/rows.mjs';
import { P, fade, glow, icon, rect, path, stroke, text, dice, round } from './kit.mjs';
import { sheet } from './earth.mjs';
import { fir, bush } from './ground.mjs';
import { attack } from './scenes.mjs';

// Half of the choice between the two sides: the emblem over a column of its troops.
export const sideHalf = (w, h, side, chosen) => {
    const own = side == 1;
    const ground = own ? fade('#6c7446', '#3f4629', '#1d2114') : fade('#6b7a83', '#3a464e', '#181d21');
    const shine = glow(['#fff0c0', chosen ? 0.6 : 0.26], ['#fff0c0', 0]);
    const metal = own ? ['#d9dba8', '#8b9058'] : ['#e3eaed', '#7f8e96'];
    const seam = own ? w - 8 : 0;
    const rays = Array.from(
        { length: 12 },
        (_, i) =>
            `<path d="M${w / 2} ${h * 0.33}L${round(w / 2 + 1400 * Math.cos(i * 0.5236 - 0.1))} ${round(h * 0.33 + 1400 * Math.sin(i * 0.5236 - 0.1))}L${round(w / 2 + 1400 * Math.cos(i * 0.5236 + 0.12))} ${round(h * 0.33 + 1400 * Math.sin(i * 0.5236 + 0.12))}Z" fill="#fff" opacity=".05"/>`
    ).join('');
    const troop = (name, x, y, s) => icon(name, x, y, s, metal, { flip: !own });
    return (
        rect(0, 0, w, h, ground) +
        rays +
        `<circle cx="${w / 2}" cy="${h * 0.33}" r="${w * 0.58}" fill="${shine}"/>` +
        path(
            `M0 ${h * 0.78}Q${w * 0.3} ${h * 0.73} ${w * 0.6} ${h * 0.77}T${w} ${h * 0.76}V${h}H0Z`,
            '#000',
            'opacity=".3"'
        ) +
        path(`M0 ${h * 0.83}Q${w * 0.4} ${h * 0.8} ${w} ${h * 0.83}V${h}H0Z`, '#000', 'opacity=".35"') +
        `<circle cx="${w / 2}" cy="${h * 0.33}" r="212" fill="${own ? '#2f3a20' : '#262f35'}" stroke="${P.ink}" stroke-width="10"/><circle cx="${w / 2}" cy="${h * 0.33}" r="196" fill="none" stroke="${chosen ? P.brass2 : own ? P.olive4 : P.steel2}" stroke-width="7"/>` +
        icon(own ? 'allied-star' : 'iron-cross', w / 2 - 140, h * 0.33 - 140, 280, chosen ? 'gold' : metal) +
        troop('airplane', w * 0.12, h * 0.06, 120) +
        troop('airplane', w * 0.7, h * 0.1, 90) +
        troop('battle-tank', w * 0.08, h * 0.625, 200) +
        troop('tank', w * 0.36, h * 0.625, 210) +
        troop('field-gun', w * 0.66, h * 0.64, 190) +
        text(own ? 'ALLIES' : 'AXIS', w / 2, h * 0.62, 112, {
            colour: chosen ? P.brass3 : '#f2ecd2',
            face: 'stencil',
            room: w - 80
        }) +
        rect(seam, 0, 8, h, P.ink) +
        (chosen ? rect(10, 10, w - 20, h - 20, 'none', 6, `stroke="${P.brass2}" stroke-width="8"`) : '')
    );
};

export const emblem = (w, h, side) => {
    const own = side == 1;
    const metal = own ? 'gold' : 'silver';
    return (
        icon(own ? 'allied-star' : 'iron-cross', 10, h / 2 - 110, 220, metal) +
        text(own ? 'ALLIES' : 'AXIS', 250, h * 0.66, 140, {
            colour: own ? '#ffe9ad' : '#f0f4f6',
            face: 'stencil',
            anchor: 'start',
            room: w - 260
        })
    );
};

// ---- the campaign: places are units of a sheet of 2048 x 1536, shrunk by 1.42 and moved right by 240 on the screen

const battles = readRows(fileURLToPath(new URL('../tables/battle.txt', import.meta.url)));
const chapterOf = id => Math.floor(id / 10000);
const targetOf = id => {
    const { x, y } = battles.find(battle => battle.chapter == chapterOf(id) && battle.stage == id % 100);
    return [x, y];
};
const toScreen = (x, y) => [round(x / 1.42 + 240), round((1536 - y) / 1.42)];

// Each battle has its own country; its places are units of the sheet with y from below, like the target.
const wood = (roll, x, y, n = 26, spread = 120) =>
    Array.from({ length: n }, () => [
        round(x + (roll() - 0.5) * 2 * spread),
        round(y + (roll() - 0.5) * spread)
    ])
        .sort((a, b) => a[1] - b[1])
        .map(p => (roll() < 0.35 ? bush : fir)(p, 0.8))
        .join('');
const village = (roll, x, y, n = 9) =>
    Array.from(
        { length: n },
        (_, i) =>
            `<rect x="${round(x + (i % 3) * 30 - 44 + roll() * 8)}" y="${round(y + Math.floor(i / 3) * 24 - 34 + roll() * 6)}" width="${round(14 + roll() * 10)}" height="${round(10 + roll() * 6)}" fill="#8a4a35" stroke="${P.ink}" stroke-width="2"/>`
    ).join('');
const road = d => stroke(d, '#6b5f3c', 11) + stroke(d, '#e6d9ae', 7);
const water = (d, width) => stroke(d, '#7d8a6a', width + 8) + stroke(d, '#7fa3ad', width);
const hill = (x, y, r, rings = 4) =>
    Array.from(
        { length: rings },
        (_, i) =>
            `<ellipse cx="${x}" cy="${y - i * 7}" rx="${round(r * (1 - i / rings))}" ry="${round(r * 0.6 * (1 - i / rings))}" fill="#a98f55" fill-opacity=".16" stroke="#8a6f3d" stroke-width="2"/>`
    ).join('');
const sea = d =>
    path(d, '#7fa3ad', 'stroke="#5d7f86" stroke-width="4"') +
    stroke(d, '#a9c6cb', 12, 'opacity=".4" transform="translate(-10,4)"');

// One beach: the Allies come from it, the Axis drive them back to it.
const fromTheSea = (r, [tx, ty]) =>
    sea('M-20 0H470Q560 160 480 300T520 560T430 820T500 1080H-20Z') +
    road(`M700 1080Q660 800 ${tx - 260} ${ty + 160}T${tx} ${ty}T1500 120V0`) +
    village(r, 720, 380) +
    wood(r, 1380, 760, 40, 170) +
    hill(1440, 380, 150);
const toTheSea = (r, [tx, ty]) =>
    sea('M1940 0H1480Q1390 160 1470 300T1430 560T1520 820T1450 1080H1940Z') +
    road(`M-20 960Q700 860 ${tx} ${ty}Q${tx + 130} ${ty - 220} 1300 0`) +
    village(r, 560, 380) +
    wood(r, 420, 640, 40, 170) +
    hill(800, 240, 150);
const summerLands = {
    1: (r, target, side) => (side == 1 ? fromTheSea : toTheSea)(r, target),
    2: (r, [tx, ty]) =>
        water(`M${tx - 60} -20Q${tx - 160} 260 ${tx - 40} ${ty - 40}T${tx - 120} 1100`, 46) +
        road(`M-20 860Q700 720 ${tx - 60} ${ty + 20}T1940 300`) +
        village(r, tx + 90, ty - 60) +
        wood(r, 560, 320, 44, 190) +
        hill(1450, 800, 160),
    3: (r, [tx, ty]) =>
        [0, 1, 2, 3, 4, 5]
            .map(i =>
                Array.from({ length: 9 }, (_, k) => bush([700 + k * 46 + i * 22, 560 - i * 52], 0.75)).join(
                    ''
                )
            )
            .reverse()
            .join('') +
        road(`M-20 900Q620 760 ${tx - 140} ${ty + 130}T1940 180`) +
        village(r, tx + 70, ty + 20, 6) +
        village(r, 520, 780, 6) +
        wood(r, 1440, 760, 36, 160) +
        hill(420, 330, 130),
    4: (r, [tx, ty]) =>
        hill(tx, ty + 10, 270, 6) +
        icon('hill-fort', tx - 70, ty - 90, 130, ['#8a7a55', '#55482c'], { outline: 20 }) +
        road(`M-20 960Q640 880 900 760T${tx - 60} ${ty + 70}`) +
        village(r, 560, 620) +
        wood(r, 480, 300, 44, 190) +
        wood(r, 1480, 900, 24, 120),
    5: (r, [tx, ty]) =>
        sea('M1480 0Q1390 200 1450 420T1380 700T1500 1080H1940V0Z') +
        water(`M-20 500Q560 440 800 560T${tx + 60} ${ty + 30}L1440 ${ty + 10}`, 40) +
        village(r, tx + 40, ty - 70, 12) +
        village(r, tx + 60, ty + 90, 9) +
        road(`M-20 900Q700 820 ${tx - 60} ${ty + 70}`) +
        road(`M620 0Q760 300 ${tx - 40} ${ty - 70}`) +
        wood(r, 560, 260, 40, 170),
    6: (r, [tx, ty]) =>
        road(`M-20 820Q700 620 ${tx} ${ty}T1940 260`) +
        village(r, tx, ty) +
        wood(r, 520, 360, 44, 180) +
        wood(r, 1400, 760, 44, 180) +
        hill(1300, 300, 160)
};

const winterLands = {
    1: (r, [tx, ty]) =>
        [[-20, 880], [520, 0], [1940, 200], [1940, 820], [1000, 1080]]
            .map(([x, y]) => road(`M${x} ${y}Q${(x + tx) / 2 + 50} ${(y + ty) / 2 + 40} ${tx} ${ty}`))
            .join('') +
        [[560, 400], [1120, 220], [1480, 500], [1330, 880], [720, 930]]
            .map(([x, y]) => wood(r, x, y, 46, 150))
            .join('') +
        village(r, tx + 70, ty - 50, 6),
    2: (r, [tx, ty]) =>
        road('M-20 760Q520 720 600 560T640 0') +
        village(r, 500, 620) +
        hill(760, 640, 150) +
        [-190, 0, 190, 380].map(dy => wood(r, tx + 260, ty + dy, 40, 150)).join(''),
    3: (r, [tx, ty]) =>
        path(
            `M${tx - 330} ${ty}q40 -190 300 -170t380 110t-130 230t-400 10t-150 -180Z`,
            '#c3dae0',
            'stroke="#7fa3ad" stroke-width="6"'
        ) +
        stroke(`M${tx - 120} ${ty - 90}l70 40l40 -26l90 60M${tx + 60} ${ty + 120}l60 -44l80 16`, '#fff', 3) +
        road('M-20 900Q760 960 1100 880T1940 900') +
        wood(r, 520, 330, 50, 190) +
        wood(r, 1450, 260, 36, 150) +
        village(r, 620, 850, 6),
    4: (r, [tx, ty]) =>
        hill(tx + 30, ty - 290, 190) +
        hill(tx + 60, ty + 380, 200) +
        Array.from({ length: 66 }, (_, i) =>
            path(`M${tx - 170 + (i % 3) * 22} ${ty - 250 + Math.floor(i / 3) * 26}l8 -15l8 15Z`, '#8f8d80', `stroke="${P.ink}" stroke-width="2"`)
        ).join('') +
        [-150, 0, 150].map(dy => icon('bunker', tx - 10, ty + dy - 45, 80, ['#9a988a', '#55534a'], { outline: 20 })).join('') +
        road(`M-20 820Q700 760 ${tx - 190} ${ty + 60}`) +
        wood(r, 520, 340, 50, 190),
    5: (r, [tx, ty]) =>
        water(`M${tx - 10} -20Q${tx - 150} 280 ${tx - 50} ${ty}T${tx + 10} 1100`, 84) +
        road(`M-20 860Q760 700 ${tx - 120} ${ty + 14}H${tx + 40}Q1450 ${ty} 1940 360`) +
        village(r, tx + 90, ty - 80, 12) +
        village(r, tx + 130, ty + 80, 12) +
        village(r, tx - 200, ty - 70, 6) +
        wood(r, 540, 340, 44, 190) +
        hill(1500, 820, 150),
    6: (r, [tx, ty]) =>
        water('M560 -20Q420 300 560 560T520 1100', 84) +
        road(`M-20 640Q700 560 ${tx} ${ty}T1940 420`) +
        village(r, tx, ty) +
        wood(r, 1380, 780, 44, 180) +
        hill(1320, 280, 160)
};

// Hedged fields, strewn over every sheet.
const fields = (roll, w, colours) =>
    Array.from({ length: 46 }, () => {
        const x = Math.round(roll() * w - 60);
        const y = Math.round(20 + roll() * 1010);
        const a = Math.round(60 + roll() * 90);
        const b = Math.round(40 + roll() * 60);
        return path(
            `M${x} ${y}l${a} ${Math.round(-a * 0.18)}l${Math.round(b * 0.3)} ${b}l${-a} ${Math.round(a * 0.18)}Z`,
            colours[Math.floor(roll() * 3)],
            'opacity=".45" stroke="#7d7a44" stroke-width="3"'
        );
    }).join('');

export const battleSheet = (w, h, id) => {
    const [x, y] = targetOf(id);
    const stage = id % 100;
    const side = Math.floor(id / 100) % 100;
    const target = toScreen(x, y);
    const roll = dice(stage);
    const winter = chapterOf(id) == 2;
    const paper = winter ? fade('#e9e8dc', '#d2d4c6') : fade('#ddcc9c', '#cbb882');
    const dark = glow(['#2a2414', 0], ['#2a2414', 0], ['#2a2414', 0.32]);
    const front = `M${target[0] - 90} ${target[1] - 210}q60 90 26 170t50 170t-30 150`;
    const foe = side == 2 ? '#2f5d7c' : '#9b3326';
    return (
        rect(0, 0, w, h, paper) +
        Array.from({ length: 10 }, (_, i) => `M${34 + i * 206} 0V${h}M0 ${i * 154}H${w}`)
            .map(d => stroke(d, '#8a7a4c', 1.5, 'opacity=".45"'))
            .join('') +
        fields(roll, w, winter ? ['#f6f6f0', '#c5c8b8', '#d9d6c0'] : ['#a9ad62', '#c9b25e', '#b8a668']) +
        (winter ? winterLands : summerLands)[stage](roll, target, side) +
        (stage < 6
            ? stroke(front, foe, 9) +
              stroke(front, foe, 3, 'transform="translate(14,0)" stroke-dasharray="3 15"')
            : '') +
        rect(0, 0, w, h, dark)
    );
};
// The arrow comes from the lower left and ends at the target: a rectangle of 600 x 300 units.
export const battleArrow = (w, h, id) => {
    const [x, y] = targetOf(id);
    const colour = Math.floor(id / 100) % 100 == 2 ? '#6f7d85' : '#3f7ea3';
    const [tx, ty] = toScreen(x, y);
    return id % 100 == 6
        ? ''
        : attack(
              [
                  [tx - 396, ty + 184],
                  [tx - 170, ty + 176],
                  [tx - 56, ty + 52]
              ],
              colour,
              34
          );
};

// Where a chapter plays: the middle of its map, its towns, and the thrust of each side.
const theatres = {
    1: {
        middle: [-0.4, 49.9],
        towns: [[-0.1, 51.4, 'London'], [2.4, 48.9, 'Paris'], [-4.5, 48.4, 'Brest']],
        thrusts: [[[-2, 50.7], [-1.8, 50], [-0.7, 49.2]], [[1.9, 48.7], [0.9, 48.6], [-0.2, 49.1]]]
    },
    2: {
        middle: [5, 50.7],
        towns: [[2.4, 49, 'Paris'], [4.4, 51.2, 'Antwerp'], [8.2, 50, 'Mainz']],
        thrusts: [[[3.4, 49.7], [5, 49.8], [6.8, 50.5]], [[7.6, 50.7], [6.2, 50], [4.8, 50.2]]]
    }
};

export const chapterMap = (w, h, chapter, side) => {
    const { middle, towns, thrusts } = theatres[chapter];
    const map = sheet(w, h, ...middle, 60);
    const seaColour = fade('#8fb0b5', '#6d929a');
    const dark = glow(['#2a2414', 0], ['#2a2414', 0.1], ['#2a2414', 0.5]);
    const dot = (lon, lat, name) => {
        const [x, y] = map.at(lon, lat);
        return (
            `<circle cx="${x}" cy="${y}" r="6" fill="#8a4a35" stroke="${P.ink}" stroke-width="3"/>` +
            text(name, x + 12, y + 9, 26, { anchor: 'start', colour: '#fff6d8' })
        );
    };
    const move = (...points) =>
        attack(
            points.map(p => map.at(...p)),
            side == 1 ? '#3f7ea3' : '#6f7d85',
            13
        );
    return (
        rect(0, 0, w, h, seaColour) +
        map.shore('#c5d9da', 10, 'opacity=".5"') +
        map.fill('#d3c08c') +
        map.grid(1, '#6b5f3c', 1.5, 'opacity=".35"') +
        map.shore('#5b4e2e', 3) +
        towns.map(town => dot(...town)).join('') +
        move(...thrusts[side - 1]) +
        rect(0, 0, w, h, dark)
    );
};
