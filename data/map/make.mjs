// node make.mjs PACKAGE: the map files, the tile library, the region pictures and the tables that come out of the map.
import { step } from '../art/render.mjs';

await step('map', process.argv[2], ['map', 'art', 'tools'], async () => {
    const { N, europe, newcomers, variant } = await import('./world.mjs');
    const { pictureList } = await import('../art/list.mjs');
    const { packed } = await import('../tools/pack.mjs');
    const { regionPictures } = await import('./regions.mjs');

    const ints = values => Buffer.from(Int32Array.from(values).buffer);
    const text = words => Buffer.concat([ints([Buffer.byteLength(words)]), Buffer.from(words)]);
    const count = (list, record) => [ints([list.length]), ...list.flatMap(record)];

    // Every picture "scene/tile_ID_VARIANT" is an entry of the library.
    const library = {};
    for (const { name } of pictureList()) {
        const [, id, index] = name.match(/^scene\/tile_(\d+)_(\d+)$/) || [];
        if (id) (library[id] ??= [])[index] = `tile_${id}_${index}.png`;
    }
    // Meadows with a beach are of a kind of their own, so that none is drawn by lot where a city is lost.
    const kind = (id, index) => (id == 4 && index > 5 ? 3 : 1);
    const libraryFile = Buffer.concat([
        ints([1, 1]),
        ...count(Object.entries(library), ([id, sheets]) => [
            ints([id]),
            ...count([...sheets.entries()], ([index, sheet]) => [text(sheet), ints([0, kind(id, index), 0])])
        ])
    ]);

    // Cells column by column. Overlay 1 is in no library: it draws nothing, but marks water for the mini-map and keeps
    // a cell whose ground is 0 from counting as empty.
    const cells = map => {
        const out = new Int32Array(4 + N * N * 11);
        out.set([1, 0, N, N]);
        let at = 4;
        for (let x = 0; x < N; x++)
            for (let y = 0; y < N; y++) {
                const i = x + y * N;
                const tile = map.tile[i];
                const shown = variant(map, i, library[tile].length);
                out.set(
                    [
                        map.block[i],
                        0,
                        0,
                        tile,
                        map.land[i] ? 0 : 1,
                        kind(tile, shown),
                        shown,
                        1,
                        0,
                        map.area[i],
                        map.level[i]
                    ],
                    at
                );
                at += 11;
            }
        return Buffer.from(out.buffer);
    };

    // What a group finds in a famous city of each size: items of the tables.
    const finds = { 1: [300501, 300401], 2: [300603, 300402], 3: [300302, 300603, 300128] };

    const map = europe();
    const { regions, cities, links } = map;
    const areas = new Int32Array(N * N * 2);
    for (let x = 0, at = 1; x < N; x++) for (let y = 0; y < N; y++, at += 2) areas[at] = map.area[x + y * N];
    const areaFile = Buffer.concat([
        Buffer.from(areas.buffer),
        ...count(regions, r => [ints([0]), text(r.name), ints([0])]),
        ...count(links, l => [
            text(l.areas.map(a => regions[a - 1].name).join(' - ')),
            ints([1, l.cell, l.areas.length, ...l.areas])
        ]),
        ...count(cities, c => [ints([c.cell]), text(c.name), ints([0, c.size, 0])])
    ]);

    const { pictures, corners } = regionPictures(map);
    return {
        pictures,
        files: {
            'ImageLibary.scl': libraryFile,
            'europe.scn': cells(map),
            'newbie.scn': cells(newcomers()),
            'europe_area.json': areaFile,
            'table/famouscity.bct': packed(
                cities.map((c, k) => ({
                    bid: c.cell,
                    cname: c.name,
                    iid: 50001 + k,
                    itemid: finds[c.size],
                    stype: c.size
                }))
            ),
            'table/langtable_cityname.bct': packed(cities.map(c => ({ id: c.name, value: c.name }))),
            'table/groupmap.bct': packed(
                regions.map((r, k) => ({ id: k + 1, ...corners[k], regionid: k + 1, open: 1, name: r.name }))
            )
        }
    };
});
