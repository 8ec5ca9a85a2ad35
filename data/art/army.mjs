// Units, guns and buildings.
import { P, icon, path, stroke, rect, fade, text } from './kit.mjs';
import { figure } from './figures.mjs';

// In lists: the figure of the battle line, or the sign of a defence.
const signs = { 315: 'bunker', 316: 'cannon', 317: 'anti-aircraft-gun' };
const metals = { 1: ['#c9cba0', '#7a8050'], 2: ['#d3dade', '#6f7d85'] };
export const unit = (w, h, kind, side, share = 0.92) => {
    if (!signs[kind]) return figure(w, h, kind, side);
    const s = Math.min(w, h) * share;
    return icon(signs[kind], (w - s) / 2, (h - s) / 2, s, metals[side]);
};

// The defences of a city. They shoot to the left; 'angle' turns the barrel, 45 down and 315 up.
export const defence = (w, h, kind, angle) => {
    const stone = fade('#b5b090', '#6b6752');
    const steel = fade('#aab3b6', '#4a565d');
    const edge = `stroke="${P.ink}" stroke-width="5" stroke-linejoin="round"`;
    const turn = -(angle > 180 ? angle - 360 : +angle);
    const barrel = (x, y, body) => `<g transform="rotate(${turn} ${x} ${y})">${body}</g>`;
    const tube = (x, y, length, size) =>
        rect(x - length, y - size / 2, length, size, steel, 2, edge) +
        rect(x - length - 8, y - size / 2 - 3, 14, size + 6, steel, 2, edge);
    const shapes = {
        1: () =>
            barrel(74, 84, tube(74, 84, 60, 13)) +
            path('M26 136L40 66Q80 42 122 60L138 136Z', stone, edge) +
            path('M44 78L102 72V92L42 96Z', '#23271a', edge) +
            stroke('M32 118H134M60 98V116M100 94V116M80 120V134', '#55523f', 3),
        2: () =>
            path('M92 126L146 136H104Z', steel, edge) +
            barrel(92, 92, tube(92, 92, 84, 12)) +
            path('M74 62L96 56V116L74 112Z', stone, edge) +
            `<circle cx="96" cy="114" r="24" fill="${steel}" ${edge}/><circle cx="96" cy="114" r="8" fill="${P.ink}"/>`,
        3: () =>
            path('M46 136L70 104H100L124 136Z', steel, edge) +
            barrel(86, 82, tube(86, 74, 72, 9) + tube(86, 92, 72, 9) + rect(72, 62, 34, 40, stone, 5, edge)) +
            `<circle cx="86" cy="104" r="12" fill="${stone}" ${edge}/>`
    };
    return shapes[kind]();
};

const houses = {
    101: ['capitol', '#5c7f4e'],
    102: ['family-house', '#a65a42'],
    103: ['military-fort', '#5c7f4e'],
    104: ['beer-stein', '#8a5a42'],
    105: ['factory', '#8a5a42'],
    106: ['shop', '#7a8f4c'],
    107: ['microscope', '#4c7796'],
    108: ['hospital', '#c2bfae'],
    109: ['vertical-banner', '#8a4438'],
    110: ['control-tower', '#4c6a86'],
    111: ['steam-locomotive', '#6b6252'],
    112: ['anchor', '#3f6b80'],
    114: ['warehouse', '#8f7a4c'],
    115: ['barn', '#a98a3c'],
    116: ['melting-metal', '#7e4638'],
    117: ['refinery', '#56627c'],
    118: ['metal-disc', '#4f6d80']
};
const lot = '#6f6c57';
const edge = '#2a2b20';
const windows = (x, y, slope, lit) =>
    path(`M${x} ${y}l10 ${5 * slope}v-12l-10 ${-5 * slope}Z`, lit ? '#f0d683' : '#3f3a28');

// A house on its diamond lot, 240 x 240: more floors with every stage.
const house = (id, stage) => {
    const [sign, roof] = houses[id];
    const floors = { 1: 1, 5: 2, 10: 3 }[stage];
    const z = 6 + 27 * floors;
    const front = fade('#b3a67c', '#857b5a');
    const shade = fade('#857b5a', '#5c543d');
    const tiles = fade(roof, roof);
    let out =
        path('M120 238L4 180L120 122L236 180Z', lot, `stroke="${edge}" stroke-width="4"`) +
        path('M120 228L24 180L120 132L216 180Z', 'none', 'stroke="#8d8970" stroke-width="2"') +
        path('M150 226L222 190L206 182L134 218Z', '#000', 'opacity=".18"') +
        path(
            `M120 218L40 178V${178 - z}L120 ${218 - z}Z`,
            front,
            `stroke="${edge}" stroke-width="3" stroke-linejoin="round"`
        ) +
        path(
            `M120 218L200 178V${178 - z}L120 ${218 - z}Z`,
            shade,
            `stroke="${edge}" stroke-width="3" stroke-linejoin="round"`
        );
    for (let f = 0; f < floors; f++)
        for (let k = 0; k < 4; k++) {
            const y = 176 - f * 27 + k * 8.5;
            out +=
                windows(50 + k * 17, y, 1, (k * 7 + f * 3 + +id) % 4) +
                windows(180 - k * 17, y + 5, -1, (k * 5 + f + +id) % 5 == 0);
        }
    const top = (grow, drop) =>
        `M120 ${218 - z + grow / 2 + drop}L${40 - grow} ${178 - z + drop}L120 ${138 - z - grow / 2 + drop}L${200 + grow} ${178 - z + drop}Z`;
    return (
        out +
        path(top(6, 4), edge) +
        path(top(5, 0), tiles, `stroke="${edge}" stroke-width="3" stroke-linejoin="round"`) +
        path(top(-14, 0), '#fff', 'opacity=".1"') +
        icon(sign, 72, 108 - z, 96)
    );
};

