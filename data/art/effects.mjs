// Battle animations, drawn frame by frame on one sheet, and the particle files.
import { P, path, glow, dice, round, stroke, part, readData } from './kit.mjs';

const frames = 8;
const size = 128;
const puff = (x, y, r, colour, opacity) =>
    `<circle cx="${round(x)}" cy="${round(y)}" r="${round(Math.max(r, 0.1))}" fill="${colour}" opacity="${round(opacity * 10) / 10}"/>`;
const cloudOf = (roll, n, x, y, spread, r, colours, opacity) =>
    Array.from({ length: n }, () =>
        puff(
            x + (roll() - 0.5) * spread,
            y + (roll() - 0.5) * spread,
            r * (0.5 + roll() * 0.6),
            colours[Math.floor(roll() * colours.length)],
            opacity
        )
    ).join('');
const fire = ['#ffe9ad', '#ffc04a', '#f07a2a', '#c43c1c'];
const smoke = ['#4a4a42', '#6b6a5e', '#2f2f2a'];
const dust = ['#c2ad7a', '#a8946a', '#d8c79a'];
const foam = ['#e8f4f6', '#b5d3da', '#7fa9b5'];
const star = (x, y, r, colour) =>
    path(
        Array.from({ length: 16 }, (_, i) => {
            const a = (i * Math.PI) / 8;
            const q = i % 2 ? r * 0.45 : r;
            return `${i ? 'L' : 'M'}${round(x + q * Math.cos(a))} ${round(y + q * Math.sin(a))}`;
        }).join('') + 'Z',
        colour
    );
const parts = (roll, t, n, reach, colour) =>
    Array.from({ length: n }, () => {
        const a = roll() * 6.28;
        const r = reach * t * (0.5 + roll() * 0.5);
        return `<rect x="${round(64 + r * Math.cos(a))}" y="${round(64 + r * Math.sin(a) + t * t * 22)}" width="7" height="4" fill="${colour}" opacity="${round((1 - t * 0.8) * 10) / 10}" transform="rotate(${round(roll() * 180)} 64 64)"/>`;
    }).join('');

// Each draws the moment t, 0 to 1, in a square of 128 whose centre is the place of the effect; the unit faces right.
const burst = (roll, t, r) =>
    (t < 0.6 ? star(64, 64, r * (0.5 + t), '#ffe9ad') + star(64, 64, r * (0.35 + t * 0.8), '#ffc04a') : '') +
    cloudOf(
        roll,
        12,
        64,
        64 - t * 12,
        20 + r * t * 1.5,
        r * (0.3 + t * 0.4) * (1.15 - t * 0.5),
        t < 0.45 ? fire : smoke,
        1 - t * 0.85
    );
