// The large grounds that fill the screen.
import { P, fade, fadeAcross, glow, icon, rect, path, stroke, text, dice, round, clipped } from './kit.mjs';
import { sheet } from './earth.mjs';
import { colours, fir, bush } from './ground.mjs';
import { outskirt } from './buildings.mjs';

const blot = (cx, cy, rx, ry, fill, more = '') =>
    `<ellipse cx="${round(cx)}" cy="${round(cy)}" rx="${round(rx)}" ry="${round(ry)}" fill="${fill}" ${more}/>`;
export const speckle = (roll, n, w, h, size = 1) =>
    Array.from({ length: n }, () =>
        blot(
            roll() * w,
            roll() * h,
            (5 + roll() * 18) * size,
            (1.5 + roll() * 4) * size,
            roll() < 0.5 ? '#000' : '#fff',
            'opacity=".06"'
        )
    ).join('');
const flowers = (roll, n, w, h) =>
    Array.from({ length: n }, () => {
        const [x, y] = [Math.round(roll() * w), Math.round(roll() * h)];
        return (
            stroke(`M${x} ${y}v-7m4 7l1-5m-9 5l-1-5`, '#6c7a40', 1.6) +
            (roll() < 0.35 ? blot(x, y - 8, 2.2, 2.2, roll() < 0.5 ? '#f0dc7a' : '#f1eee0') : '')
        );
    }).join('');
// Trees in the w x h rectangle wherever 'free' allows, the far ones first.
export const trees = (roll, n, w, h, free, size = 1, kind = () => (roll() < 0.3 ? bush : fir)) =>
    Array.from({ length: n }, () => [Math.round(roll() * w), Math.round(roll() * h)])
        .filter(([x, y]) => free(x, y))
        .sort((a, b) => a[1] - b[1])
        .map(p => kind(roll)(p, round(size * (0.9 + roll() * 0.5))))
        .join('');

export const menuWall = (w, h) => {
    const wall = fade('#2c3220', '#1d2116', '#15180f');
    const lamp = glow(['#c9b26a', 0.17], ['#c9b26a', 0]);
    const map = sheet(w, h, 14, 50, 13);
    return (
        rect(0, 0, w, h, wall) +
        map.fill('#4a5230', 'opacity=".28"') +
        map.grid(5, '#a7ab7c', 1, 'opacity=".08"') +
        map.shore('#a7ab7c', 1.2, 'opacity=".13"') +
        blot(w / 2, 0, w * 0.62, h * 0.7, lamp)
    );
};

