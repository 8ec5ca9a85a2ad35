// The region map's pictures, cut from the cells. Picture units: a cell's centre lies at (px, py).
import { svg, path, stroke, fade, slab, clipped, text, textWidth, round } from '../art/kit.mjs';
import { coast } from '../art/earth.mjs';
import { N, toCell } from './world.mjs';

const px = (x, y) => 1300 + ((x - y) * 1024) / 600;
const py = (x, y) => 1265.7 - ((x + y) * 512) / 600;
const sheet = { x: 274, w: 2050, h: 1000 }; // where the border lines and names lie

// The loops round a region's cells, smoothed: each step runs along a side with the region on its left.
const loops = (area, k) => {
    const next = new Map();
    const is = (x, y) => x >= 0 && y >= 0 && x < N && y < N && area[x + y * N] == k;
    const add = (x1, y1, x2, y2) => {
        const from = x1 + y1 * (N + 1);
        next.set(from, [...(next.get(from) ?? []), x2 + y2 * (N + 1)]);
    };
    for (let y = 0; y < N; y++)
        for (let x = 0; x < N; x++) {
            if (!is(x, y)) continue;
            if (!is(x, y - 1)) add(x, y, x + 1, y);
            if (!is(x + 1, y)) add(x + 1, y, x + 1, y + 1);
            if (!is(x, y + 1)) add(x + 1, y + 1, x, y + 1);
            if (!is(x - 1, y)) add(x, y + 1, x, y);
        }
    const found = [];
    while (next.size) {
        const [start] = next.keys();
        const ring = [];
        let at = start;
        do {
            ring.push([(at % (N + 1)) - 0.5, ((at / (N + 1)) | 0) - 0.5]);
            const ways = next.get(at);
            const to = ways.pop();
            if (!ways.length) next.delete(at);
            at = to;
        } while (at != start);
        found.push(ring);
    }
    const smooth = ring =>
        ring.map((p, i) => {
            const q = ring[(i + 1) % ring.length];
            return [(p[0] + q[0]) / 2, (p[1] + q[1]) / 2];
        });
    return found.map(ring => smooth(smooth(smooth(ring))).map(([x, y]) => [px(x, y), py(x, y)]));
};
const outline = (rings, dx, dy) =>
    rings
        .map(ring => 'M' + ring.map(([x, y]) => `${round(x - dx)} ${round(y - dy)}`).join('L') + 'Z')
        .join('');

// -- The names

const areaAt = (area, left, top) => {
    const [across, up] = [((left - 1300) * 600) / 1024, ((1265.7 - top) * 600) / 512];
    const [x, y] = [Math.round((up + across) / 2), Math.round((up - across) / 2)];
    return x >= 0 && y >= 0 && x < N && y < N ? area[x + y * N] : 0;
};
const overlap = (a, b) => Math.abs(a.x - b.x) < (a.w + b.w) / 2 && Math.abs(a.y - b.y) < (a.h + b.h) / 2;

// A name in one line or in two, large or smaller; 'loss' says how much worse than the first it reads.
const settings = name => {
    const words = name.split(' ');
    const breaks = words.map((_, i) => [words.slice(0, i), words.slice(i)].map(l => l.join(' ')).filter(Boolean));
    return [26, 22, 19].flatMap((size, smaller) =>
        breaks.map(lines => ({
            lines,
            size,
            w: Math.max(...lines.map(line => textWidth(line, size))) + 6,
            h: lines.length * size * 0.88 + 2,
            loss: smaller * 0.12
        }))
    );
};

