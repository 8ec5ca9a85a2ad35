// The buildings of a city, and the towns on the map. Each stands on a lot of 100 x 100; its parts are listed from the
// back to the front.
import { icon, path, stroke, rect } from './kit.mjs';
import {
    Storey,
    times,
    scene,
    onGround,
    onLeft,
    onRight,
    plot,
    field,
    door,
    arch,
    block,
    house,
    shed,
    gable,
    gambrel,
    vault,
    sawtooth,
    hip,
    cylinder,
    dome,
    heap,
    beam,
    lattice,
    smoke,
    flame,
    chimney,
    flag,
    tree
} from './iso.mjs';

const C = {
    lawn: '#86a152',
    paving: '#c4ba98',
    yard: '#8f8b7a',
    earth: '#ab9161',
    asphalt: '#5d5c55',
    water: '#4a88a5',
    white: '#f1ecda',
    stone: '#dccfa6',
    ochre: '#e2bb72',
    brick: '#b5654a',
    concrete: '#b4b09c',
    timber: '#b98a4f',
    tiles: '#bd5436',
    slate: '#5c6b7a',
    copper: '#5aa287',
    olive: '#6f7c42',
    steel: '#8b99a0',
    silver: '#d3dde2',
    iron: '#4a4e50',
    red: '#c8392b',
    blue: '#3f7fb5',
    gold: '#f0c24a',
    wheat: '#e0bc4e',
    glass: '#8fc9dc'
};

// ---- Fittings
const lot = colour => block([0, 0, -2], 100, 100, 2, '#8a8468', colour);
const crate = (place, colour = C.timber) =>
    block(place, 9, 9, 8, colour) +
    onLeft([place[0], place[1] + 9, place[2]], stroke('M0 0L9 8M0 8L9 0', '#5a4020', 0.8));
const drum = (place, colour) => cylinder(place, 3.5, 8, colour);
const storageTank = ([x, y], r, h, band = C.red) =>
    cylinder([x, y], r, h - 7, C.white) +
    cylinder([x, y, h - 7], r, 4, band) +
    cylinder([x, y, h - 3], r, 3, C.white);
const silo = ([x, y], r, h, colour, cap = colour) =>
    cylinder([x, y], r, h, colour) + dome([x, y, h], r, r * 0.8, cap);
const portico = ([x, y], w, h, roof, columns = 4) =>
    block([x - 2, y], w + 4, 15, 2, C.white) +
    onLeft([x + w / 2 - 4, y, 2], arch(8, 14)) +
    times(columns, i => cylinder([x + 2 + (i * (w - 4)) / (columns - 1), y + 9, 2], 2.2, h - 2, C.white)) +
    shed([x, y, h], w, 11, 3, C.white, gable(roof, w / 4));
const cross = s =>
    path(
        `M${-s} ${-s / 3}h${s * 2}v${s / 1.5}h${-s * 2}ZM${-s / 3} ${-s}h${s / 1.5}v${s * 2}h${-s / 1.5}Z`,
        C.red
    );
const clock = `<circle r="4.5" fill="#fff" stroke="#26261b"/>` + stroke('M0 3V0H2.4', '#26261b', 1);
const awning = ([x, y], w, colour) =>
    times(w / 5, i => onGround([x + i * 5, y, 13], path('M0 0H5L9 13H4Z', i % 2 ? C.white : colour)));
const parasol = ([x, y], colour) =>
    cylinder([x, y], 4, 4, C.timber) +
    beam(
        [
            [x, y, 4],
            [x, y, 12]
        ],
        C.white,
        0.6
    ) +
    heap([x, y, 12], 10, 7, colour);
const tent = ([x, y], colour) =>
    shed([x, y], 18, 20, 3, colour, gable(colour, 11)) +
    onLeft([x + 5, y + 20], path('M0 0L4 10L8 0Z', '#33301f'));
const sandbags = ([x, y], n) => times(n, i => block([x + i * 7, y], 7, 4, 4, '#cdb98a'));
const panzer = ([x, y]) =>
    block([x, y], 14, 21, 4, C.iron) +
    block([x + 1, y + 1, 4], 12, 19, 3, C.olive) +
    cylinder([x + 7, y + 9, 7], 6, 4, C.olive) +
    beam(
        [
            [x + 7, y + 13, 9],
            [x + 7, y + 27, 10]
        ],
        C.olive,
        1.6
    );
