// Pieces of the game's own country, seen from above as everywhere in it: the tips of the loading screen, the chapters of
// the campaign, the events. Towns are measured as in iso.mjs, where a lot is 100 wide and a door 10 high.
import { P, clipped, fade, glow, path, rect, stroke, dice, round } from './kit.mjs';
import { cylinder, flame, onGround, times } from './iso.mjs';
import { colours, fir, bush } from './ground.mjs';
import { building, outskirt, scaffold, settlement, ship } from './buildings.mjs';
import { figure } from './figures.mjs';
import { speckle, trees, snowyFir } from './scenes.mjs';

const at = ([x, y]) => [round(x - y), round((x + y) / 2)];
const line = places => 'M' + places.map(at).join('L');
const put = ([x, y], scale, body) => `<g transform="translate(${round(x)} ${round(y)}) scale(${scale})">${body}</g>`;
const oval = (x, y, rx, ry, fill, more = '') =>
    `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}" fill="${fill}" ${more}/>`;

const edge = (w, h) => rect(0, 0, w, h, 'none', 0, `stroke="${P.ink}" stroke-width="8"`);

const soils = {
    grass: { colour: colours.meadow, road: ['#b9ad84', '#55523f', '#6b685a', '#d9d0a8'], wood: roll => (roll() < 0.3 ? bush : fir) },
    sand: { colour: '#c9b074', road: ['#dcc794', '#8d7b52', '#a08d60', '#dcc794'], wood: () => bush },
    snow: { colour: '#d3dad9', road: ['#f0f3f2', '#8b8f8c', '#a9aeab', '#f0f3f2'], wood: () => snowyFir }
};
const lights = {
    dawn: [['#ffd08c', 0.3], ['#ffe6b0', 0.08], ['#2a2c44', 0.24]],
    day: [['#fff4c0', 0.14], ['#fff4c0', 0], ['#1a1d10', 0.18]],
    dusk: [['#452c55', 0.5], ['#b4563a', 0.26], ['#241a2c', 0.5]],
    night: [['#0b1430', 0.56], ['#101a34', 0.42], ['#0a1024', 0.6]]
};

// ---- What stands in a town: its far corner is at the place.
const shrunk = 1 / 1.16; // buildings.mjs draws a little larger
const things = {
    building: (series, stage) => put([-120 * shrunk, -120 * shrunk], shrunk, building(240, 240, series, stage)),
    scaffold: step => put([-120 * shrunk, -120 * shrunk], shrunk, scaffold(step)),
    wall: stage => put([-244, -161], 1, building(480, 240, 113, stage)),
    works: (kind, look) => put([-212 / 1.5, -141 / 1.5], 1 / 1.5, settlement(kind, look)),
    ship: length => afloat(length),
    fire: () => put([0, 0], 1.7, stroke('M-6 2L6-1M-6-1L6 2', '#4a3620', 2.4) + flame([0, 0])),
    drums: n => times(n, i => cylinder([i * 8, 0], 3.5, 8, i % 3 ? '#8b99a0' : '#c8392b'))
};
const stand = ([kind, x, y, ...more]) =>
    put(at([x, y]), 1, things[kind]?.(...more) ?? put([0, 0], shrunk, outskirt(kind, [0, 0])));
const size = { building: 100, works: 100, wall: 60, hamlet: 60, farmstead: 50, camp: 60 };

const lanes = (ways, [verge, edge, middle, marks]) =>
    stroke(ways, verge, 48) + stroke(ways, edge, 39) + stroke(ways, middle, 35) +
    stroke(ways, marks, 2.2, 'opacity=".7" stroke-dasharray="15 17"');

const waves = (roll, n, w, h) =>
    times(n, () => stroke(`M${round(roll() * w)} ${round(roll() * h)}q6-4 12 0t12 0`, roll() < 0.6 ? '#a9cbd4' : '#2c5266', 1.6, 'opacity=".4"'));
// Beyond the quay at y = shore all is sea.
const harbour = (roll, shore, [left, top], W, H) => {
    const from = by => `M${at([-2000, shore + by])}L${at([2000, shore + by])}L${at([2000, 4000])}L${at([-2000, 4000])}Z`;
    return (
        path(from(0), '#4f86a0') +
        [24, 60, 110].map(by => path(from(by), '#35627a', 'opacity=".25"')).join('') +
        clipped(from(12), put([left, top], 1, waves(roll, 170, W, H))) +
        stroke(line([[-2000, shore], [2000, shore]]), '#6d6a58', 8) +
        stroke(line([[-2000, shore - 3], [2000, shore - 3]]), '#d9d0a8', 4)
    );
};
// A ship's hull draws the water along.
const afloat = length =>
    onGround([-8, -3], rect(0, 0, length + 14, 24, '#cfe6ea', 12, 'opacity=".35"')) +
    onGround([0, 6], rect(0, 0, length - 4, 16, '#12303e', 8, 'opacity=".35"')) +
    ship([0, 0], length);

