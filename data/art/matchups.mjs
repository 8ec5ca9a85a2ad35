// The chart of the factory and the wall: what each unit of a side does to each of the enemy's.
import { fileURLToPath } from 'node:url';
import { readRows } from '../tools/rows.mjs';
import { P, rect, text } from './kit.mjs';
import { figure } from './figures.mjs';

const damage = readRows(fileURLToPath(new URL('../tables/army_buff.txt', import.meta.url)));
const groundOf = percent => (percent >= 130 ? '#3f7a2e' : percent <= 60 ? '#6e2a20' : P.olive1);

export const matchups = (w, h, side) => {
    const [left, top] = [40, 100];
    const [wide, high] = [(w - 2 * left) / (damage.length + 1), (h - top - 28) / (damage.length + 1)];
    const cell = (column, row, body) => `<g transform="translate(${left + column * wide} ${top + row * high})">${body}</g>`;
    const sign = (kind, side) => figure(wide - 8, high - 6, kind, side);
    const share = percent =>
        rect(2, 2, wide - 4, high - 4, groundOf(percent), 6) + text(String(percent), wide / 2, high * 0.7, 34, { edge: 0 });
    return (
        rect(2, 2, w - 4, h - 4, P.olive0, 20, `stroke="${P.brass1}" stroke-width="3"`) +
        text('Damage in percent: our units at the left against the enemy above', w / 2, 68, 44, { colour: '#ffe9ad', room: w }) +
        damage
            .map(
                (ours, i) =>
                    cell(0, i + 1, sign(ours.class, side)) +
                    cell(i + 1, 0, sign(ours.class, 3 - side)) +
                    damage.map((theirs, j) => cell(j + 1, i + 1, share(ours[theirs.class]))).join('')
            )
            .join('')
    );
};