const lorry = ([x, y], colour) =>
    block([x + 1, y + 1], 22, 8, 3, C.iron) +
    block([x, y, 3], 16, 10, 10, colour) +
    block([x + 16, y, 3], 8, 10, 7, colour) +
    onRight([x + 24, y + 1.5, 6], rect(0, 0, 7, 3, C.glass));
const aircraft = ([x, y], colour) => {
    const shape = 'M17 0Q16-3 9-3L6-19H1L-1-3L-11-1.5L-13-7H-16V7H-13L-11 1.5L-1 3L1 19H6L9 3Q16 3 17 0Z';
    return (
        onGround([x + 1, y], path(shape, '#000', 'opacity=".3"')) +
        onGround(
            [x, y, 4],
            path(shape, colour, 'stroke="#26261b"') + times(2, i => rect(2, i * 24 - 14, 3.5, 4, C.red, 2))
        ) +
        onLeft([x - 16, y, 4], path('M0 0V7H2L6 0Z', colour, 'stroke="#26261b"')) +
        dome([x + 5, y, 5], 2.5, 3, C.glass)
    );
};
const track = y =>
    onGround(
        [1, y],
        rect(0, -2, 98, 16, '#6f6852') +
            times(16, i => rect(2 + i * 6, 0, 2.5, 12, '#43331f')) +
            stroke('M1 3H97M1 9H97', C.silver, 1.3)
    );
const wheels = (place, n, colour) =>
    onLeft(
        place,
        times(n, i => `<circle cx="${4 + i * 8}" cy="3.5" r="3.5" fill="${colour}" stroke="#26261b"/>`)
    );
const wagon = ([x, y], colour) =>
    shed([x, y, 4], 24, 11, 10, colour, vault(C.steel, 3, 'x')) + wheels([x, y + 11], 3, C.iron);
const locomotive = ([x, y]) =>
    house([x, y, 4], 11, 11, 15, '#3f6b45', C.iron) +
    shed([x + 11, y + 1, 4], 22, 9, 5, '#3a3f40', vault('#3f6b45', 5, 'x')) +
    cylinder([x + 28, y + 5, 13], 2.2, 8, C.iron, { top: 3.2 }) +
    wheels([x, y + 11], 4, C.red) +
    smoke([x + 28, y + 5, 21]);
const crane = ([x, y], h) =>
    lattice([x, y], 12, 6, h, C.gold) +
    block([x - 5, y - 5, h], 10, 10, 8, C.red) +
    beam(
        [
            [x, y - 10, h + 8],
            [x, y + 36, h + 20],
            [x, y, h + 19],
            [x, y - 10, h + 8]
        ],
        C.gold,
        1.4
    ) +
    beam(
        [
            [x, y + 36, h + 20],
            [x, y + 36, h - 4]
        ],
        C.iron,
        0.2
    );
export const ship = ([x, y], length) =>
    times(4, i =>
        onGround(
            [x, y, i * 2],
            path(
                `M0 2Q-4 9 0 16H${length - 18}Q${length - 6} 15 ${length} 9Q${length - 6} 3 ${length - 18} 2Z`,
                [C.red, C.iron, C.iron, '#b9b5a0'][i],
                'stroke="#26261b" stroke-width=".7"'
            )
        )
    ) +
    block([x + 8, y + 5, 6], length / 3, 8, 8, C.silver) +
    cylinder([x + 15, y + 9, 14], 3.5, 9, C.red, { lid: C.iron }) +
    block([x + length - 24, y + 6, 6], 7, 6, 4, C.steel) +
    beam(
        [
            [x + length - 18, y + 9, 9],
            [x + length - 8, y + 9, 11]
        ],
        C.steel,
        1
    );
const derrick = ([x, y], h) =>
    block([x - 11, y - 11], 22, 22, 3, C.iron) +
    lattice([x, y, 3], 18, 4, h, '#6b5236') +
    block([x - 3, y - 3, h + 3], 6, 6, 4, C.red);
const furnace = ([x, y], h) =>
    cylinder([x, y], 14, h * 0.4, '#7d5a48') +
    cylinder([x, y, h * 0.4], 15, h * 0.5, C.iron, { top: 8 }) +
    cylinder([x, y, h * 0.9], 8, h * 0.1, '#7d5a48', { lid: '#ff8a24' }) +
    flame([x, y, h]) +
    onLeft([x - 3, y + 10], arch(8, 11, '#ffa52e'));
