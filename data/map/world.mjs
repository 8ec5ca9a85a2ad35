// The two maps as arrays of cells. A cell's index is x + 600 y; on the screen x + 1 lies up right, y + 1 up left, so the
// square of cells is a diamond on the earth: 40 W to 80 E, 24 N to 76 N.
import { readFileSync } from 'node:fs';
import { coast } from '../art/earth.mjs';
import { shores } from '../art/ground.mjs';

export const N = 600;
export const toCell = (lon, lat) => {
    const u = (lon - 20) / 60;
    const v = (lat - 50) / 26;
    return [299.5 * (1 + v + u), 299.5 * (1 + v - u)];
};
export const toEarth = (x, y) => [20 + (60 * (x - y)) / 599, 50 + 26 * ((x + y) / 599 - 1)];

const lines = file =>
    readFileSync(new URL(file, import.meta.url), 'utf8')
        .split('\n')
        .filter(l => l && !l.startsWith('#'));
const places = file =>
    lines(file).map(line => {
        const [, name, numbers] = line.match(/^(\D+?) (-?\d.*)$/);
        return { name, numbers: numbers.split(' ').map(Number) };
    });

// The same cell gives the same number in every build.
const hash = (i, salt = 0) => {
    let h = Math.imul(i + 1, 0x9e3779b1) ^ Math.imul(salt + 7, 0x85ebca6b);
    h = Math.imul(h ^ (h >>> 15), 0x2c1b3c6d);
    h = Math.imul(h ^ (h >>> 12), 0x297a2d39);
    return (h ^ (h >>> 15)) >>> 0;
};
const noise = (x, y, size) => {
    const X = Math.floor(x / size);
    const Y = Math.floor(y / size);
    const soft = t => t * t * (3 - 2 * t);
    const a = soft(x / size - X);
    const b = soft(y / size - Y);
    const at = (i, j) => hash((X + i) * 1000 + Y + j, 3) / 2 ** 32;
    return (at(0, 0) * (1 - a) + at(1, 0) * a) * (1 - b) + (at(0, 1) * (1 - a) + at(1, 1) * a) * b;
};
const inside = (x, y) => x >= 0 && y >= 0 && x < N && y < N;
const sides = [
    [1, 0],
    [0, -1],
    [-1, 0],
    [0, 1]
];
const neighbours = i => sides.map(([a, b]) => (inside((i % N) + a, ((i / N) | 0) + b) ? i + a + b * N : -1));

export const tiles = {
    sea: 0,
    shore: 2,
    pier: 90,
    meadow: 4,
    plain: 32,
    mountain: 300,
    gap: 104,
    forest: 700,
    farm: 200,
    iron: 500,
    oil: 400,
    metal: 13,
    pass: 1160,
    suburb: 1173,
    city: [0, 1170, 1171, 1172]
};
const goods = [tiles.farm, tiles.iron, tiles.oil, tiles.metal];

const emptyMap = () => ({
    tile: new Int32Array(N * N),
    level: new Int32Array(N * N),
    area: new Int32Array(N * N),
    block: new Uint8Array(N * N),
    land: new Uint8Array(N * N)
});

// Scanlines over the coast: even-odd, so lakes stay water.
const fillLand = map => {
    const edges = coast
        .flatMap(ring => ring.map((p, i) => [toCell(...ring[(i || ring.length) - 1]), toCell(...p)]))
        .filter(([a, b]) => a[1] != b[1]);
    for (let y = 0; y < N; y++) {
        const cuts = edges
            .filter(([a, b]) => a[1] <= y != b[1] <= y)
            .map(([a, b]) => a[0] + ((y - a[1]) * (b[0] - a[0])) / (b[1] - a[1]))
            .sort((p, q) => p - q);
        for (let k = 0; k + 1 < cuts.length; k += 2)
            for (let x = Math.max(0, Math.ceil(cuts[k])); x <= Math.min(N - 1, Math.floor(cuts[k + 1])); x++)
                map.land[x + y * N] = 1;
    }
};

// Land without a region: the far east, the deserts, the Caucasus and Greenland's side.
const waste = (lon, lat) =>
    lon > 48 || lat > 73 || lon < -11 || lat < 29.5 || (lat < 37 && lon > 33) || (lat < 41 && lon > 41.5);

const isDry = (lon, lat) => lat < 36; // no forest grows there

