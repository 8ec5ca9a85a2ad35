// Reads pictures.txt: one line a picture, or a family of them.
import { readData } from './kit.mjs';

// "a{1..3}" = a1 a2 a3; "{x:sun,y:rain}" = x and y, where $1 in the arguments becomes sun and rain.
const choices = group =>
    group.split(',').flatMap(item => {
        const [, from, to] = item.match(/^(\d+)\.\.(\d+)$/) || [];
        if (!from) {
            const [name, value = name] = item.split(':');
            return [[name, value]];
        }
        return Array.from({ length: to - from + 1 }, (_, i) => {
            const n = String(+from + i).padStart(from.length, '0');
            return [n, n];
        });
    });
const expand = (name, values = []) => {
    const group = name.match(/\{(.*?)\}/);
    if (!group) return [[name, values]];
    return choices(group[1]).flatMap(([text, value]) =>
        expand(name.replace(group[0], text), [...values, value])
    );
};

export const pictureList = () =>
    readData('pictures.txt')
        .split('\n')
        .filter(l => l.trim() && !l.startsWith('# '))
        .flatMap(line => {
            const [names, w, h, template, ...args] = line.match(/"[^"]*"|\S+/g);
            return expand(names).map(([name, values]) => ({
                name,
                w: +w,
                h: +h,
                template,
                args: args.map(a => a.replace(/^"|"$/g, '').replace(/\$(\d)/g, (_, n) => values[n - 1]))
            }));
        });