const pylon = ([x, y], h) =>
    lattice([x, y], 11, 2, h, C.silver) +
    times(2, i =>
        beam(
            [
                [x - 5, y + 5, h - 5 - i * 8],
                [x + 5, y - 5, h - 5 - i * 8]
            ],
            C.silver,
            1
        )
    );
const barn = ([x, y], w, d, h) =>
    shed([x, y], w, d, h, '#b5402f', gambrel('#7d7668', w / 2)) +
    onLeft(
        [x + w / 2 - 7, y + d],
        rect(0, 0, 14, 13, '#7c2a20') +
            stroke('M0 0V13H14V0L0 13M0 0L14 13', C.white, 1.3) +
            rect(4.5, h + 3, 5, 5, C.white)
    );
const cottage = ([x, y], w, d, storeys, wall, roof, ridge) =>
    house([x, y], w, d, storeys * Storey + 2, wall, gable(roof, 13, ridge)) +
    block([x + w / 2 - 2, y + d / 2 - 2, storeys * Storey + 12], 4, 4, 8, C.brick) +
    onLeft([x + w / 2 - 3, y + d], door(6, 11));

// ---- The series of tables/buildings.txt. n is the stage: 0, 1 or 2.
const government = n => {
    const [h, r, neck, wing] = [[28, 30, 44][n], 15 + 3 * n, 6 + 6 * n, n * Storey + 2];
    const cupola = h + neck + r;
    return [
        lot(C.lawn),
        plot([36, 60], 28, 39, C.paving),
        n && house([4, 24], 24, 38, wing, C.stone, hip(C.copper, 9)),
        house([27, 18], 46, 48, h, C.stone, '#a99f80'),
        cylinder([50, 42, h], r, neck, C.white),
        n &&
            times(4, i =>
                onLeft([37 + i * 7.5, 55 - i * i * 0.9, h + 3], rect(0, 0, 2.5, neck - 6, C.slate))
            ),
        dome([50, 42, h + neck], r, r * 1.1, n == 2 ? C.gold : C.copper),
        cylinder([50, 42, cupola], 3, 5, C.white),
        flag([50, 42, cupola + 5], 15, C.red),
        n && house([73, 24], 23, 38, wing, C.stone, hip(C.copper, 9)),
        portico([32, 66], 36, 20 + 4 * n, C.copper, 5),
        tree([12, 84]),
        n < 1 && tree([88, 24]),
        tree([86, 84]),
        n > 1 && [cylinder([50, 91], 9, 3, C.white, { lid: C.water }), heap([50, 91, 3], 2, 8, C.glass)]
    ];
};
const dwelling = n => [
    lot(C.lawn),
    plot([42, 40], 10, 59, C.paving),
    cottage([8, 10], 34, 32, 1 + n, C.ochre, C.tiles, 'x'),
    n ? cottage([54, 10], 36, 34, 1 + n, C.brick, C.slate, 'y') : tree([70, 22], 10),
    n
        ? cottage([8, 58], 30, 32, n, C.white, C.tiles, 'y')
        : [field([8, 58], 28, 32, '#7a8f3c'), tree([14, 90])],
    cottage([58, 56], 30, 30, n > 1 ? 2 : 1, n > 1 ? C.ochre : C.white, C.tiles, n ? 'x' : 'y'),
    tree([93, 93], 5)
];
const headquarters = n => [
    lot(C.earth),
    lattice([14, 14], 13, 2, 56 + 20 * n, C.silver),
    house([26, 12], 62, 36, 17 + Storey * n, '#9aa070', '#59623a'),
    house([44, 30], 26, 26, 30 + Storey * n, '#a9ae80', hip(C.olive, 10)),
    onLeft([52, 56], arch(10, 14)),
    flag([57, 43, 40 + Storey * n], 18, C.red),
    tent([6, 50], '#8a9455'),
    n && tent([8, 75], '#8a9455'),
    n > 1 ? panzer([76, 58]) : lorry([68, 66], C.olive),
    sandbags([32, 92], 2),
    sandbags([62, 92], 5)
];
const club = n => [
    lot(C.lawn),
    plot([8, 52], 86, 42, C.paving),
    house(
        [12, 12],
        56,
        40,
        18 + Storey * Math.min(n + 1, 2) - (n ? 0 : 8),
        '#ecd9ae',
        gambrel('#8a3f3a', 20, 'x')
    ),
    block([22, 28, [42, 64, 64][n]], 6, 6, 8, C.brick),
    n > 1
        ? [
              cylinder([78, 42], 13, 52, C.stone),
              heap([78, 42, 52], 16, 26, '#8a3f3a'),
              flag([78, 42, 77], 12, C.gold)
          ]
        : tree([86, 24], 9),
    onLeft([35, 52], door(10, 12)),
    awning([15, 52], 50, C.red),
    n < 2 && times(3, i => drum([76, 36 + i * 7], '#8f5f30')),
    parasol([22, 82], C.red),
    n && parasol([80, 72], C.gold),
    parasol([56, 86], C.white)
];
const armsFactory = n => [
    lot(C.yard),
    times(1 + n, i => chimney([16 + i * 24, 10], 62 + 10 * n)),
    house([8, 20], 60 + 12 * n, 42, [20, 28, 34][n], C.brick, sawtooth(C.slate, 13, 3 + (n > 0))),
    onLeft([28, 62], door(24, 16, '#2b2a22')),
    crate([8, 72]),
    panzer([33, 68]),
    n && panzer([56, 68]),
    n > 1 ? panzer([79, 68]) : crate([84, 76])
];
const quartermaster = n => [
    lot(C.paving),
    house([12, 12], 50, 40, 22 + 11 * n, C.ochre, gable('#4f8055', 18)),
    onLeft([37, 52, 28 + 11 * n], `<circle r="5" fill="${C.gold}" stroke="#26261b"/>`),
    n && house([62, 18], 28, 34, 4 + Storey * n, C.stone, hip('#4f8055', 9)),
    onLeft([16, 52], door(28, 11, C.glass)),
    onLeft([48, 52], door(9, 12)),
    awning([12, 52], 50, '#3f8a4f'),
    times(
        1 + n,
        i =>
            block([8 + i * 28, 78], 20, 11, 6, C.timber, [C.gold, C.silver, C.red][i]) +
            awning([8 + i * 28, 72], 20, [C.red, C.blue, C.gold][i])
    ),
    n < 2 && [crate([76, 64]), crate([76, 75]), drum([90, 84], C.olive)]
];
const technologyCentre = n => {
    const h = 26 + 12 * n;
    return [
        lot(C.lawn),
        plot([30, 60], 14, 39, C.paving),
        n && pylon([84, 14], 44 + 16 * n),
        house([10, 14], 52, 46, h - 8, C.white, '#6f93ad'),
        cylinder([36, 36, h - 8], 21, 9, C.white),
        dome([36, 36, h + 1], 21, 22, '#6fa8cf'),
        beam(
            [
                [42, 30, h + 14],
                [50, 22, h + 25]
            ],
            C.iron,
            5
        ) +
            beam(
                [
                    [50, 22, h + 25],
                    [52, 20, h + 28]
                ],
                C.silver,
                7
            ),
        onLeft([31, 60], door(12, 12, C.glass)),
        house([62, 34], 30, 26 + 14 * n, 15, C.white, vault(C.glass, 11)),
        tree([14, 84]),
        n < 2 && tree([82, 88], 6)
    ];
};
const hospital = n => {
    const h = 18 + Storey * n;
    return [
        lot(C.lawn),
        plot([34, 50], 65, 34, C.paving),
        house([8, 12], 82, 34, h, C.white, '#d9d6c6'),
        onGround([22, 29, h], cross(10)),
        onGround([76, 29, h], cross(10)),
        block([36, 28], 26, 26, h + 16, C.white),
        onLeft([49, 54, h + 4], cross(8)),
        onRight([62, 41, h + 8], cross(5)),
        onLeft([43, 54], door(12, 12, C.glass)),
        n > 1 ? house([8, 46], 24, 44, 28, C.white, hip(C.red, 8)) : tent([8, 62], C.white),
        lorry([62, 66], C.white),
        onLeft([70, 76, 8], cross(3.5)),
        n && tree([48, 92], 5)
    ];
};
const embassy = n => [
    lot(C.lawn),
    plot([38, 50], 24, 49, C.paving),
    plot([45, 60], 10, 39, C.red),
    house([20 - 6 * n, 12], 60 + 12 * n, 38, [20, 30, 44][n], '#e8c3a2', hip(C.slate, 16)),
    portico([36, 50], 28, 16 + 4 * n, C.slate),
    block([6, 92], 30, 4, 4, '#4a7038'),
    block([64, 92], 30, 4, 4, '#4a7038'),
    flag([5, 90], 32, C.blue),
    flag([94, 54], 32, C.red),
    n && flag([20, 90], 32, C.gold),
    n > 1 && flag([94, 72], 32, C.white)
];
const airfield = n => [
    lot(C.lawn),
    plot([1, 62], 98, 30, C.asphalt),
    plot([12, 40], 36, 24, C.yard),
    onGround([4, 77], stroke('M0 0H92', C.white, 1.6, 'stroke-dasharray="7 7"')),
    shed([8, 8], 42, 34, 5 + 4 * n, C.concrete, vault(C.olive, 19)),
    onLeft([16, 42], door(26, 14 + 3 * n, '#2b2a22')),
    n > 1 && house([58, 8], 36, 18, 16, C.white, C.slate),
    block([70, 28], 14, 14, 20 + 13 * n, C.white),
    block([70, 28, 12 + 13 * n], 14, 14, 6, C.red),
    block([67, 25, 20 + 13 * n], 20, 20, 9, C.glass),
    hip(C.red, 6)([67, 25, 29 + 13 * n], 20, 20),
    n && aircraft([26, 74], '#9aa55e'),
    aircraft([70, 77], C.silver)
];
const railDepot = n => [
    lot(C.yard),
    track(58),
    track(80),
    block([4, 40], 92, 14, 3, C.paving),
    house(
        [8, 10],
        52 + 6 * n,
        30,
        18 + 7 * n,
        C.brick,
        n > 1 ? vault(C.glass, 15, 'x') : gable(C.slate, 13, 'x')
    ),
    n
        ? [
              block([72, 20], 18, 18, 34 + 12 * n, C.stone),
              onLeft([81, 38, 26 + 12 * n], clock),
              onRight([90, 29, 26 + 12 * n], clock),
              hip(C.slate, 16)([72, 20, 34 + 12 * n], 18, 18)
          ]
        : [
              lattice([80, 24], 12, 10, 22, C.timber),
              cylinder([80, 24, 22], 10, 12, '#8f5f30'),
              heap([80, 24, 34], 11, 8, C.slate)
          ],
    times(n, i => wagon([6 + i * 26, 58], [C.olive, C.blue][i])),
    wagon([26, 80], '#9a4f34'),
    locomotive([53, 80])
];
const dockyard = n => [
    lot(C.water),
    onGround([8, 94], stroke('M0 0h12M30 1h16M66-2h14M78-34h9', C.glass, 1.2)),
    block([0, 0], 100, 48, 4, C.concrete),
    house([6, 6, 4], 34, 30, 15 + 7 * n, C.brick, gable(C.blue, 12)),
    crate([48, 8, 4]),
    n && crate([58, 8, 4], C.red),
    n > 1 && crane([50, 38], 50),
    ship([12, 62], 54 + 14 * n),
    crane([82, 36], 34 + 10 * n)
];
const warehouse = n => {
    const store = (x, w, h) =>
        shed([x, 10], w, 54, h, '#c2a070', gable(C.steel, 12)) +
        onLeft([x + w / 2 - 9, 64], door(18, 15, '#5f7050') + stroke('M9 0V15', '#26261b', 1));
    return [
        lot(C.yard),
        n ? [store(8, 42, 12 + 11 * n), store(50, 42, 12 + 11 * n)] : store(14, 52, 20),
        times(2 + n, i => crate([8 + i * 10, 76])),
        times(1 + n, i => crate([13 + i * 10, 76, 8], '#cfa565')),
        times(2 + n, i => drum([12 + i * 7, 93], [C.olive, C.red][i % 2])),
        lorry([64, 78], C.olive)
    ];
};
const farm = n => [
    lot(C.earth),
    times(n, i => silo([12, 12 + i * 18], 9, 34 + 10 * n - 8 * i, C.stone, C.steel)),
    barn([22, 8], 32 + 2 * n, 36, 14 + 5 * n),
    n > 1 ? cottage([66, 10], 26, 26, 1, C.white, C.tiles, 'x') : field([64, 4], 32, 44, '#7fa544'),
    field([4, 54], 48, 42, C.wheat),
    field([56, 54], 40, 42, n ? '#7fa544' : '#8a6a40'),
    times(1 + n, i => dome([14 + i * 14, 84 - i * 8], 6, 10, '#f0d470'))
];
const steelworks = n => [
    lot('#77705f'),
    times(1 + n, i => chimney([10, 48 - i * 18], 56 + 10 * n, '#6b625a')),
    furnace([38, 24], 48 + 12 * n),
    n ? furnace([74, 22], 36 + 12 * n) : heap([76, 24], 17, 18, '#3a3835'),
    shed([8, 56], 42, 32, 16 + 4 * n, '#8a6a58', gable(C.iron, 11, 'x')),
    onRight([50, 64], arch(16, 15, '#ffa52e')),
    onGround([50, 72], stroke('M2 0H24V-34', '#c8481c', 6) + stroke('M2 0H24V-34', '#ffc94a', 2.5)),
    times(1 + n, i => times(3 - i, k => block([62, 81 + k * 5 + i * 2.5, i * 3], 30, 4, 3, C.steel)))
];
const refinery = n => [
    lot('#8a8268'),
    derrick([22, 24], 58 + 14 * n),
    n > 1 && [
        beam(
            [
                [52, 8],
                [52, 8, 76]
            ],
            C.steel,
            2.5
        ),
        flame([52, 8, 77])
    ],
    n
        ? [silo([66, 20], 7, 34 + 14 * n, C.silver), silo([84, 22], 6, 24 + 12 * n, C.silver)]
        : derrick([72, 22], 42),
    beam(
        [
            [22, 36, 4],
            [22, 48, 4],
            [76, 48, 4],
            [76, 30, 4]
        ],
        C.gold,
        2.2
    ),
    n ? storageTank([26, 74], 20, 12 + 7 * n) : times(3, i => drum([16 + i * 8, 76], C.iron)),
    storageTank([72, 72], 21, 16 + 5 * n)
];
const aluminiumWorks = n => [
    lot(C.concrete),
    times(2 + n, i => silo([14 + i * 17, 13], 10, 32 + 11 * n, C.silver)),
    pylon([88, 14], 44 + 12 * n),
    times(n ? 2 : 1, i => house([8, 30 + i * 26], 62, 22, 15 + 2 * n, '#c9d3d6', vault('#5f97bd', 10, 'x'))),
    n > 1 && chimney([86, 44], 50, C.steel),
    times(
        2 + n,
        i => block([14 + i * 16, 85], 12, 8, 4, '#e6eef2') + block([15 + i * 16, 86, 4], 10, 6, 3, '#e6eef2')
    ),
    heap([85, 72], 12, 13, '#b5603c')
];
const series = {
    101: government,
    102: dwelling,
    103: headquarters,
    104: club,
    105: armsFactory,
    106: quartermaster,
    107: technologyCentre,
    108: hospital,
    109: embassy,
    110: airfield,
    111: railDepot,
    112: dockyard,
    114: warehouse,
    115: farm,
    116: steelworks,
    117: refinery,
    118: aluminiumWorks
};