// [unit, side, x, y, width, height above the ground]; a width below 0 faces it to the left.
const unit = ([kind, side, x, y, width, up = 0]) => {
    const size = Math.abs(width);
    const turned = Math.sign(width);
    const middle = kind == 304 ? x + width * 0.06 : x;
    return (
        oval(middle, y + up, size * (up || kind == 304 ? 0.32 : 0.43), size * (up ? 0.04 : 0.07), '#000', `opacity="${up ? 0.2 : 0.3}"`) +
        put([x, y - size / 2], `${turned} 1`, put([-size / 2, 0], 1, figure(size, size * 0.52, kind, side)))
    );
};

const towns = {
    site: {
        light: 'dawn', zoom: 1.9, middle: [70, 90],
        roads: [[[-900, 125], [900, 125]], [[245, -900], [245, 900]]],
        things: [
            ['building', -240, 0, 102, 1], ['building', -120, 0, 102, 5], ['building', 0, 0, 105, 5], ['scaffold', 0, 0, 3],
            ['building', 120, 0, 102, 10], ['building', -120, 150, 114, 1], ['building', 120, 150, 102, 1],
            ['building', 0, -120, 102, 5], ['building', 270, 0, 106, 5], ['building', 270, -120, 102, 1],
            ['lorry', 30, 116], ['lorry', 66, 116], ['van', -130, 134],
            ['lamp', -10, 103], ['lamp', 110, 103], ['lamp', -130, 103]
        ]
    },
    scouted: {
        light: 'day', zoom: 2.1, middle: [60, 90],
        roads: [[[-900, 185], [900, 185]]],
        things: [
            ['works', 110, 20, 'fort'], ['camp', -60, 60], ['camp', -60, 120], ['camp', 20, 40], ['panzer', 60, 130], ['panzer', 86, 130],
            ['panzer', 112, 130], ['panzer', 138, 130], ['lorry', 0, 176], ['lorry', 36, 176], ['lorry', 72, 176]
        ],
        planes: [[307, 1, 330, 190, 330, 190]]
    },
    homes: {
        light: 'dusk', zoom: 1.9, middle: [60, 125],
        roads: [[[-900, 125], [900, 125]], [[-145, -900], [-145, 900]]],
        things: [
            ['building', -120, 0, 102, 5], ['building', 0, 0, 102, 10], ['building', 120, 0, 102, 5], ['building', 240, 0, 102, 1],
            ['building', -120, 150, 102, 1], ['building', 0, 150, 102, 5], ['building', 120, 150, 102, 10],
            ['building', 0, -120, 102, 5], ['building', 120, -120, 102, 10], ['building', -270, 150, 102, 5], ['building', -270, 0, 102, 1],
            ['building', 0, 270, 102, 1], ['building', -120, 270, 102, 5], ['van', 70, 116],
            ['lamp', -10, 103], ['lamp', 110, 103], ['lamp', 230, 103], ['lamp', -120, 103]
        ]
    },
    oil: {
        light: 'day', soil: 'sand', zoom: 2, middle: [60, 80],
        roads: [[[-900, 125], [900, 125]]],
        things: [
            ['building', 0, 0, 117, 5], ['works', -120, 0, 'oilField', 1], ['works', 120, -20, 'oilField', 0], ['works', 0, -120, 'oilField', 0],
            ['lorry', -120, 116], ['lorry', -84, 116], ['lorry', 150, 116], ['drums', 20, 104, 6], ['drums', 20, 96, 3],
            ['panzer', 10, 150], ['panzer', 40, 150], ['panzer', 70, 150], ['panzer', 100, 150], ['panzer', 10, 196], ['panzer', 40, 196]
        ]
    },
    friends: {
        light: 'dusk', zoom: 1.9, middle: [40, 70],
        roads: [[[-900, 125], [900, 125]], [[125, -900], [125, 900]]],
        things: [
            ['building', 0, 0, 109, 10], ['building', 150, 0, 101, 5], ['building', -120, 0, 102, 5], ['building', 0, -120, 102, 5],
            ['building', 0, 150, 102, 5], ['building', 150, 150, 106, 1], ['building', -120, 150, 102, 1], ['building', 150, -120, 102, 1],
            ['van', 30, 116], ['lorry', -50, 134], ['lamp', 20, 103], ['lamp', 90, 103], ['lamp', 152, 103], ['lamp', 103, 20]
        ]
    },
    club: {
        light: 'night', zoom: 2.6, middle: [50, 66],
        roads: [[[-900, 125], [900, 125]]],
        things: [
            ['building', 0, 0, 104, 10], ['building', -120, 0, 102, 5], ['building', 120, 0, 102, 5], ['building', 0, -120, 102, 5],
            ['building', 0, 150, 102, 1], ['lorry', 90, 116], ['van', -20, 116],
            ['lamp', -10, 103], ['lamp', 50, 103], ['lamp', 110, 103]
        ]
    },
    wall: {
        light: 'day', zoom: 2.1, middle: [10, 10],
        roads: [[[-900, 0], [900, 0]]],
        things: [
            ['wall', 0, 0, 10], ['building', -150, 30, 102, 5], ['building', -150, -135, 102, 10], ['building', -270, 30, 103, 5],
            ['building', -150, 150, 102, 1], ['building', -270, -135, 102, 5], ['lorry', 60, -10], ['lorry', 96, -10]
        ]
    },
    quay: {
        light: 'dawn', zoom: 1.9, middle: [70, 120], shore: 160,
        roads: [[[-900, 125], [900, 125]]],
        things: [
            ['building', -120, 0, 114, 5], ['building', 0, 0, 114, 10], ['building', 120, 0, 114, 5], ['building', 240, 0, 111, 5],
            ['building', 0, -120, 102, 5], ['building', 120, -120, 115, 5], ['building', -120, -120, 102, 1],
            ['lorry', -40, 116], ['lorry', 20, 116], ['lorry', 90, 134], ['drums', 130, 146, 4],
            ['ship', -40, 174, 110], ['ship', 110, 190, 90], ['ship', 60, 270, 70]
        ]
    },
    convoy: {
        light: 'night', zoom: 2.3, middle: [60, 70],
        roads: [[[-900, 65], [900, 65]]],
        things: [
            ['lorry', -110, 56], ['lorry', -74, 56], ['lorry', -38, 56], ['lorry', -2, 56], ['camp', 40, 100], ['fire', 64, 158],
            ['building', 90, -70, 102, 5], ['building', 210, -70, 102, 1], ['building', 150, 100, 102, 5],
            ['lamp', 80, 40], ['lamp', 150, 40], ['lamp', 10, 40]
        ]
    },
    letters: {
        light: 'dusk', zoom: 2.2, middle: [50, 50],
        roads: [[[-900, 85], [900, 85]]],
        things: [
            ['hamlet', 0, 0], ['farmstead', -110, 10], ['building', 100, -45, 102, 1], ['van', 50, 76], ['farmstead', 30, 130],
            ['lamp', 10, 62], ['lamp', 110, 62]
        ]
    }
};

