// How the rows of the sources become the records of the game. A table that no rule here makes is packed as written.

const levels = (count) => Array.from({ length: count }, (_, i) => i + 1);
const landLevels = [0, ...levels(20)];
const sides = [1, 2];
const ofSide = (classes, side) => classes.map((id) => id * 100 + side);

// A number, a formula of the level L, or one number a level: 4, 200*L+10, 5/8/12.
function atLevel(formula, L) {
    const steps = String(formula).split('/');
    if (steps.length > 1) return Number(steps[L - 1]);
    if (!/^[\dL+*-]+$/.test(formula)) throw Error(`"${formula}" is no number or formula`);
    return Function('L', `return ${formula}`)(L);
}

// "ibsa irsa 4, mpeople 200*L" at level 2: { ibsa: 4, irsa: 4, mpeople: 400 }.
function effectsOf(text, L) {
    const goods = ['crop', 'steel', 'oil', 'metal'];
    return Object.fromEntries(text.split(',').flatMap((part) => {
        const keys = part.trim().split(' ');
        const value = atLevel(keys.pop(), L);
        return keys.flatMap((key) => (key === 'goods' ? goods : key)).map((key) => [key, value]);
    }));
}

// Each rule takes all sources and `effect`, which files the effects of a row under a number of the influence table and
// answers the row with that number.

function buildings({ buildings, effect }) {
    const dearer = (price, L) => Math.round((price * 1.6 ** (L - 1)) / 10) * 10;
    // Nothing outgrows the government house by more than a level.
    const needs = ({ series, bdep = [] }, L) => {
        const house = Math.max(series === 101 || series === 113 ? 0 : L - 1, ...bdep.filter((id) => id < 10200).map((id) => id % 100));
        return [...bdep.filter((id) => id >= 10200), ...(house ? [10100 + house] : [])];
    };
    return {
        constuction_config: buildings.flatMap(({ levels: top, ...first }) => levels(top).map((L) => effect({
            ...first, bid: first.series * 100 + L, blv: L, btype: 1, bimage: `${first.series}.png`, bdep: needs(first, L),
            bccrop: dearer(first.bccrop, L), bcsteel: dearer(first.bcsteel, L), bcoil: dearer(first.bcoil, L), bcmetal: dearer(first.bcmetal, L),
            bftime: first.bftime * 2 ** (L - 1), bhpopu: first.bhpopu * L,
        }, first.series * 100 + L, L))),
        freedefence: levels(10).map((L) => ({ bid: 11300 + L, freeid: [315, 316, 317], freenum: [5 * L, 3 * L, 2 * L], ratio: 150 })),
    };
}

function science({ technologies, inventions, effect }) {
    const technology = ({ columns, ...first }, L) => {
        const bid = first.series * 100 + L, price = 100 * 2 ** (L - 1);
        return effect({
            ...first, bid, blv: L, bimage: `tech/${bid}.png`, bftime: 30 * 3 ** (L - 1),
            bdep: [10700 + columns[L - 1], ...(L > 1 ? [bid - 1] : [])],
            bccrop: price, bcsteel: price, bcoil: price, bcmetal: price, bcgold: 3 * price,
        }, bid);
    };
    const invention = ({ column, ...first }) => effect({
        ...first, series: 218, blv: first.bid % 100, bimage: `tech/${first.bid}.png`,
        bftime: 60 * column, bdep: [10700 + column], bcgold: 2000 * column,
    }, first.bid);
    return {
        constuction_config: [...technologies.flatMap((row) => levels(row.columns.length).map((L) => technology(row, L))), ...inventions.map(invention)],
    };
}

function armies({ units, army_buff }) {
    const alike = { 302: 301, 305: 304, 306: 304, 312: 311 };
    const rows = Object.fromEntries(army_buff.map((row) => [row.class, row]));
    const damage = (from, to) => rows[alike[from] ?? from]?.[alike[to] ?? to] ?? 100;
    const classes = units.map((unit) => unit.class);
    const strong = 130;

    // The bar of a value, 1 to 7 by its place among those of all units; nothing for 0.
    const bar = (unit, key) => {
        const values = [...new Set(units.map((other) => other[key]))].filter(Boolean).sort((a, b) => a - b);
        return unit[key] && 1 + Math.round((6 * values.indexOf(unit[key])) / (values.length - 1));
    };
    const barsOf = (unit) => ['ahp', 'attack', 'aarmor', 'arange', 'aspeed', 'acap', 'amcc', 'amoc'].map((key) => [`${key}w`, bar(unit, key)]);

    return {
        army_buff: classes.map((from) => ({
            aid: from * 100 + 1, ...Object.fromEntries(levels(20).map((i) => [(300 + i) * 100 + 1, damage(from, 300 + i)])),
        })),
        army_data: units.flatMap(({ class: own, aname, aname2 = aname, ...unit }) => sides.map((side) => ({
            ...unit, ...Object.fromEntries(barsOf(unit)), aid: own * 100 + side, aname: side === 1 ? aname : aname2,
            fname: unit.bcoil > 5 ? ['Mk I', 'Type A'][side - 1] : 'Regular',
            ahcost: Math.ceil(unit.bccrop / 2), astu: unit.atype === 4,
            abuff: ofSide(classes.filter((other) => damage(own, other) >= strong), 3 - side),
            adebuff: ofSide(classes.filter((other) => damage(other, own) >= strong), 3 - side),
        }))),
    };
}