// A stretch of the city wall with its gate in the middle. It runs along y.
const wall = (n, reach) => {
    const [h, stone] = [22 + 9 * n, ['#b9ab84', '#c2b896', '#c9c6b4'][n]];
    const run = (y, length) =>
        block([-14, y], 14, length, h, stone) +
        onRight(
            [0, y],
            times(h / 8, i => stroke(`M0 ${4 + i * 8}H${length}`, '#000', 0.8, 'opacity=".2"'))
        ) +
        times(length / 17, i => block([-4, y + 3 + i * 17, h], 4, 10, 6, stone));
    const tower = (y, high) => [
        block([-20, y], 26, 26, high, stone),
        onRight([6, y + 11, high - 16], door(4, 10)),
        onLeft([-9, y + 26, high - 16], door(4, 10)),
        n < 2
            ? hip(n ? C.slate : C.tiles, 17)([-20, y, high], 26, 26)
            : [
                  block([-22, y - 2, high], 30, 30, 5, stone),
                  dome([-7, y + 13, high + 5], 12, 11, C.olive),
                  beam(
                      [
                          [0, y + 13, high + 10],
                          [19, y + 13, high + 16]
                      ],
                      C.iron,
                      3
                  )
              ]
    ];
    return [
        run(-50 - reach, reach),
        tower(-50, h + 22),
        block([-14, -24], 14, 48, h + 10, stone),
        onRight([0, -17], arch(34, h + 4, '#5f4526') + stroke(`M17 0V${h + 4}`, '#26261b', 1.5)),
        n && flag([-7, 0, h + 10], 26, C.red),
        tower(24, h + 22),
        run(50, reach)
    ];
};

