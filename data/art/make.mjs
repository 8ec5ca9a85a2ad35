// node make.mjs PACKAGE: draws every picture of pictures.txt into the package.
import { step } from './render.mjs';

await step(
    'art',
    process.argv[2],
    ['art', 'map', 'tables/army_buff.txt', 'tables/battle.txt', 'tables/military_web.txt', 'tools/rows.mjs'],
    async () => {
        const { draw, files } = await import('./art.mjs');
        const { svg } = await import('./kit.mjs');
        const { pictureList } = await import('./list.mjs');
        const pictures = {};
        const faults = [];
        for (const { name, w, h, template, args } of pictureList())
            try {
                if (pictures[name]) throw Error('named twice');
                if (!draw[template]) throw Error(`no template "${template}"`);
                pictures[name] = { w, h, svg: svg(w, h, draw[template](w, h, ...args)) };
            } catch (e) {
                faults.push(`${name}: ${e.message}`);
            }
        return { pictures, faults, files: files() };
    }
);