const ridges = [
    [
        [44.2, 7],
        [46, 7.5],
        [46.9, 10.5],
        [47.2, 13.5]
    ],
    [
        [43.2, -1.5],
        [42.5, 2.5]
    ],
    [
        [49.3, 19],
        [48.8, 23],
        [47.5, 25],
        [45.5, 25.5],
        [45.3, 23]
    ],
    [
        [60, 7.5],
        [63, 12],
        [68, 18]
    ],
    [
        [45.3, 14.8],
        [42.5, 19.5]
    ],
    [
        [44.2, 9.5],
        [42, 13.8],
        [39.8, 16.2]
    ],
    [
        [42.8, 23],
        [42.7, 27]
    ]
].flatMap(line => line.slice(1).map((p, i) => [toCell(line[i][1], line[i][0]), toCell(p[1], p[0])]));
const fromRidge = (x, y) =>
    Math.min(
        ...ridges.map(([a, b]) => {
            const dx = b[0] - a[0];
            const dy = b[1] - a[1];
            const t = Math.max(0, Math.min(1, ((x - a[0]) * dx + (y - a[1]) * dy) / (dx * dx + dy * dy)));
            return Math.hypot(a[0] + t * dx - x, a[1] + t * dy - y);
        })
    );

// Mountains along the ridges, with a valley every 16 cells and a guarded gap on its crest.
const mountainTile = (x, y) => {
    const away = fromRidge(x, y);
    if (away > 1.4 + 2 * noise(x, y, 5)) return 0;
    return (x - y + N) % 16 > 1 && (x + y) % 16 > 1 ? tiles.mountain : away < 0.6 ? tiles.gap : tiles.meadow;
};

const footprint = city => {
    const h = city.size - 1;
    const cells = [];
    for (let b = -h; b <= h; b++) for (let a = -h; a <= h; a++) cells.push(city.cell + a + b * N);
    return cells;
};

// The cell nearest to its place on earth whose whole footprint is land of a region.
const settle = (map, city) => {
    const [X, Y] = toCell(city.lon, city.lat).map(Math.round);
    for (let r = 0; r < 12; r++)
        for (let j = -r; j <= r; j++)
            for (let i = -r; i <= r; i++) {
                if (Math.max(Math.abs(i), Math.abs(j)) != r) continue;
                city.cell = X + i + (Y + j) * N;
                if (footprint(city).every(c => map.area[c])) return;
            }
    throw Error(`no land for ${city.name}`);
};

const shoreTile = (map, i) => {
    const wet = neighbours(i).filter(n => n >= 0 && !map.land[n]);
    return !wet.length ? 0 : wet.length == 1 && hash(i, 4) % 4 == 0 ? tiles.pier : tiles.shore;
};

// One farm, one iron mine, one oil field and one aluminium mine in every block of 6 x 6 cells.
const resourceTile = (x, y) => {
    const block = ((x / 6) | 0) + ((y / 6) | 0) * 100;
    const place = (x % 6) + (y % 6) * 6;
    return goods.find((_, k) => (hash(block, 5) % 9) + 9 * k == place) ?? 0;
};

// Free cells that hang together.
const grounds = (map, free) => {
    const found = [];
    const seen = new Uint8Array(N * N);
    for (let i = 0; i < N * N; i++) {
        if (seen[i] || !free(i)) continue;
        const part = [i];
        seen[i] = 1;
        for (const c of part)
            for (const n of neighbours(c))
                if (n >= 0 && !seen[n] && free(n)) {
                    seen[n] = 1;
                    part.push(n);
                }
        found.push(part);
    }
    return found.sort((a, b) => b.length - a.length);
};

// Regions that meet: the free cell nearest to the middle of their common border becomes a pass between them.
const linkByLand = (map, cities) => {
    const taken = new Set(cities.flatMap(footprint));
    const pairs = {};
    const links = [];
    const reachable = new Set(
        grounds(map, i => !map.block[i])
            .filter(part => part.length > 60)
            .flat()
    );
    for (let i = 0; i < N * N; i++)
        for (const n of neighbours(i)) {
            if (n < 0 || !map.area[i] || !map.area[n] || map.area[i] >= map.area[n]) continue;
            (pairs[map.area[i] + ' ' + map.area[n]] ??= []).push(i);
        }
    for (const [pair, cells] of Object.entries(pairs)) {
        const mean = f => cells.reduce((s, c) => s + f(c), 0) / cells.length;
        const mx = mean(c => c % N);
        const my = mean(c => (c / N) | 0);
        const far = c => Math.hypot((c % N) - mx, ((c / N) | 0) - my);
        const cell = cells.filter(c => reachable.has(c) && !taken.has(c)).sort((a, b) => far(a) - far(b))[0];
        if (cell === undefined) continue;
        taken.add(cell);
        map.tile[cell] = tiles.pass;
        map.level[cell] = 0;
        links.push({ cell, areas: pair.split(' ').map(Number) });
    }
    return links;
};

