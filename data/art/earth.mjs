// The coast of Europe as a drawing: on walls, sheets and the start screen.
import { readData, stroke, path, round } from './kit.mjs';

export const coast = readData('../map/coast.txt')
    .trim()
    .split('\n')
    .filter(l => !l.startsWith('#'))
    .map(line => {
        let lon = 0;
        let lat = 0;
        return line.split(' ').map(step => {
            const [a, b] = step.split(',');
            return [(lon += +a) / 50, (lat += +b) / 50];
        });
    });

// A window on the earth: (lon, lat) in the middle of a w x h picture, 'zoom' pixels a degree of latitude.
export const sheet = (w, h, lon, lat, zoom) => {
    const squeeze = Math.cos((lat * Math.PI) / 180);
    const at = (a, b) => [round(w / 2 + (a - lon) * zoom * squeeze), round(h / 2 - (b - lat) * zoom)];
    const seen = ring => {
        const xs = ring.map(p => p[0]);
        const ys = ring.map(p => p[1]);
        return (
            Math.max(...xs) > -40 &&
            Math.min(...xs) < w + 40 &&
            Math.max(...ys) > -40 &&
            Math.min(...ys) < h + 40
        );
    };
    const land = coast
        .map(ring => ring.map(p => at(...p)))
        .filter(seen)
        .map(ring => `M${ring.join('L')}Z`)
        .join('');
    const lines = step => {
        let d = '';
        for (let a = -45; a <= 85; a += step) {
            const [x] = at(a, 0);
            if (x > 0 && x < w) d += `M${x} 0V${h}`;
        }
        for (let b = 20; b <= 82; b += step) {
            const [, y] = at(0, b);
            if (y > 0 && y < h) d += `M0 ${y}H${w}`;
        }
        return d;
    };
    return {
        at,
        land,
        fill: (colour, more) => path(land, colour, 'fill-rule="evenodd" ' + (more || '')),
        shore: (colour, width, more) => stroke(land, colour, width, more),
        grid: (step, colour, width, more) => stroke(lines(step), colour, width, more)
    };
};