// A stretch of the city wall with its gate, 480 x 240; it rises to the right.
const wall = stage => {
    const z = { 1: 34, 5: 46, 10: 58 }[stage];
    const front = fade('#a8a07c', '#6b654c');
    const top = fade('#c7bf98', '#a8a07c');
    const line = `stroke="${edge}" stroke-width="3" stroke-linejoin="round"`;
    const run = (x, y, length) =>
        path(`M${x} ${y}l${length} ${-length / 2}v${-z}l${-length} ${length / 2}Z`, front, line) +
        path(`M${x} ${y - z}l${length} ${-length / 2}l-16 -8l${-length} ${length / 2}Z`, top, line) +
        Array.from({ length: Math.floor(length / 26) }, (_, i) =>
            path(`M${x + 4 + i * 26} ${y - z - 2 - i * 13}l14 -7v-11l-14 7Z`, top, line)
        ).join('');
    const tower = (x, y) =>
        path(`M${x} ${y}l-30 -15v${-z - 34}l30 15Z`, front, line) +
        path(`M${x} ${y}l30 -15v${-z - 34}l-30 15Z`, '#5c573f', line) +
        path(`M${x} ${y - z - 34}l-34 -17l34 -17l34 17Z`, top, line);
    return (
        run(290, 129, 108) +
        tower(284, 146) +
        path(`M222 176l40 -20v${-z * 0.8}q-20 -8 -40 20Z`, '#2a2b20', line) +
        run(80, 234, 116) +
        tower(206, 185)
    );
};

export const building = (w, h, id, stage) =>
    id == 113
        ? w == 480
            ? wall(stage)
            : `<g transform="translate(0,60) scale(.5)">${wall(stage)}</g>`
        : house(id, stage);

export const scaffold = step => {
    const rows = [1, 2, 3, 4, 5][step - 1];
    const post = (x, foot) =>
        stroke(`M${x} ${foot}V${foot - 24 - rows * 24}`, P.ink, 11) +
        stroke(`M${x} ${foot}V${foot - 24 - rows * 24}`, '#b98a4a', 6);
    const beam = (d, wide = 6) => stroke(d, P.ink, wide + 5) + stroke(d, '#cf9f5a', wide);
    let out = '';
    for (let r = 0; r < rows; r++) {
        const y = 186 - r * 26;
        out +=
            beam(`M28 ${y}L120 ${y + 46}L212 ${y}`) +
            (r ? beam(`M28 ${y + 26}L74 ${y + 23}M120 ${y + 72}L166 ${y + 23}`, 4) : '');
    }
    return (
        [
            [28, 190],
            [74, 213],
            [120, 236],
            [166, 213],
            [212, 190]
        ]
            .map(p => post(...p))
            .join('') + out
    );
};

export const levelBadge = (w, h, level) =>
    `<circle cx="${w / 2}" cy="${h / 2}" r="${w / 2 - 1}" fill="${P.ink}"/><circle cx="${w / 2}" cy="${h / 2}" r="${w / 2 - 4}" fill="#2e3321" stroke="${P.brass1}" stroke-width="2"/>` +
    text(String(level), w / 2, h * 0.7, w * 0.58, { colour: '#fff3cf', room: w - 4, edge: 1.5 });

// Shoulder boards of the twelve ranks: bars, then stars, then laurel and stars.
export const shoulder = (w, h, side, rank) => {
    const cloth = side == 2 ? fade('#6b7578', '#3b4243') : fade('#7d8450', '#474824');
    const metal = rank > 6 ? 'gold' : 'silver';
    const bar = metal == 'gold' ? fade('#ffdf6b', '#b8801c') : fade('#f4f7f8', '#9aa5ab');
    const n = ((rank - 1) % 3) + 1;
    const tier = Math.floor((rank - 1) / 3);
    const band = (y, high) => rect(30, y, 40, high, bar, 2, `stroke="${P.ink}" stroke-width="2.5"`);
    const marks =
        tier == 0
            ? Array.from({ length: n }, (_, i) => band(70 - i * 16, 9)).join('')
            : Array.from({ length: n }, (_, i) =>
                  icon('round-star', 38, 68 - 10 * (tier - 1) - i * (tier > 2 ? 16 : 19), 24, metal, {
                      outline: 50
                  })
              ).join('') +
              [82, 72]
                  .slice(0, tier - 1)
                  .map(y => band(y, 6))
                  .join('');
    return (
        path(
            'M22 94V20Q50 2 78 20V94Z',
            cloth,
            `stroke="${P.ink}" stroke-width="5" stroke-linejoin="round"`
        ) +
        path(
            'M28 88V24Q50 10 72 24V88Z',
            'none',
            `stroke="${side == 2 ? P.steel2 : P.brass1}" stroke-width="2"`
        ) +
        (tier ? '' : `<circle cx="50" cy="22" r="6" fill="${bar}" stroke="${P.ink}" stroke-width="2"/>`) +
        marks
    );
};