// The city's ground: a green that holds all places of tables/military_web.txt, a road round it, and roads from there
// into the country. All lines fall to the right (their number v = y + x / 2) or to the left (u = y - x / 2), y from below.
export const cityGround = (w, h) => {
    const roll = dice(5);
    const [lot, ring, gate] = [160, 54, 936];
    const [u0, u1, v0, v1] = [-300, 660, 560, 1680];
    const at = (u, v) => [v - u, h - (u + v) / 2];
    const area = (a, b, c, d) => `M${at(a, c)}L${at(a, d)}L${at(b, d)}L${at(b, c)}Z`;
    const town = grow => area(u0 - grow, u1 + grow, v0 - grow, v1 + grow);
    // Roads and fields as [least u, most u, least v, most v].
    const exits = [
        [u0 - w, u0 - 16, gate, gate],
        [u1 + ring, u1 + w, 1400, 1400],
        [180, 180, v1 + ring, v1 + w],
        [180, 180, v0 - w, v0 - ring]
    ];
    const fields = [
        [-640, -420, 1010, 1230],
        [-600, -420, 1250, 1500],
        [250, 480, 1800, 1990],
        [-160, 110, 250, 440]
    ];
    const houses = [
        ['hamlet', 600, 1880],
        ['farmstead', 90, 1850],
        ['camp', 800, 1530],
        ['farmstead', -420, 850],
        ['camp', 330, 420]
    ].map(([kind, u, v]) => ({ kind, u, v }));
    const traffic = [
        ['lorry', 480, v1 + ring - 10],
        ['lorry', 440, v1 + ring - 10],
        ['van', -60, v1 + ring + 10],
        ['lorry', 20, v0 - ring - 10],
        ['van', -480, gate + 10]
    ];
    const lamps = [];
    for (let u = u1 - 80; u > u0; u -= lot) lamps.push(['lamp', u, v1 + 20]);
    for (let v = v1 - 80; v > v0; v -= lot) lamps.push(['lamp', u1 + 20, v]);
    const built = [
        [u0 - ring, u1 + ring, v0 - ring, v1 + ring],
        ...exits,
        ...fields,
        ...houses.map(({ u, v }) => [u - 50, u, v - 40, v])
    ];
    const clear = (x, y) => {
        const [u, v] = [h - y - x / 2, h - y + x / 2];
        return built.every(([a, b, c, d]) => u < a - 80 || u > b + 40 || v < c - 80 || v > d + 40);
    };
    const roads = town(ring) + exits.map(([a, b, c, d]) => `M${at(a, c)}L${at(b, d)}`).join('');
    const field = ([a, b, c, d], i) =>
        path(area(a, b, c, d), i % 2 ? '#7f9a48' : '#c4a84e', 'stroke="#6d6648" stroke-width="4"') +
        Array.from({ length: (b - a) / 18 }, (_, k) =>
            stroke(`M${at(a + 10 + k * 18, c + 8)}L${at(a + 10 + k * 18, d - 8)}`, '#000', 4, 'opacity=".13"')
        ).join('');
    let mown = '';
    for (let u = u0; u < u1; u += lot)
        for (let v = v0; v < v1; v += lot) if (((u - u0 + v - v0) / lot) % 2) mown += area(u, u + lot, v, v + lot);
    const river = 'M560 -40C480 50 330 100 200 160S20 260 -60 290';
    const wet = (x, y) => x < 640 && y + x * 0.6 < 420;
    const light = fade(['#fff4c0', 0.1], ['#fff4c0', 0], ['#1a1d10', 0.16]);
    return (
        rect(0, 0, w, h, colours.meadow) +
        speckle(roll, 700, w, h) +
        fields.map(field).join('') +
        stroke(river, '#b9a873', 146) +
        stroke(river, '#3f6b80', 120) +
        stroke(river, '#4f86a0', 86) +
        stroke(river, '#a9cbd4', 4, 'opacity=".6" stroke-dasharray="60 90"') +
        stroke(roads, '#b9ad84', 64) +
        stroke(roads, '#55523f', 50) +
        stroke(roads, '#6b685a', 44) +
        stroke(roads, '#d9d0a8', 3, 'opacity=".75" stroke-dasharray="26 24"') +
        path(town(20), '#c4b990') +
        path(town(6), '#a2a866', 'stroke="#7d8450" stroke-width="3"') +
        path(mown, '#3f5a1e', 'opacity=".09"') +
        stroke(mown, '#e4d6ae', 2, 'opacity=".3"') +
        clipped(town(0), speckle(roll, 900, w, h, 0.8) + flowers(roll, 420, w, h)) +
        trees(roll, 760, w, h, (x, y) => clear(x, y) && !wet(x, y), 1.25) +
        houses.map(({ kind, u, v }) => outskirt(kind, at(u, v))).join('') +
        [...traffic, ...lamps].map(([kind, u, v]) => outskirt(kind, at(u, v))).join('') +
        rect(0, 0, w, h, light)
    );
};