// The lot fills the lower half of the picture. Only the wall is twice as wide, except in lists.
export const building = (w, h, id, stage) => {
    const n = { 1: 0, 5: 1, 10: 2 }[stage];
    if (series[id]) return scene(120, 120, 1.16, series[id](n));
    if (id != 113) throw Error(`Building ${id} has no shape among the 'series' of buildings.mjs.`);
    return w > h ? scene(244, 161, 1, wall(n, 102)) : scene(129, 170, 1.25, wall(n, 34));
};

// Poles and planks before the two near sides of a lot, higher with every step.
export const scaffold = step => {
    const deck = z => [
        [6, 96, z],
        [96, 96, z],
        [96, 6, z]
    ];
    const feet = [
        [6, 96],
        [51, 96],
        [96, 6],
        [96, 51],
        [96, 96]
    ];
    return scene(120, 120, 1.16, [
        times(
            step,
            i =>
                beam(deck(14 + i * 14), '#d9ab62', 2.6) +
                beam(
                    [
                        [6 + 45 * (i % 2), 96, i * 14],
                        [51 + 45 * (i % 2), 96, 14 + i * 14]
                    ],
                    C.timber,
                    1
                )
        ),
        feet.map(foot => beam([foot, [...foot, 20 + step * 14]], C.timber, 1.8))
    ]);
};

