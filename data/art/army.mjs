// Guns and badges.
import { P, icon, path, stroke, rect, fade, text } from './kit.mjs';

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
