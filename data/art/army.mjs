// Guns and badges.
import { P, icon, path, stroke, rect, fade, text } from './kit.mjs';

// The defences of a city. They shoot to the left; 'angle' turns the barrel, 45 down and 315 up.
export const defence = (w, h, kind, angle) => {
    const stone = fade('#cfc9a6', '#7d7860');
    const steel = fade('#b9c2c5', '#4a565d');
    const edge = `stroke="${P.ink}" stroke-width="4" stroke-linejoin="round"`;
    const disc = (x, y, r, fill) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${edge}/>`;
    const tube = (y, from, size) =>
        rect(from + 6, y - size / 2, 74 - from, size, steel, 2, edge) + rect(from, y - size / 2 - 3, 14, size + 6, steel, 2, edge);
    const shapes = {
        1: () =>
            tube(80, 14, 11) +
            path('M42 62L62 42H98L118 62V98L98 118H62L42 98Z', stone, edge) +
            rect(42, 66, 12, 28, '#23271a', 2) +
            disc(84, 80, 15, steel) +
            stroke('M76 80H92', P.ink, 4),
        2: () =>
            stroke('M88 80L128 54M88 80L128 106', P.ink, 13) +
            stroke('M88 80L128 54M88 80L128 106', '#7d888d', 6) +
            rect(62, 42, 38, 14, '#33362c', 5, edge) +
            rect(62, 104, 38, 14, '#33362c', 5, edge) +
            tube(80, 3, 11) +
            path('M68 50L52 66V94L68 110L76 106L64 90V70L76 54Z', stone, edge) +
            rect(70, 69, 36, 22, steel, 4, edge),
        3: () =>
            disc(80, 80, 34, stone) +
            tube(69, 6, 8) +
            tube(91, 6, 8) +
            rect(60, 58, 46, 44, steel, 7, edge) +
            stroke('M72 70H96M72 80H96M72 90H96', P.ink, 3)
    };
    return `<g transform="rotate(${-angle} 80 80)">${shapes[kind]()}</g>`;
};

// The pit that it stands in: a ring of sandbags.
export const emplacement = (w, h) =>
    `<circle cx="${w / 2}" cy="${h / 2}" r="62" fill="#4a4636"/>` +
    Array.from({ length: 14 }, (_, i) =>
        rect(w / 2 - 15, h / 2 - 74, 30, 18, i % 2 ? '#c2b27c' : '#b3a26c', 8,
            `stroke="${P.ink}" stroke-width="3" transform="rotate(${(i * 360) / 14} ${w / 2} ${h / 2})"`)
    ).join('');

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