const seasons = {
    summer: {
        ground: ['#7f8a4e', '#858a50', '#8d8757', '#938b5c', '#8d8757', '#858a50', '#7f8a4e'],
        trench: ['#b7ac7d', '#4e4630', '#352f20'],
        fields: ['#a5924d', '#8f9a4c', '#b09a52'],
        furrow: '#5f5a30',
        crater: ['#b3a878', '#6d6242', '#463e29'],
        road: ['#776c46', '#ada074', '#8d8159'],
        wood: roll => (roll() < 0.3 ? bush : fir)
    },
    winter: {
        ground: ['#c3cdcf', '#cbd3d4', '#d6dbda', '#dde1df', '#d6dbda', '#cbd3d4', '#c3cdcf'],
        trench: ['#f0f3f2', '#5d564a', '#3a342b'],
        fields: ['#dfe3dc', '#b9c4c2', '#e6e8e2'],
        furrow: '#8b9796',
        crater: ['#f1f3f1', '#857c6c', '#4d4638'],
        road: ['#98a09c', '#bdbfb6', '#90928a'],
        wood: () => snowyFir
    }
};
export const snowyFir = ([x, y], s) =>
    fir([x, y], s) +
    path(`M${x} ${round(y - 44 * s)}l${round(8 * s)} ${round(14 * s)}l${round(-8 * s)} ${round(-3 * s)}l${round(-8 * s)} ${round(4 * s)}Z`, '#f4f7f6') +
    stroke(`M${round(x - 12 * s)} ${round(y - 5 * s)}L${round(x - 4 * s)} ${round(y - 19 * s)}M${round(x + 11 * s)} ${round(y - 6 * s)}l${round(-5 * s)} ${round(-9 * s)}`, '#f4f7f6', round(3 * s));

// The battle field: no man's land between two trenches, the country behind them at both sides.
export const battleField = (w, h, season) => {
    const look = seasons[season];
    const roll = dice(11);
    const line = x =>
        Array.from({ length: 18 }, (_, i) => `${i ? 'L' : 'M'}${x + (i % 2 ? 34 : -18)} ${i * 96 - 40}`).join(
            ''
        );
    const trench = x => look.trench.map((colour, i) => stroke(line(x), colour, [62, 34, 16][i])).join('');
    const field = (x, y, fw, fh, colour, rows) =>
        path(`M${x} ${y}l${fw}-26l${fw * 0.08} ${fh}l${-fw * 1.1} 30Z`, look.fields[colour], 'opacity=".75"') +
        Array.from({ length: rows }, (_, i) =>
            stroke(
                `M${round(x + (fw * i) / rows)} ${round(y - (26 * i) / rows)}l${round(((fw * 0.02 * i) / rows) * 4 - 6)} ${fh}`,
                look.furrow,
                3,
                'opacity=".35"'
            )
        ).join('');
    const crater = (x, y, r) =>
        blot(x, y, r, r * 0.36, look.crater[0]) +
        blot(x, y + 2, r * 0.78, r * 0.25, look.crater[1]) +
        blot(x, y + r * 0.07, r * 0.55, r * 0.15, look.crater[2]);
    const wire = (x, y) =>
        stroke(`M${x - 16} ${y - 10}l32 20m0-20l-32 20m-6-10h44`, '#3d3b31', 4) +
        stroke(`M${x - 12} ${y - 8}l24 15`, '#8b8871', 1.5);
    const middle = x => x > 400 && x < w - 400;
    const spot = () => [430 + roll() * (w - 860), roll() * h];
    const roadPath = `M-20 ${h * 0.62}C500 ${h * 0.63} 700 ${h * 0.54} 1100 ${h * 0.52}S1700 ${h * 0.47} ${w + 20} ${h * 0.4}`;
    return (
        rect(0, 0, w, h, fadeAcross(...look.ground)) +
        speckle(roll, 900, w, h) +
        field(20, 120, 230, 210, 0, 9) +
        field(0, 560, 250, 230, 1, 9) +
        field(30, 1120, 220, 240, 2, 9) +
        field(1660, 90, 230, 220, 1, 9) +
        field(1670, 700, 240, 210, 2, 9) +
        field(1650, 1200, 240, 250, 0, 9) +
        stroke(roadPath, look.road[0], 64) +
        stroke(roadPath, look.road[1], 52) +
        stroke(roadPath, look.road[2], 3, 'stroke-dasharray="50 14" opacity=".8"') +
        Array.from({ length: 26 }, () => {
            const [x, y] = spot();
            return crater(x, y, 26 + roll() * 34);
        }).join('') +
        trench(330) +
        trench(w - 330) +
        Array.from(
            { length: 13 },
            (_, i) => wire(412 + (i % 2) * 20, 60 + i * 118) + wire(w - 412 - (i % 2) * 20, 110 + i * 118)
        ).join('') +
        trees(
            roll,
            230,
            w,
            h,
            (x, y) =>
                !middle(x) &&
                Math.abs(x - 330) > 66 &&
                Math.abs(x - w + 330) > 66 &&
                Math.abs(y - h * (x < 900 ? 0.62 : 0.43)) > 60,
            1.3,
            look.wood
        )
    );
};