// A lane over the sea: the shortest way between free cells of two regions (or of two shores of one) is opened for marches.
const openLane = (map, from, to) => {
    const before = new Int32Array(N * N).fill(-1);
    let ring = [...from];
    for (const c of ring) before[c] = c;
    while (ring.length) {
        const next = [];
        for (const c of ring)
            for (const n of neighbours(c)) {
                if (n < 0 || before[n] >= 0 || (map.land[n] && (map.block[n] || !to.has(n)))) continue;
                before[n] = c;
                if (!to.has(n)) {
                    next.push(n);
                    continue;
                }
                const lane = [];
                for (let at = c; before[at] != at; at = before[at]) {
                    map.block[at] = 0;
                    lane.push(at);
                }
                return lane[lane.length >> 1];
            }
        ring = next;
    }
    return -1;
};
const crossings = [
    'England|Low Countries',
    'England|Normandy and Brittany',
    'Ireland|England',
    'Denmark|Sweden',
    'South Italy|Sicily and Sardinia',
    'Sicily and Sardinia|Algeria and Tunisia',
    'Greece|Libya and Egypt',
    'Bulgaria and Thrace|Anatolia',
    'Finland|Baltic States'
];

export const europe = () => {
    const map = emptyMap();
    const regions = places('regions.txt');
    const cities = places('cities.txt').map(({ name, numbers: [lat, lon, size] }) => ({
        name,
        lat,
        lon,
        size
    }));
    fillLand(map);
    const points = regions.flatMap((r, k) =>
        r.numbers.flatMap((lat, i) => (i % 2 ? [] : [{ lat, lon: r.numbers[i + 1], area: k + 1 }]))
    );
    // Land falls to the nearest point on the same ground; an island without a point goes as a whole.
    for (const part of grounds(map, i => map.land[i])) {
        const own = new Set(part);
        const near = points.filter(p => {
            const [x, y] = toCell(p.lon, p.lat).map(Math.round);
            return own.has(x + y * N);
        });
        const nearest = (lon, lat) => {
            const narrow = Math.cos((lat * Math.PI) / 180);
            const away = p => ((p.lon - lon) * narrow) ** 2 + (p.lat - lat) ** 2;
            return (near.length ? near : points).reduce((best, p) => (away(p) < away(best) ? p : best)).area;
        };
        const middle = part[part.length >> 1];
        const whole = near.length ? 0 : nearest(...toEarth(middle % N, (middle / N) | 0));
        for (const i of part) {
            const place = toEarth(i % N, (i / N) | 0);
            if (!waste(...place)) map.area[i] = whole || nearest(...place);
        }
    }
    for (let i = 0; i < N * N; i++) map.block[i] = +!map.area[i];
    for (const city of cities) settle(map, city);

    const near = cities.map(c => [c.cell % N, (c.cell / N) | 0]);
    for (let i = 0; i < N * N; i++) {
        if (!map.land[i]) continue;
        const x = i % N;
        const y = (i / N) | 0;
        const city = Math.min(...near.map(([a, b]) => Math.hypot(a - x, b - y)));
        const tile = (map.tile[i] =
            shoreTile(map, i) ||
            (!map.area[i]
                ? noise(x, y, 9) > 0.45
                    ? tiles.mountain
                    : tiles.plain
                : (city > 4 && mountainTile(x, y)) ||
                  (noise(x, y, 12) > 0.68 && !isDry(...toEarth(x, y))
                      ? tiles.forest
                      : resourceTile(x, y) || (hash(i, 6) % 7 || seaCorners(map, i) ? tiles.meadow : tiles.plain))));
        if (tile == tiles.mountain) {
            map.block[i] = 1;
            continue;
        }
        map.level[i] = map.area[i] ? Math.min(10, 1 + Math.floor(city / 4)) : 0;
    }
    for (const city of cities)
        for (const c of footprint(city)) {
            map.tile[c] = c == city.cell ? tiles.city[city.size] : tiles.suburb;
            map.level[c] = map.block[c] = 0;
        }

    const links = linkByLand(map, cities);
    const freeCells = area => new Set([...map.area.keys()].filter(i => map.area[i] == area && !map.block[i]));
    for (const pair of crossings) {
        const areas = pair
            .split('|')
            .map(name => regions.findIndex(r => r.name == name) + 1)
            .sort((a, b) => a - b);
        if (links.some(l => `${l.areas}` == `${areas}`)) continue;
        const cell = openLane(map, ...areas.map(freeCells));
        if (cell < 0) throw Error(`no lane for ${pair}`);
        links.push({ cell, areas });
    }
    // Cut-off ground that holds a city or is large joins the rest over the sea.
    const [main, ...rest] = grounds(map, i => !map.block[i]);
    const joined = new Set(main);
    for (const part of rest) {
        if (part.length < 60 && !cities.some(c => part.includes(c.cell))) continue;
        openLane(map, part, joined);
        for (const c of part) joined.add(c);
    }
    for (const { cell, name } of [...cities, ...links])
        if (!joined.has(cell)) throw Error(`no way to ${name ?? 'link ' + cell}`);
    return { ...map, regions, cities, links };
};

