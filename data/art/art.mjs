// The templates that pictures.txt names: draw.NAME(width, height, ...arguments) gives the inside of an SVG.
import { P, icon, slab, rail, rect, path, stroke, text, fade, glow } from './kit.mjs';
import { tile, route, borderPiece } from './ground.mjs';
import { menuWall, cityGround, battleField, startMap, club } from './scenes.mjs';

const num = v => +v || 0;

export const draw = {
    slab: (w, h, r, top, bottom, edge = '-', lip = 0, sign = '') => slab(w, h, +r, top, bottom, edge, num(lip), sign),
    rail: (w, h, top, bottom, y = '-', cut = 0) => rail(w, h, top, bottom, y, num(cut)),
    // An icon in the middle, as large as fits.
    icon: (w, h, name, metal = 'brass', share = .92) => {
        const s = Math.min(w, h) * share;
        return icon(name, (w - s) / 2, (h - s) / 2, s, metal);
    },
    empty: () => '',
    menuWall, cityGround, battleField, startMap, club,
    tile: (w, h, id, variant) => tile(id, variant),
    route: (w, h, name, colour) => route(name, colour),
    border: (w, h, name, colour) => borderPiece(name, colour),
    badge: (w, h) => {
        const [fill, def] = fade('#f0604a', '#a92a1c'), r = w / 2;
        return def + `<circle cx="${r}" cy="${r}" r="${r - 1}" fill="#12140c"/><circle cx="${r}" cy="${r}" r="${r - 4}" fill="${fill}"/>`;
    },
    spinner: (w) => Array.from({ length: 12 }, (_, i) => `<rect x="${w / 2 - 5}" y="6" width="10" height="30" rx="5" fill="${P.brass2}" ` +
        `opacity="${(.15 + i * .077).toFixed(2)}" transform="rotate(${i * 30} ${w / 2} ${w / 2})"/>`).join(''),
    // Says where to touch next; its tip is the middle of the lower edge.
    pointer: (w, h) => {
        const [fill, def] = fade(P.brass3, P.brass1), m = w / 2;
        return def + path(`M${m} ${h - 6}L8 ${h * .5}H${m - 22}V8H${m + 22}V${h * .5}H${w - 8}Z`, fill,
            `stroke="${P.ink}" stroke-width="7" stroke-linejoin="round"`) + stroke(`M${m - 14} 16V${h * .5 + 8}H28`, '#fff', 4, 'opacity=".6"');
    }
};

// What lies beside the pictures: places of frames, animations, particles.
export const files = () => ({});