// The sea before the coast of a battle field. Its upper 'beach' rows are for laying over the land.
export const battleSea = (w, h, rows) => {
    const beach = Number(rows);
    const roll = dice(23);
    const shore = dy =>
        `M-20 ${dy}` +
        Array.from({ length: 17 }, (_, i) => `Q${i * 120 + 40} ${dy + (i % 2 ? 9 : -9)} ${i * 120 + 100} ${dy}`).join('');
    const under = dy => `${shore(dy)}V${h + 20}H-20Z`;
    const swell = () => {
        const [x, y, a] = [roll() * w, beach + 20 + roll() * (h - beach), 30 + roll() * 60];
        return stroke(
            `M${round(x)} ${round(y)}q${round(a / 2)} ${round(-a / 6)} ${round(a)} 0t${round(a)} 0`,
            roll() < 0.5 ? '#a9cbd4' : '#2c5266',
            3,
            'opacity=".35"'
        );
    };
    return (
        path(under(12), '#d3bf86') +
        path(under(beach - 22), '#b9a873') +
        path(under(beach - 14), '#6f9fae') +
        stroke(shore(beach - 14), '#e6f0ee', 5, 'opacity=".9"') +
        path(under(beach + 26), '#4f86a0') +
        rect(0, beach + 60, w, h, fade('#4f86a0', '#3f6b80')) +
        Array.from({ length: 260 }, swell).join('')
    );
};

// Where an army has fallen: burnt ground and what is left on it.
export const wreck = (w, h) => {
    const edge = `stroke="${P.ink}" stroke-width="3" stroke-linejoin="round"`;
    return (
        blot(w / 2, 48, 96, 28, '#2a2518', 'opacity=".25"') +
        blot(w / 2, 48, 72, 20, '#2a2518', 'opacity=".45"') +
        blot(w / 2, 48, 44, 12, '#17140d', 'opacity=".7"') +
        path('M58 50L70 28L92 36L86 54Z', '#4b4a42', edge) +
        path('M104 52L116 34L144 44L138 56Z', '#3b3a34', edge) +
        stroke('M92 48L112 14', P.ink, 7) +
        stroke('M92 48L112 14', '#5d5c53', 3) +
        blot(160, 54, 9, 6, '#4b4a42', edge) +
        blot(40, 54, 6, 4, '#4b4a42', edge) +
        blot(98, 53, 6, 3, '#e8782a') +
        blot(126, 58, 4, 2, '#f0a23a')
    );
};