export const town = (w, h, name) => {
    const { light, soil = 'grass', zoom, middle, shore, roads, things: standing, planes = [] } = towns[name];
    const { colour, road, wood } = soils[soil];
    const roll = dice(name.length * 31 + name.charCodeAt(0));
    const [W, H] = [w / zoom, h / zoom];
    const [left, top] = at(middle).map((v, i) => v - [W, H][i] / 2);
    const free = (sx, sy) => {
        const [x, y] = [sy + top + (sx + left) / 2, sy + top - (sx + left) / 2];
        return (
            Math.sin(x / 47) + Math.sin(y / 39 + 1) > 0.2 && // in groves
            !(y > shore - 30) &&
            roads.every(([a, b]) => Math.abs(a[0] == b[0] ? x - a[0] : y - a[1]) > 34) &&
            standing.every(([kind, a, b]) => {
                const wide = size[kind] ?? 12;
                return x < a - 8 || y < b - 8 || x > a + wide + 26 || y > b + wide + 26;
            })
        );
    };
    const lit = light == 'night' || light == 'dusk' ? standing.filter(([kind]) => kind == 'lamp' || kind == 'fire') : [];
    const shine = glow(['#ffe2a0', 0.6], ['#ffc65a', 0.22], ['#ffb040', 0]);
    return (
        rect(0, 0, w, h, colour) +
        put(
            [-left * zoom, -top * zoom],
            zoom,
            put([left, top], 1, speckle(roll, 500, W, H, 0.5)) +
                (shore ? harbour(roll, shore, [left, top], W, H) : '') +
                lanes(roads.map(line).join(''), road) +
                put([left, top], 1, trees(roll, 420, W, H + 20, free, 0.55, wood)) +
                [...standing].sort((a, b) => a[1] + a[2] - b[1] - b[2]).map(stand).join('')
        ) +
        planes.map(unit).join('') +
        rect(0, 0, w, h, fade(...lights[light])) +
        put(
            [-left * zoom, -top * zoom],
            zoom,
            lit.map(([, x, y]) => at([x, y])).map(([x, y]) => oval(x, y - 14, 46, 38, shine)).join('')
        ) +
        edge(w, h)
    );
};