function people({ officer_template, officer_skill, designation_data, inscription, grouptech, effect }) {
    const portraits = levels(40).map((otid) => ({ otid, otvalue: `officer${String(otid).padStart(2, '0')}` }));
    const spaced = ({ otid, otvalue }) => ({ otid, otvalue: otid < 2000 ? `${otvalue} ` : otvalue }); // the game joins them as they are
    const grade = ({ skmt = [], ...skill }, L) => {
        const skid = skill.skid + L - 1;
        return effect({ ...skill, skid, sklv: L, skmt: skmt[L - 1] ?? 0, ski: `${skill.skid}.png` }, 70000 + skid, L);
    };
    const groupLevel = ({ glv, spinf = 0, ...series }, L) => {
        const id = (series.series - 1) * 3 + L;
        return effect({
            ...series, id, lv: L, tlv: 3, glv: glv[L - 1], spinf: atLevel(spinf, L), icon: `grouptech/${series.series}.png`,
            needcb: 100, nextcb: [300, 900, 0][L - 1],
        }, 60000 + id, L);
    };
    return {
        officer_template: [...portraits, ...officer_template.map(spaced)],
        officer_lvexp: levels(13).map((lv) => ({ lv, ntexp: lv < 3 ? 10 * lv : 100 * 2 ** (lv - 3) })), // to reach it; one victory earns the first
        officer_skill: officer_skill.flatMap((skill) => levels(5).map((L) => grade(skill, L))),
        designation_data: designation_data.map((title) => effect(title, title.did, 1, 'diid')),
        inscription: inscription.map((medal) => ({ ...medal, img_al: `al${medal.insid}.png`, img_ax: `ax${medal.insid}.png` })),
        grouptech: grouptech.flatMap((series) => levels(3).map((L) => groupLevel(series, L))),
    };
}

function shops({ item_data, policy, emallitem, effect }) {
    const item = (row) => ({ ...row, itemi: `${row.id}.png`, istar: row.type === 2 ? row.title : 0 });
    return {
        item_data: item_data.map((row) => (row.effect ? effect(item(row), 8000000 + row.id) : item(row))),
        policy: policy.map((row) => effect({ ...row, icon: `${row.id}.png`, cdbase: 2, cdaddi: 0.5 }, 40000 + row.id)),
        emallitem: emallitem.map((offer) => ({ cstr: String(offer.cost), ...offer, icon: `store/${offer.id}.png` })),
    };
}

// The campaign, the same battles from both sides, each with its quest.
function campaign({ battle, quest, texts, effect }) {
    const words = Object.fromEntries(texts.battle.map((row) => [row.battleid, row]));
    const firstTask = { 101: 286, 102: 292, 201: 330, 202: 336 }; // by chapter and side: the game knows them by heart
    const all = sides.flatMap((side) => battle.map((row) => ({
        ...row, side, battleid: row.chapter * 10000 + side * 100 + row.stage, task: firstTask[row.chapter * 100 + side] + row.stage - 1,
    })));
    const fights = all.filter(({ kind }) => kind !== 3);
    const army = (classes, counts, side) => ofSide(classes, side).map((aid, i) => ({ aid, anum: counts[i] }));

    // The quests that are written down, one a battle, and a silent one for every number between.
    const written = quest.map(({ kind, cond, param, amount, next, ...row }) => ({
        ...row, TaskTypes: kind, CompleteCondition: cond, ConditionType: param, Amount: amount, PostTaskID: next,
    }));
    const silent = (TaskID) => ({ TaskID, CompleteCondition: 8 });
    const ofBattles = all.map(({ battleid, chapter, stage, kind, task, prize }) => ({
        ...silent(task), TaskTypes: 4, ConditionType: battleid, PostTaskID: words[battleid + 1] && [task + 1],
        TaskName: words[battleid].name, description: words[battleid].topic.replaceAll('$', ' '),
        target: kind === 3 ? words[battleid].subname : words[battleid].target,
        effect: (chapter === 1 ? `goods ${500 * stage}, ihonor ${10 * stage}`
            : `goods ${2000 + 1000 * stage}, gold ${1000 * stage}, money ${10 * stage}, ihonor ${50 + 20 * stage}`) + (prize ? `, ${prize}` : ''),
    }));
    const taken = new Set(written.map(({ TaskID }) => TaskID));
    const between = levels(283).filter((id) => !taken.has(id)).map(silent);

    return {
        battle: [...all.map(({ battleid, chapter, side, stage, kind, x, y, task }) => ({
            battleid, task, camp: side, type: kind === 3 ? 3 : 2, coordinater: x, subcoordinater: y,
            helpid: stage === 1 ? 198 + 2 * chapter + side : 0,
            dialogue: texts.dialogue.map(({ id }) => id).filter((id) => Math.floor(id / 10) === battleid),
        })), { battleid: 99999 }], // the end of the campaign
        campaigntroop: fights.map(({ battleid, kind, side, own, own_n, enemy, enemy_n }) => ({
            battleid, battletype: kind, camp: side, name: words[battleid].name,
            myal: army(own, own_n, side), eyal: army(enemy, enemy_n, 3 - side),
        })),
        // An arrow uncovers itself from left to right until it points at the target.
        battlearrow: fights.map(({ battleid, x, y }, i) => ({
            id: i + 1, battleid, x: x - 600, y: 1536 - y, width: 600, height: 300, stencilX: -1324, movedelay: 1.5, inv: 1,
        })),
        quest: [...written, ...ofBattles, ...between].sort((a, b) => a.TaskID - b.TaskID)
            .map((row) => (row.effect ? effect(row, 90000 + row.TaskID, 1, 'Reward') : row)),
    };
}