// An attack on a map: a broad arrow from the first point over the second to the third.
export const attack = (points, colour, width = 22) => {
    const [a, b, c] = points;
    const angle = Math.atan2(c[1] - b[1], c[0] - b[0]);
    const at = (r, t) => `${round(c[0] + r * Math.cos(angle + t))} ${round(c[1] + r * Math.sin(angle + t))}`;
    const shaft = `M${a}Q${b} ${at(width * 1.2, Math.PI)}`;
    const head = `M${at(width * 1.6, 0)}L${at(width * 2, 2.2)}L${at(width * 0.9, Math.PI)}L${at(width * 2, -2.2)}Z`;
    return (
        stroke(shaft, P.ink, width + 8) +
        path(head, P.ink, `stroke="${P.ink}" stroke-width="8" stroke-linejoin="round"`) +
        stroke(shaft, colour, width) +
        path(head, colour)
    );
};
const own = '#5b93b8';
const foe = '#c24a38';

// The start screen: a situation map under a lamp, calm in the middle where the title stands.
export const startMap = (w, h) => {
    const map = sheet(w, h, 13, 50.5, 25);
    const sea = fade('#2a3b42', '#1b282e');
    const land = fade('#6e6f45', '#4d5132');
    const lamp = glow(['#ffe2a0', 0.3], ['#ffe2a0', 0.08], ['#ffe2a0', 0]);
    const dark = glow(['#0b0d07', 0], ['#0b0d07', 0.15], ['#0b0d07', 0.85]);
    const at = (lon, lat) => map.at(lon, lat);
    const move = (colour, ...points) =>
        attack(
            points.map(p => at(...p)),
            colour,
            15
        );
    const town = ([lon, lat]) => {
        const [x, y] = at(lon, lat);
        return `<circle cx="${x}" cy="${y}" r="5" fill="${P.paper}" stroke="${P.ink}" stroke-width="2.5"/>`;
    };
    const front = [
        [39, 61],
        [40.5, 57],
        [39.5, 53],
        [41, 50.5],
        [45, 48.5],
        [44.5, 44]
    ]
        .map(p => at(...p))
        .join('L');
    return (
        rect(0, 0, w, h, sea) +
        map.shore('#7fa0a8', 16, 'opacity=".13"') +
        map.shore('#7fa0a8', 8, 'opacity=".16"') +
        map.fill(land) +
        map.grid(5, '#e4d6ae', 1, 'opacity=".13"') +
        map.shore(P.ink, 3) +
        map.shore(P.sand, 1.2, 'opacity=".7"') +
        stroke('M' + front, foe, 7, 'stroke-dasharray="22 9"') +
        stroke('M' + front, P.ink, 2, 'transform="translate(9,4)" opacity=".6"') +
        move(own, [-30, 58.5], [-23, 54], [-15.5, 54]) +
        move(own, [4, 35.4], [9, 37], [13.4, 38.4]) +
        move(foe, [20, 62.5], [27, 64.5], [33, 62]) +
        move(foe, [37, 46], [41, 45], [43.5, 47.6]) +
        move(own, [52, 55], [48, 52], [43, 52.2]) +
        [
            [-0.1, 51.5],
            [2.4, 48.9],
            [13.4, 52.5],
            [12.5, 41.9],
            [37.6, 55.8],
            [30.3, 59.9],
            [-3.7, 40.4],
            [19, 47.5],
            [26.1, 44.4],
            [21, 52.2],
            [18.1, 59.3],
            [10.7, 59.9],
            [23.7, 38],
            [29, 41]
        ]
            .map(town)
            .join('') +
        blot(w / 2, h * 0.42, w * 0.56, h * 0.62, lamp) +
        blot(w / 2, h / 2, w * 0.78, h * 0.82, dark) +
        rect(0, 0, w, h, 'none', 0, 'stroke="#0b0d07" stroke-width="6"')
    );
};