// ---- Troops from near by, on a field or a beach.
const fields = {
    match: {
        light: 'day', craters: [[590, 350, 64], [1040, 330, 44], [600, 610, 56]],
        units: [[308, 2, 330, 230, -320, 230], [309, 1, 800, 190, -320, 270], [305, 1, 310, 520, 400], [301, 2, 870, 560, -350]]
    },
    offensive: {
        light: 'dawn', road: 330,
        units: [[309, 1, 330, 110, 190, 130], [309, 1, 620, 84, 190, 150], [301, 1, 930, 350, 240], [304, 1, 690, 362, 240],
            [305, 1, 445, 372, 250], [306, 1, 170, 384, 280]]
    },
    landing: {
        light: 'dawn', soil: 'sand', surf: 132, craters: [[470, 262, 22]],
        units: [[312, 1, 285, 98, 170], [304, 1, 170, 226, 180], [301, 1, 370, 220, 160]]
    },
    dunes: {
        light: 'dusk', soil: 'sand', surf: 96, craters: [[110, 262, 22]],
        units: [[311, 1, 280, 74, 120], [315, 2, 350, 216, -200], [301, 2, 160, 226, -150]]
    },
    ardennes: { light: 'day', soil: 'snow', units: [[305, 1, 180, 196, 200], [301, 1, 390, 200, 160]] },
    bulge: { light: 'night', soil: 'snow', units: [[306, 2, 370, 196, -210], [301, 2, 160, 205, -160]] },
    range: {
        light: 'day', craters: [[400, 262, 18]], targets: [[440, 170], [500, 205]],
        units: [[303, 1, 130, 166, 180], [301, 1, 230, 246, 170]]
    }
};

const crater = ([x, y, r]) =>
    oval(x, y, r, r * 0.36, '#b3a878') + oval(x, y + 2, r * 0.78, r * 0.25, '#6d6242') + oval(x, y + r * 0.07, r * 0.55, r * 0.15, '#463e29');
const target = ([x, y]) =>
    oval(x + 6, y, 30, 6, '#000', 'opacity=".25"') +
    stroke(`M${x - 14} ${y}V${y - 40}M${x + 14} ${y}V${y - 40}`, P.ink, 7) +
    stroke(`M${x - 14} ${y}V${y - 40}M${x + 14} ${y}V${y - 40}`, '#8a5a2e', 3) +
    [['#f1ecda', 27], ['#c8392b', 19], ['#f1ecda', 12], ['#c8392b', 5]]
        .map(([colour, r], i) => oval(x, y - 56, r * 0.8, r, colour, i ? '' : `stroke="${P.ink}" stroke-width="3"`))
        .join('');

const beach = (roll, w, y) => {
    const edge = by => `M-20 ${y + by}` + times(Math.ceil(w / 80) + 1, i => `q40 ${i % 2 ? 9 : -9} 80 0`);
    const above = by => `${edge(by)}V-20H-20Z`;
    return (
        path(above(26), '#a8935c', 'opacity=".6"') +
        path(above(0), '#6f9fae') +
        path(above(-22), '#4f86a0') +
        rect(0, 0, w, y - 40, fade('#35627a', ['#35627a', 0])) +
        clipped(above(-16), waves(roll, 60, w, y)) +
        stroke(edge(0), '#eef6f4', 5, 'opacity=".9"')
    );
};

export const field = (w, h, name) => {
    const { light, soil = 'grass', surf, road, craters = [], targets = [], units } = fields[name];
    const { colour, wood } = soils[soil];
    const roll = dice(name.length * 17 + name.charCodeAt(1));
    const tall = h / 4; // a tree
    const way = `M-20 ${road + 20}Q${w * 0.3} ${road - 20} ${w * 0.6} ${road + 20}T${w + 20} ${road}`;
    const ruts = [-26, 26].map(by => stroke(way, '#8d8159', 5, `stroke-dasharray="60 16" transform="translate(0 ${by})"`)).join('');
    const free = (x, y) =>
        !(y > road - 70 && y < road + 70 + tall) &&
        [...craters, ...targets].every(([a, b]) => Math.abs(x - a) > tall || y < b - 60 || y > b + tall) &&
        units.every(([, , a, b, width, up = 0]) => {
            const size = Math.abs(width);
            return Math.abs(x - a) > size * 0.62 || y < b - size * 0.35 || y > b + up + tall;
        });
    return (
        rect(0, 0, w, h, colour) +
        speckle(roll, 260, w, h, h / 400) +
        (surf ? beach(roll, w, surf) : '') +
        (road ? stroke(way, '#8b8357', 120) + stroke(way, '#ada074', 104) + ruts : '') +
        craters.map(crater).join('') +
        trees(roll, surf ? 0 : 60, w, h + tall, free, h / 300, wood) +
        targets.map(target).join('') +
        [...units].sort((a, b) => a[3] - b[3]).map(unit).join('') +
        rect(0, 0, w, h, fade(...lights[light])) +
        edge(w, h)
    );
};