// ---- On the map
const church = ([x, y]) =>
    house([x, y], 22, 30, 20, C.stone, gable(C.slate, 14)) +
    shed([x + 4, y + 30], 14, 14, 44, C.stone, hip(C.copper, 26)) +
    onLeft([x + 11, y + 44, 36], clock) +
    onLeft([x + 7.5, y + 44], arch(7, 12));
// Houses on the places of a 3 x 3 grid, counted in rows from the back; 'special' puts other things on some of them.
const quarter = (places, storeys, roof, special = {}) =>
    places.map(i => {
        const place = [8 + (i % 3) * 31, 8 + Math.floor(i / 3) * 31];
        const high = Math.max(1, storeys - (i > 4) - (i % 2));
        const colour = [C.white, C.ochre, C.stone, C.brick][i % 4];
        return (
            special[i]?.(place) ??
            cottage(place, 22, 21, high, colour, i % 4 == 3 ? C.slate : roof, 'xy'[i % 2])
        );
    });
// A side's colours. They stand in front, where the city's name doesn't cover them.
const banner = ([x, y, z = 0], sign, cloth, colour) =>
    beam(
        [
            [x, y, z],
            [x, y, z + 30]
        ],
        C.white,
        1
    ) +
    scene(x - y + 1, (x + y) / 2 - z - 30, 1, [
        path('M0 0q7-2 14 0t14 0v19q-7 2-14 0t-14 0Z', cloth, 'stroke="#26261b"'),
        icon(sign, 6, 1.5, 16, [colour, colour], { outline: 0 })
    ]);