// The officers' club: a counter with bottles under warm lamps.
export const club = (w, h) => {
    const roll = dice(21);
    const wall = fade('#4d3a24', '#33261a', '#241b13');
    const wood = fade('#8a5f34', '#4f341d');
    const top = fade('#b98a52', '#7a5230');
    const shine = glow(['#ffd98a', 0.55], ['#ffd98a', 0.12], ['#ffd98a', 0]);
    const bottles = ['#5c7f4e', '#8a4a30', '#b98a3a', '#4d6a78', '#6f3a3a'];
    const bottle = (x, y) => {
        const t = 44 + roll() * 22;
        const colour = bottles[Math.floor(roll() * 5)];
        return (
            path(
                `M${x} ${y}v${-round(t * 0.62)}q0-7 6-9v${-round(t * 0.28)}h8v${round(t * 0.28)}q6 2 6 9v${round(t * 0.62)}Z`,
                colour,
                `stroke="${P.ink}" stroke-width="3"`
            ) +
            rect(x + 2, round(y - t * 0.42), 16, 13, P.paper, 1, 'opacity=".8"') +
            rect(x + 3, round(y - t * 0.58), 3, round(t * 0.5), '#fff', 1, 'opacity=".35"')
        );
    };
    const shelf = y =>
        Array.from({ length: 31 }, (_, i) => (roll() < 0.86 ? bottle(352 + i * 29, y) : '')).join('') +
        rect(330, y, 940, 14, wood, 3, `stroke="${P.ink}" stroke-width="3"`);
    const lamp = x =>
        stroke(`M${x} 0V86`, P.ink, 6) +
        path(
            `M${x - 62} 142Q${x - 52} 88 ${x} 84Q${x + 52} 88 ${x + 62} 142Z`,
            '#55603a',
            `stroke="${P.ink}" stroke-width="4"`
        ) +
        blot(x, 144, 44, 10, '#ffe9ad') +
        blot(x, 190, 290, 250, shine);
    const frame = (x, y, s, name) =>
        rect(x, y, s, s * 1.2, '#6e5419', 4, `stroke="${P.ink}" stroke-width="4"`) +
        rect(x + 10, y + 10, s - 20, s * 1.2 - 20, P.paper) +
        icon(name, x + 16, y + s * 0.1 + 10, s - 32, ['#6b6248', '#3f3a2a'], { outline: 0 });
    const stool = x =>
        rect(x - 7, 760, 14, 140, '#3a2a1a') +
        blot(x, 758, 56, 17, P.ink) +
        blot(x, 752, 54, 15, '#8a3a2e') +
        blot(x - 8, 748, 30, 6, '#b5604e');
    return (
        rect(0, 0, w, h, wall) +
        Array.from({ length: 17 }, (_, i) => rect(i * 100 - 3, 0, 5, 610, '#1c140d', 0, 'opacity=".4"')).join(
            ''
        ) +
        rect(318, 150, 964, 392, '#2a1e14', 8, `stroke="${P.ink}" stroke-width="5"`) +
        shelf(268) +
        shelf(392) +
        shelf(516) +
        frame(70, 170, 200, 'winged-shield') +
        frame(1330, 170, 200, 'medal') +
        icon('dart', 100, 450, 110, 'sand') +
        icon('cuckoo-clock', 1376, 440, 110, 'leather') +
        rect(-10, 602, w + 20, 30, top, 6, `stroke="${P.ink}" stroke-width="4"`) +
        rect(-10, 632, w + 20, 190, wood, 0, `stroke="${P.ink}" stroke-width="4"`) +
        Array.from({ length: 8 }, (_, i) =>
            rect(i * 204 + 14, 654, 176, 146, 'none', 6, 'stroke="#2f2012" stroke-width="5" opacity=".7"')
        ).join('') +
        rect(0, 822, w, h - 822, '#1b140d') +
        icon('beer-stein', 300, 520, 92, 'gold') +
        icon('beer-stein', 384, 528, 84, 'gold', { flip: true }) +
        icon('wine-glass', 1190, 522, 84, 'silver') +
        [230, 620, 1010, 1390].map(stool).join('') +
        [300, 800, 1300].map(lamp).join('')
    );
};