// Each name lies as much within its region as it can, near the middle, off the crossings and off all other names.
// The small regions choose first.
const placeNames = (area, regions, links) => {
    const cells = regions.map(() => []);
    area.forEach((k, i) => k && cells[k - 1].push({ x: px(i % N, (i / N) | 0), y: py(i % N, (i / N) | 0) }));
    const crossings = links.map(({ cell }) => [cell % N, (cell / N) | 0]).map(c => ({ x: px(...c), y: py(...c) + 7, w: 10, h: 8 }));
    const placed = [];
    for (const k of [...cells.keys()].sort((a, b) => cells[a].length - cells[b].length)) {
        const [x, y] = ['x', 'y'].map(axis => cells[k].reduce((sum, cell) => sum + cell[axis], 0) / cells[k].length);
        const loss = box => {
            let astray = 0;
            for (let i = -3; i <= 3; i++)
                for (let j = -1; j <= 1; j++) {
                    const below = areaAt(area, box.x + (i * box.w) / 6.5, box.y + (j * box.h) / 2.5);
                    astray += below == k + 1 ? 0 : below ? 2 : 0.7;
                }
            const covered = crossings.filter(crossing => overlap(box, crossing)).length;
            return box.loss + astray / 21 + covered * 0.2 + Math.hypot(box.x - x, box.y - y) / 200;
        };
        let best = { loss: Infinity };
        for (const setting of settings(regions[k].name))
            for (let dx = -45; dx <= 45; dx += 3)
                for (let dy = -36; dy <= 36; dy += 3) {
                    const box = { ...setting, x: x + dx, y: y + dy };
                    if (placed.some(other => overlap(box, other))) continue;
                    box.loss = loss(box);
                    if (box.loss < best.loss) best = box;
                }
        if (!best.lines) throw Error(`no room for the name "${regions[k].name}"`);
        placed.push(best);
    }
    return placed;
};

const lettering = ({ lines, size, x, y }, left, top) =>
    lines
        .map((line, i) => {
            const base = y + size * (0.35 + (i - (lines.length - 1) / 2) * 0.88);
            return text(line, round(x - left), round(base - top), size, { colour: '#1f2114', edge: 3.5, rim: '#e4dfc0' });
        })
        .join('');

// The sea behind the regions, with the land that belongs to none. It is in the screen's units: 'zoom' and the
// picture's point in its middle follow from how UI_GroupMap lays out the regions.
const sea = () => {
    const [w, h, zoom, middle] = [1136, 928, 0.683 * 1.62, [1280.4, 748.3]];
    const at = (x, y) => [w / 2 + (px(x, y) - middle[0]) * zoom, h / 2 + (py(x, y) - middle[1]) * zoom];
    const land = outline(coast.map(ring => ring.map(p => at(...toCell(...p)))), 0, 0);
    const inside = `M9 9H${w - 9}V${h - 9}H9Z`;
    const body = slab(w, h, 14, '#35596b', '#27434f', '#a78b45') + clipped(inside, path(land, '#565c48', 'fill-rule="evenodd"'));
    return { w, h, svg: svg(w, h, body) };
};

export const regionPictures = ({ area, regions, links }) => {
    const pictures = { 'groupmap/sea': sea() };
    const corners = [];
    const lines = [];
    regions.forEach((region, i) => {
        const rings = loops(area, i + 1);
        const xs = rings.flat().map(p => p[0]);
        const ys = rings.flat().map(p => p[1]);
        const posx = Math.floor(Math.min(...xs)) - 2;
        const posy = Math.floor(Math.min(...ys)) - 2;
        const w = Math.ceil(Math.max(...xs)) + 2 - posx;
        const h = Math.ceil(Math.max(...ys)) + 2 - posy;
        const ground = fade('#d6cf9f', '#c2bb8a');
        const shape = outline(rings, posx, posy);
        pictures[`groupmap/${i + 1}`] = { w, h, svg: svg(w, h, path(shape, ground, 'fill-rule="evenodd"')) };
        corners.push({ posx, posy });
        lines.push(rings);
    });
    if (corners.some(c => c.posy < corners[0].posy))
        throw Error(`${regions[0].name} is not the northernmost region`);
    const top = corners[0].posy;
    const { x, w, h } = sheet;
    const all = lines.map(rings => outline(rings, x, top)).join('');
    pictures['groupmap/groupmapline'] = {
        w,
        h,
        svg: svg(w, h, stroke(all, '#4a452c', 1.6))
    };
    const names = placeNames(area, regions, links).map(name => lettering(name, x, top));
    pictures['groupmap/groupmaptext'] = { w, h, svg: svg(w, h, names.join('')) };
    return { pictures, corners };
};