const animations = {
    lujunyidong: (r, t) =>
        cloudOf(r, 7, 40 - t * 26, 96 - t * 8, 26 + t * 16, 9 + t * 9, dust, 0.75 - t * 0.7),
    kongjunyidong: (r, t) =>
        [0, 1, 2]
            .map(i =>
                stroke(
                    `M${60 - t * 40} ${52 + i * 12}H${round(24 - t * 20 + i * 6)}`,
                    '#fff',
                    3,
                    `opacity="${round((0.7 - t * 0.6) * 10) / 10}"`
                )
            )
            .join(''),
    haijunyidong: (r, t) =>
        stroke(
            `M${100 - t * 20} 100Q${64 - t * 20} ${104 + t * 10} ${20 - t * 10} ${98 + t * 8}`,
            '#e8f4f6',
            5 - t * 3,
            `opacity="${round((0.9 - t * 0.7) * 10) / 10}"`
        ) + cloudOf(r, 6, 100 - t * 30, 98, 22 + t * 12, 7 - t * 3, foam, 0.8 - t * 0.7),
    lujunpaoji: (r, t) =>
        (t < 0.4 ? star(92, 60, 24 - t * 20, '#ffe9ad') + star(96, 60, 14, '#ffc04a') : '') +
        cloudOf(
            r,
            8,
            94 + t * 22,
            60 - t * 16,
            14 + t * 26,
            8 + t * 10,
            t < 0.3 ? fire : smoke,
            0.95 - t * 0.85
        ),
    kongjunqiangji: (r, t) =>
        [52, 68]
            .map(
                y =>
                    stroke(`M${round(34 + t * 70)} ${y}h22`, '#ffe28a', 5) +
                    stroke(`M${round(40 + t * 70)} ${y}h12`, '#fff', 2)
            )
            .join('') + (Math.round(t * 7) % 2 ? star(38, 60, 13, '#ffc04a') : ''),
    haijunpaoji: (r, t) =>
        [34, 64, 94]
            .map((x, i) => {
                const q = Math.max(0, Math.min(1, t * 1.6 - i * 0.2));
                return q > 0
                    ? (q < 0.4 ? star(x, 50, 18, '#ffe9ad') : '') +
                          cloudOf(
                              r,
                              5,
                              x + q * 16,
                              48 - q * 16,
                              12 + q * 18,
                              7 + q * 7,
                              q < 0.3 ? fire : smoke,
                              0.9 - q * 0.8
                          )
                    : '';
            })
            .join(''),
    beiqiangji: (r, t) =>
        Array.from({ length: 7 }, (_, i) => {
            const x = 26 + r() * 76;
            const y = 46 + r() * 44;
            const q = (t * 8 - i) / 3;
            return q > 0 && q < 1
                ? star(x, y, 10 * (1 - q) + 3, '#ffe28a') +
                      puff(x, y - q * 12, 4 + q * 5, '#c2ad7a', 0.7 - q * 0.6)
                : '';
        }).join(''),
    beihongzha: (r, t) => burst(r, t, 52),
    beipaoji: (r, t) => burst(r, t, 38),
    xiaomielujun: (r, t) =>
        cloudOf(r, 9, 64, 62 - t * 24, 30 + t * 20, 12 + t * 8, smoke, 0.9 - t * 0.4) +
        cloudOf(r, 9, 64, 84, 44, 11 * (1.1 - t * 0.6), fire, 0.95 - t * 0.5) +
        parts(r, t, 6, 44, P.ink),
    xiaomiekongjun: (r, t) => burst(r, t, 40) + parts(r, t, 12, 60, '#4a565d'),
    xiaomiehaijun: (r, t) =>
        path(
            `M${52 - t * 6} 104Q${56} ${round(104 - Math.sin(t * 3.1) * 92)} 64 ${round(100 - Math.sin(t * 3.1) * 94)}Q72 ${round(104 - Math.sin(t * 3.1) * 92)} ${76 + t * 6} 104Z`,
            '#cfe6ec',
            'opacity=".9"'
        ) +
        cloudOf(r, 10, 64, 104, 60 + t * 30, 9, foam, 0.9 - t * 0.5) +
        cloudOf(r, 6, 64, 92 - t * 20, 40, 9 + t * 7, t < 0.5 ? fire : smoke, 0.8 - t * 0.5)
};
const names = Object.keys(animations);
const frameName = (name, i) => `${name}${i + 1}.png`;

export const effectSheet = () =>
    names
        .map((name, column) =>
            Array.from({ length: frames }, (_, i) =>
                part(
                    column * size,
                    i * size,
                    size,
                    size,
                    '0 0 128 128',
                    animations[name](dice(column * 50 + 3), i / (frames - 1))
                )
            ).join('')
        )
        .join('');

export const effectFiles = () => {
    const text = data => JSON.stringify(data, null, 1);
    const cells = names.flatMap((name, column) =>
        Array.from({ length: frames }, (_, i) => [frameName(name, i), [column * size, i * size, size, size]])
    );
    const particles = JSON.parse(readData('particles.json'));
    return {
        'fight_animation0.plist': text({
            texture: 'fight_animation0.png',
            frames: Object.fromEntries(cells)
        }),
        'fight_animation.plist': text(
            Object.fromEntries(
                names.map(name => [
                    name,
                    { delay: 0.06, frames: Array.from({ length: frames }, (_, i) => frameName(name, i)) }
                ])
            )
        ),
        ...Object.fromEntries(
            Object.entries(particles).map(([name, values]) => [name + '.plist', text(values)])
        )
    };
};
