// What stands behind the introduction: the town on the night of the sirens, and the room where its commander waits.
import { P, fade, glow, icon, rect, path, stroke, dice, round, part, blurred } from './kit.mjs';
import { sheet } from './earth.mjs';
import { attack } from './scenes.mjs';
import { times } from './iso.mjs';

const oval = (x, y, rx, ry, fill, more = '') =>
    `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}" fill="${fill}" ${more}/>`;
const inked = `stroke="${P.ink}" stroke-width="5" stroke-linejoin="round"`;

// A row of gables, spires and chimneys against the sky; few windows are lit.
const skyline = (roll, w, foot, size, colour, lit) => {
    let drawn = '';
    for (let x = -30; x < w; ) {
        const kind = roll();
        const wide = round((kind < 0.14 ? 44 : 70 + roll() * 60) * size);
        const high = round((kind < 0.14 ? 170 : 60 + roll() * 60) * size);
        const rise = round(kind < 0.14 ? 110 * size : wide * (0.25 + roll() * 0.3));
        drawn += path(`M${x} ${foot + 200}V${foot - high}l${wide / 2} ${-rise}l${wide / 2} ${rise}V${foot + 200}Z`, colour);
        if (kind > 0.5) drawn += rect(x + wide * 0.68, foot - high - rise, 11 * size, rise, colour);
        for (let wx = x + 13 * size; wx < x + wide - 20 * size; wx += 25 * size)
            for (let wy = foot - high + 14 * size; wy < foot - 20 * size; wy += 34 * size)
                if (roll() < lit) drawn += rect(round(wx), round(wy), 10 * size, 16 * size, '#f0c35a', 1);
        x = round(x + wide - 2);
    }
    return drawn;
};

export const nightTown = (w, h) => {
    const roll = dice(8);
    const searchlight = (x, to) =>
        path(`M${x} ${h - 200}L${to - 110} 0H${to + 110}Z`, fade(['#cfe0ea', 0.02], ['#cfe0ea', 0.2]));
    const bomber = ([x, y, s]) => icon('airplane', x, y, s, ['#05080d', '#05080d'], { outline: 0 });
    return (
        rect(0, 0, w, h, fade('#090e18', '#14202f', '#2a3644', '#7a4a32')) +
        times(150, () => oval(roll() * w, roll() * h * 0.6, 1.4, 1.4, '#fff', `opacity="${round(0.15 + roll() * 0.5)}"`)) +
        oval(1680, 150, 170, 170, glow(['#e8e6cf', 0.3], ['#e8e6cf', 0])) +
        oval(1680, 150, 52, 52, '#e8e6cf') +
        oval(420, h - 230, 620, 260, glow(['#ff8a3a', 0.5], ['#ff8a3a', 0])) +
        blurred(6, searchlight(330, 120) + searchlight(760, 420) + searchlight(1420, 1800)) +
        [[110, 150, 96], [230, 90, 76], [270, 210, 64], [1600, 120, 84]].map(bomber).join('') +
        skyline(roll, w, h - 190, 0.7, '#232a35', 0.05) +
        skyline(roll, w, h - 100, 1, '#141a23', 0.13) +
        skyline(roll, w, h + 20, 1.4, '#080b10', 0.16)
    );
};

export const warRoom = (w, h) => {
    const wood = fade('#8a5f34', '#4f341d');
    const map = sheet(900, 480, 14, 51, 15);
    const wallMap =
        rect(0, 0, 900, 480, '#6f8f94') +
        map.fill(P.paper) +
        map.shore(P.brown, 2) +
        map.grid(10, P.brown, 1, 'opacity=".3"') +
        attack([[760, 170], [660, 200], [560, 230]], '#b0432f', 14) +
        attack([[170, 300], [260, 270], [360, 270]], '#4f8ab0', 14);
    const window = x =>
        part(x, 130, 270, 420, `${x / 1.3} 330 482 750`, nightTown(1920, 1080)) +
        stroke(`M${x + 135} 130v420M${x} 270h270M${x} 410h270`, '#3a2a1a', 10) +
        rect(x, 130, 270, 420, 'none', 4, 'stroke="#5a3d22" stroke-width="20"') +
        rect(x - 26, 552, 322, 22, wood, 4, inked);
    const paper = (x, turn) => rect(x, 838, 230, 80, P.paper, 2, `${inked} transform="rotate(${turn} ${x} 870)"`);
    return (
        rect(0, 0, w, h, fade('#2c3220', '#454c31', '#2c3220')) +
        rect(0, 660, w, h - 660, '#33261a') +
        times(12, i => rect(i * 160 + 16, 694, 128, 200, 'none', 4, 'stroke="#1c140d" stroke-width="5"')) +
        rect(-10, 646, w + 20, 22, wood, 0, inked) +
        window(110) +
        window(w - 380) +
        rect(490, 100, 940, 520, wood, 8, inked) +
        part(510, 120, 900, 480, '0 0 900 480', wallMap) +
        path(`M200 810H${w - 200}L${w - 40} 990H40Z`, fade('#7a5230', '#a87a46'), inked) +
        rect(40, 990, w - 80, 100, '#4f341d', 0, inked) +
        paper(430, -5) +
        paper(1230, 4) +
        icon('binoculars', 250, 790, 150, 'iron') +
        icon('brodie-helmet', 1540, 770, 180, 'olive') +
        oval(w / 2, 330, 900, 560, glow(['#ffd98a', 0.2], ['#ffd98a', 0])) +
        oval(w / 2, h / 2, w * 0.75, h * 0.85, glow(['#000', 0], ['#000', 0.1], ['#000', 0.7]))
    );
};
