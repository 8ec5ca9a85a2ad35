// The region map's pictures, cut from the cells. Picture units: a cell's centre lies at (px, py).
import { P, svg, path, stroke, fade, text, round } from '../art/kit.mjs';
import { N } from './world.mjs';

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

export const regionPictures = ({ area, regions }) => {
    const pictures = {};
    const corners = [];
    const lines = [];
    const names = [];
    regions.forEach((region, i) => {
        const rings = loops(area, i + 1);
        const xs = rings.flat().map(p => p[0]);
        const ys = rings.flat().map(p => p[1]);
        const posx = Math.floor(Math.min(...xs)) - 2;
        const posy = Math.floor(Math.min(...ys)) - 2;
        const w = Math.ceil(Math.max(...xs)) + 2 - posx;
        const h = Math.ceil(Math.max(...ys)) + 2 - posy;
        const ground = fade('#a9a878', '#8c8d5c');
        const shape = outline(rings, posx, posy);
        pictures[`groupmap/${i + 1}`] = { w, h, svg: svg(w, h, path(shape, ground, 'fill-rule="evenodd"')) };
        corners.push({ posx, posy });
        lines.push(rings);
        const largest = rings.sort((a, b) => b.length - a.length)[0];
        const mean = k => largest.reduce((s, p) => s + p[k], 0) / largest.length;
        names.push([region.name, mean(0), mean(1)]);
    });
    if (corners.some(c => c.posy < corners[0].posy))
        throw Error(`${regions[0].name} is not the northernmost region`);
    const top = corners[0].posy;
    const { x, w, h } = sheet;
    const all = lines.map(rings => outline(rings, x, top)).join('');
    pictures['groupmap/groupmapline'] = {
        w,
        h,
        svg: svg(w, h, stroke(all, P.ink, 5, 'opacity=".55"') + stroke(all, P.paper, 1.8, 'opacity=".9"'))
    };
    // Long names take two lines, so that they keep to their region.
    pictures['groupmap/groupmaptext'] = {
        w,
        h,
        svg: svg(
            w,
            h,
            names
                .map(([name, cx, cy]) => {
                    const words = name.split(' ');
                    const half =
                        name.length > 11 && words.length > 1 ? Math.ceil(words.length / 2) : words.length;
                    return [words.slice(0, half), words.slice(half)]
                        .filter(l => l.length)
                        .map((line, k, all) =>
                            text(
                                line.join(' '),
                                round(cx - x),
                                round(cy - top + 10 + (k - (all.length - 1) / 2) * 27),
                                27,
                                { colour: '#fff6d8' }
                            )
                        )
                        .join('');
                })
                .join('')
        )
    };
    return { pictures, corners };
};
