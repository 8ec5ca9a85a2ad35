// The large grounds that fill the screen.
import { P, fade, glow, rect } from './kit.mjs';
import { sheet } from './earth.mjs';

export const menuWall = (w, h) => {
    const [wall, a] = fade('#2c3220', '#1d2116', '#15180f'), [lamp, b] = glow(['#c9b26a', .17], ['#c9b26a', 0]);
    const map = sheet(w, h, 14, 50, 13);
    return a + b + rect(0, 0, w, h, wall) + map.fill('#4a5230', 'opacity=".28"') + map.grid(5, '#a7ab7c', 1, 'opacity=".08"') +
        map.shore('#a7ab7c', 1.2, 'opacity=".3"') + `<ellipse cx="${w / 2}" cy="0" rx="${w * .62}" ry="${h * .7}" fill="${lamp}"/>`;
};