// The newcomers' island: starting places every 12 cells, each with its four works of level 1 within 3 cells.
export const newcomers = () => {
    const map = emptyMap();
    const far = (x, y) => Math.hypot(x - 300, y - 300);
    const shore = t => 130 + 18 * Math.sin(3 * t) + 10 * Math.sin(7 * t);
    for (let i = 0; i < N * N; i++) {
        const x = i % N;
        const y = (i / N) | 0;
        map.land[i] = map.area[i] = +(far(x, y) < shore(Math.atan2(y - 300, x - 300)));
        map.block[i] = 1 - map.land[i];
    }
    const works = { '2 1': tiles.farm, '-2 1': tiles.iron, '1 -2': tiles.oil, '-1 -2': tiles.metal };
    for (let i = 0; i < N * N; i++) {
        if (!map.land[i]) continue;
        const x = i % N;
        const y = (i / N) | 0;
        const a = ((x + 6) % 12) - 6;
        const b = ((y + 6) % 12) - 6;
        const away = Math.max(Math.abs(a), Math.abs(b));
        map.tile[i] =
            shoreTile(map, i) ||
            works[`${a} ${b}`] ||
            (away < 2
                ? tiles.plain
                : away > 3 && noise(x, y, 9) > 0.7
                  ? tiles.forest
                  : away > 2 && hash(i, 8) % 5 == 0
                    ? goods[hash(i, 9) % 4]
                    : tiles.meadow);
        map.level[i] = Math.min(5, 1 + Math.floor(Math.max(0, Math.abs(a) + Math.abs(b) - 3) / 2));
    }
    return { ...map, cities: [], regions: [], links: [] };
};

// The corners between two sides that lead to land, with land (1) or sea (0) across. Corner k lies between the sides
// k - 1 and k.
const cornersBehind = (map, i, across) =>
    sides.reduce((sum, [a, b], k) => {
        const [c, d] = sides[(k + 3) & 3];
        const land = (dx, dy) => map.land[i + dx + dy * N];
        return sum + ((land(a, b) && land(c, d) && land(a + c, b + d) == across) << k);
    }, 0);
const seaCorners = (map, i) => cornersBehind(map, i, 0);

// The neighbours that a sea cell heeds: its corners are filled with land only where no water lies across.
const seaMask = (map, i) => {
    const filled = cornersBehind(map, i, 1);
    const corners = mask => mask & ((mask << 1) | (mask >> 3));
    const masks = Array.from({ length: 16 }, (_, mask) => mask).filter(mask => !(corners(mask) & ~filled));
    const count = mask => corners(mask).toString(2).replaceAll('0', '').length;
    return masks.reduce((best, mask) => (count(mask) > count(best) ? mask : best));
};

// Which variant of its tile a cell shows. 'count' variants: sixteen and more stand for the set of foreign neighbours.
export const variant = (map, i, count) => {
    const tile = map.tile[i];
    if (tile == tiles.meadow) return seaCorners(map, i) ? 5 + seaCorners(map, i) : hash(i, 1) % 6;
    const foreign = n =>
        n >= 0 &&
        (tile == tiles.mountain || tile == tiles.forest ? map.tile[n] != tile : map.land[n] != map.land[i]);
    const mask =
        tile == tiles.sea ? seaMask(map, i) : neighbours(i).reduce((sum, n, k) => sum + (foreign(n) << k), 0);
    if (tile == tiles.pier) return Math.log2(mask);
    if (tile == tiles.shore) return shores.findIndex(s => s.mask == mask && s.corners == seaCorners(map, i));
    if (count < 16) return hash(i, 1) % count;
    return mask || [0, 16, 17][hash(i, 2) % 3];
};