function land({ citybonus, exercises, cities, military_web, effect }) {
    cities.forEach(({ iid, stype }, i) => {
        const turns = citybonus.filter(({ size }) => size === stype);
        effect(turns[i % turns.length], iid);
    });
    // Places for buildings lie like the black fields of a chessboard.
    const open = (pY, ground) => [...ground].flatMap((sign, i) => (sign === '#' && (i + (pY - 16) / 20) % 2 === 0 ? [[40 * (i + 1), 1]] : []));
    return {
        grid_army: landLevels.map((level) => ({ level, popu: 15 * level * (level + 1) })),
        practice: landLevels.map((gridlv) => ({ gridlv, money: 5 * (gridlv + 1), exp: 20 * (gridlv + 1), honor: 2 * (gridlv + 1), name: exercises.findLast(({ from }) => from <= gridlv).name })),
        deltalevelrate: landLevels.map((delta) => {
            const rate = Math.max(0.1, 1 - delta / 10); // too easy or too hard a fight teaches little
            return { delta, fhrate: rate, ferate: rate, phrate: rate, perate: rate };
        }),
        military_web: military_web.map(({ pY, ground }) => ({ pY, ...Object.fromEntries(open(pY, ground)) })),
    };
}

const tutorial = ({ TutorialFightReportArmies: armies }) => ({
    TutorialFightReportArmies: levels(30).map((n) => {
        const { armyid = 0, num = 0 } = armies.find(({ slot }) => slot === n - 1) ?? {};
        return { armyid, num };
    }),
});

/** All tables by name. `source` has the rows of tables/*.txt, `texts` those of a language, `cities` the famous cities. */
export function recordsOf(source, texts, cities) {
    const influence_config = [];
    const effect = ({ effect: text, ...record }, iid, L = 1, link = 'iid') => {
        influence_config.push({ iid, ...(text && effectsOf(text, L)) });
        return { ...record, [link]: iid };
    };
    const { buildings: _, technologies, inventions, units, citybonus, exercises, ...tables } = source;
    const ruled = [buildings, science, armies, people, shops, campaign, land, tutorial]
        .map((rule) => rule({ ...source, texts, cities, effect }));
    const constuction_config = ruled.flatMap((made) => made.constuction_config ?? []);
    return Object.assign(tables, ...ruled, { constuction_config, influence_config });
}

/** Joins the texts of a language to the records that their first column names; where there is no table, they are one. */
export function addTexts(tables, texts) {
    for (const [name, rows] of Object.entries(texts)) {
        if (!tables[name]) tables[name] = rows;
        else for (const row of rows) {
            const [[key, id]] = Object.entries(row);
            for (const record of tables[name]) if (record[key] === id) Object.assign(record, row);
        }
    }
    // {iaaa} in a text shows that number of the record or of its effect.
    const effects = new Map(tables.influence_config.map((influence) => [influence.iid, influence]));
    for (const record of Object.values(tables).flat())
        for (const [key, value] of Object.entries(record))
            if (typeof value === 'string')
                record[key] = value.replace(/\{(\w+)\}/g, (mark, name) => record[name] ?? effects.get(record.iid)?.[name] ?? mark);
}