const townHall =
    cupola =>
    ([x, y]) =>
        house([x - 2, y - 2], 27, 27, 44, C.white, C.paving) + dome([x + 11, y + 11, 44], 15, 17, cupola);
const works = ([x, y]) =>
    chimney([x + 4, y], 52) + house([x, y + 4], 26, 20, 16, C.brick, sawtooth(C.slate, 8, 2));
const green = ([x, y]) => tree([x + 6, y + 8]) + tree([x + 18, y + 14], 6);
const everywhere = [0, 1, 2, 3, 4, 5, 6, 7, 8];
const settlements = {
    village: () =>
        quarter([0, 2, 4, 5, 6, 7], 1, C.tiles, { 0: green, 5: green, 2: place => barn(place, 22, 24, 14) }),
    parish: () => quarter([0, 1, 2, 3, 5, 6, 7], 1, C.tiles, { 1: church, 7: green }),
    suburb: look =>
        quarter(
            everywhere,
            1 + (look % 3),
            look % 2 ? C.slate : C.tiles,
            [
                { 4: green, 8: green },
                { 5: green, 6: green },
                { 1: church, 4: () => '', 7: green },
                { 0: works, 2: works, 8: place => lorry(place, C.olive) },
                { 3: green, 4: green, 5: green, 7: green },
                { 4: green, 2: works }
            ][look]
        ),
    metropolis: () => quarter(everywhere, 3, C.tiles, { 2: works, 4: townHall(C.gold) }),
    city: side => [
        quarter([0, 1, 2, 3, 4, 5, 6, 7], 2, side == 1 ? C.tiles : '#59636a', {
            2: works,
            4: townHall(side == 1 ? C.copper : C.steel)
        }),
        side == 1
            ? banner([92, 92], 'round-star', C.blue, C.white)
            : banner([92, 92], 'iron-cross', C.silver, C.iron)
    ],
    fort: () => {
        const bastion = place => cylinder(place, 12, 22, C.concrete) + dome([...place, 22], 8, 7, C.olive);
        return [
            bastion([18, 18]),
            block([24, 14], 52, 7, 14, C.concrete),
            block([14, 24], 7, 52, 14, C.concrete),
            bastion([82, 18]),
            bastion([18, 82]),
            house([34, 34], 28, 28, 30, '#9aa070', hip(C.olive, 14)),
            flag([48, 48, 44], 18, C.red),
            block([79, 25], 7, 52, 14, C.concrete),
            block([25, 79], 52, 7, 14, C.concrete),
            onLeft([44, 86], arch(12, 12)),
            bastion([82, 82])
        ];
    },
    watchtower: () => [
        shed([44, 44], 22, 22, 42, C.concrete, hip(C.slate, 16)),
        onLeft([50, 66], arch(10, 14)),
        flag([55, 55, 58], 16, C.red)
    ],
    mine: light => {
        const ore = light ? C.silver : '#6a5a52';
        return [
            heap([62, 24], 22, 22, ore),
            lattice([36, 40], 20, 10, 42, C.red),
            onLeft(
                [36, 42, 48],
                '<circle r="7" fill="none" stroke="#26261b" stroke-width="2.5"/>' +
                    stroke('M-7 0H7M0-7V7', C.iron, 1)
            ),
            house([10, 60], 28, 22, 15, C.brick, gable(C.slate, 10, 'x')),
            block([64, 62], 16, 10, 7, C.iron),
            heap([72, 67, 7], 6, 6, ore)
        ];
    },
    oilField: look => [
        derrick([34, 44], 56),
        look ? derrick([70, 36], 40) : storageTank([72, 36], 13, 16),
        times(3, i => drum([52 + i * 7, 74], C.red))
    ],
    site: () => [crane([56, 32], 48), crate([62, 60]), crate([72, 60]), block([26, 52], 18, 24, 6, C.brick)],
    pier: () => [
        onGround([6, 84], rect(0, 0, 66, 26, C.water, 10, 'stroke="#d3bf86" stroke-width="3"')),
        ship([14, 89], 54)
    ],
    farm: () => [silo([12, 28], 7, 30, C.stone, C.steel), barn([20, 16], 26, 28, 14)]
};
// On a ground tile, a little inside its diamond.
export const settlement = (kind, look) => scene(212, 141, 1.5, settlements[kind](look));

// ---- Round the city: each stands with its far corner on the point (x, y) of the picture.
const outskirts = {
    lorry: () => lorry([0, -5], C.olive),
    van: () => lorry([0, -5], C.red),
    panzer: () => panzer([0, 0]),
    farmstead: () => [silo([-8, 12], 7, 30, C.stone, C.steel), barn([0, 0], 26, 28, 14), tree([40, 30])],
    hamlet: () => [church([0, 0]), cottage([34, 8], 22, 21, 1, C.white, C.tiles, 'x'), tree([44, 46])],
    camp: () => [tent([0, 0], C.olive), tent([28, 0], C.olive), flag([58, 14], 30, C.red), sandbags([4, 34], 6)],
    lamp: () => [beam([[0, 0], [0, 0, 26]], C.iron, 0.8), dome([0, 0, 26], 3, 5, '#ffe9ad')]
};
export const outskirt = (kind, [x, y]) => scene(x, y, 1.16, [outskirts[kind]()]);
