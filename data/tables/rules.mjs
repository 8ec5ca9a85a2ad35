// How the rows of the sources become the records of the game. A table that has no rule here is packed as written.

const levels = (count) => Array.from({ length: count }, (_, i) => i + 1);
const byClass = (ids, side) => ids.map((id) => id * 100 + side);
const goods = ['crop', 'steel', 'oil', 'metal'];
const cost = (price) => ({ bccrop: price, bcsteel: price, bcoil: price, bcmetal: price });

// A number, a formula of the level L, or one number a level: 4, 200*L+10, 5/8/12.
function atLevel(formula, L) {
    const steps = String(formula).split("/");
    if (steps.length > 1) return Number(steps[L - 1]);
    if (!/^[\dL+*-]+$/.test(steps[0])) throw new Error(`'${formula}' is no number or formula`);
    return Function('L', `return ${steps[0]}`)(L);
}

// "ibsa irsa 4, mpeople 200*L" at level 2: { ibsa: 4, irsa: 4, mpeople: 400 }.
function effectsOf(text, L) {
    return Object.fromEntries(text.split(',').flatMap((part) => {
        const keys = part.trim().split(' ');
        const value = atLevel(keys.pop(), L);
        return keys.flatMap((key) => (key === 'goods' ? goods : [key])).map((key) => [key, value]);
    }));
}

const filled = (text, numbers) => text?.replace(/\{(\w+)\}/g, (mark, key) => numbers[key] ?? mark);

/** All tables by name. `source` has the rows of tables/*.txt, `texts` those of a language, `cities` the famous cities. */
export function recordsOf(source, texts, cities) {
    const { buildings, technologies, inventions, units, citybonus, ...tables } = source;
    const influences = [];

    // Adds the effects of a record to the influence table under `iid`, and shows their numbers in its description.
    const withEffect = ({ effect, ...record }, iid, L = 1, link = 'iid') => {
        const gains = effect ? effectsOf(effect, L) : {};
        influences.push({ iid, ...gains });
        for (const key of ['desc', 'bdesc']) if (record[key]) record[key] = filled(record[key], { ...record, ...gains });
        return { ...record, [link]: iid };
    };

    // ---- buildings and technologies

    const building = ({ levels: top, bdep = [], ...first }, L) => {
        const isFixed = first.series === 101 || first.series === 113;
        const house = Math.max(isFixed ? 0 : L - 1, ...bdep.filter((id) => id < 10200).map((id) => id % 100));
        const price = Object.fromEntries(Object.keys(cost(0)).map((key) => [key, Math.round((first[key] * 1.6 ** (L - 1)) / 10) * 10]));
        return withEffect({
            ...first, ...price, bid: first.series * 100 + L, blv: L, btype: 1, bimage: `${first.series}.png`,
            bdep: [...bdep.filter((id) => id >= 10200), ...(house ? [10100 + house] : [])],
            bftime: first.bftime * 2 ** (L - 1), bhpopu: first.bhpopu * L,
        }, first.series * 100 + L, L);
    };

    const technology = ({ columns, ...first }, L) => {
        const bid = first.series * 100 + L;
        return withEffect({
            ...first, ...cost(100 * 2 ** (L - 1)), bid, blv: L, bimage: `tech/${bid}.png`,
            bcgold: 300 * 2 ** (L - 1), bftime: 30 * 3 ** (L - 1),
            bdep: [10700 + columns[L - 1], ...(L > 1 ? [bid - 1] : [])],
        }, bid);
    };

    const invention = ({ column, ...first }) => withEffect({
        ...first, series: 218, blv: first.bid % 100, bimage: `tech/${first.bid}.png`,
        bcgold: 2000 * column, bftime: 60 * column, bdep: [10700 + column],
    }, first.bid);

    tables.constuction_config = [
        ...buildings.flatMap((row) => levels(row.levels).map((L) => building(row, L))),
        ...technologies.flatMap((row) => levels(row.columns.length).map((L) => technology(row, L))),
        ...inventions.map(invention),
    ];
    tables.freedefence = levels(10).map((L) => ({ bid: 11300 + L, freeid: [315, 316, 317], freenum: [5 * L, 3 * L, 2 * L], ratio: 150 }));

    // ---- units

    const alike = { 302: 301, 305: 304, 306: 304, 312: 311 };
    const rows = Object.fromEntries(source.army_buff.map((row) => [row.class, row]));
    const damage = (from, to) => rows[alike[from] ?? from]?.[alike[to] ?? to] ?? 100;
    const classes = units.map((unit) => unit.class);

    tables.army_buff = classes.map((from) => ({
        aid: from * 100 + 1,
        ...Object.fromEntries(levels(20).map((i) => [(300 + i) * 100 + 1, damage(from, 300 + i)])),
    }));

    // The bar of a value, 1 to 7 by its place among those of all units; nothing for 0.
    const bar = (unit, key) => {
        const values = [...new Set(units.map((other) => other[key]))].filter(Boolean).sort((a, b) => a - b);
        return unit[key] && 1 + Math.round((6 * values.indexOf(unit[key])) / (values.length - 1));
    };
    const bars = ['ahp', 'attack', 'aarmor', 'arange', 'aspeed', 'acap', 'amcc', 'amoc'];

    tables.army_data = units.flatMap(({ class: own, aname, aname2 = aname, ...unit }) => [1, 2].map((side) => ({
        ...unit, aid: own * 100 + side, aname: side === 1 ? aname : aname2,
        fname: side === 1 && own > 302 ? 'Mk I' : 'null',
        ahcost: Math.ceil(unit.bccrop / 2), astu: unit.atype === 4,
        ...Object.fromEntries(bars.map((key) => [`${key}w`, bar(unit, key)])),
        abuff: byClass(classes.filter((other) => damage(own, other) >= 130), 3 - side),
        adebuff: byClass(classes.filter((other) => damage(other, own) >= 130), 3 - side),
    })));

    // ---- officers, titles and groups

    tables.officer_template.unshift(...levels(40).map((n) => ({ otid: n, otvalue: `officer${String(n).padStart(2, '0')}` })));
    tables.officer_lvexp = levels(13).map((lv) => ({ lv, ntexp: 100 * 2 ** (lv - 1) }));
    tables.officer_skill = source.officer_skill.flatMap(({ skmt = [], ...skill }) => levels(5).map((L) => {
        const skid = skill.skid + L - 1;
        return withEffect({ ...skill, skid, sklv: L, skmt: skmt[L - 1] ?? 0, ski: `${skill.skid}.png` }, 70000 + skid, L);
    }));
    tables.designation_data = source.designation_data.map((title) => withEffect(title, title.did, 1, 'diid'));
    tables.inscription = source.inscription.map((medal) => ({
        ...medal, isshow: 1, img_al: `al${medal.insid}.png`, img_ax: `ax${medal.insid}.png`,
    }));
    tables.grouptech = source.grouptech.flatMap(({ glv, spinf = 0, ...series }, row) => levels(3).map((L) => {
        const id = row * 3 + L;
        return withEffect({
            ...series, id, lv: L, tlv: 3, glv: glv[L - 1], spinf: atLevel(spinf, L), icon: `grouptech/${series.series}.png`,
            needcb: 100, nextcb: [300, 900, 0][L - 1],
        }, 60000 + id, L);
    }));

    // ---- goods and policies

    tables.item_data = source.item_data.map((item) => {
        const record = { ...item, itemi: `${item.id}.png`, istar: item.type === 2 ? item.title : 0 };
        return item.effect ? withEffect(record, 8000000 + item.id) : record;
    });
    tables.policy = source.policy.map((policy) =>
        withEffect({ ...policy, icon: `${policy.id}.png`, cdbase: 2, cdaddi: 0.5 }, 40000 + policy.id));
    tables.emallitem = source.emallitem.map((offer) => ({ ...offer, icon: `store/${offer.id}.png` }));

    // ---- the campaign: chapter 1, the same battles from both sides, each with its quest

    const words = Object.fromEntries(texts.battle.map((row) => [row.battleid, row]));
    const campaign = [1, 2].flatMap((side) => source.battle.map((battle) => ({
        ...battle, side, battleid: 10000 + side * 100 + battle.stage, task: 280 + side * 6 + battle.stage - 1,
    })));
    const army = (ids = [], counts = [], side) => byClass(ids, side).map((aid, i) => ({ aid, anum: counts[i] }));

    tables.battle = campaign.map(({ battleid, side, stage, kind, x, y, task }) => ({
        battleid, task, camp: side, type: kind === 3 ? 3 : 2, coordinater: x, subcoordinater: y,
        helpid: stage === 1 ? 200 + side : 0,
        dialogue: texts.dialogue.map((line) => line.id).filter((id) => Math.floor(id / 10) === battleid),
    }));
    tables.battle.push({ battleid: 99999 }); // the end of the campaign
    tables.campaigntroop = campaign.filter((battle) => battle.kind !== 3).map((battle) => ({
        battleid: battle.battleid, battletype: battle.kind, camp: battle.side, name: words[battle.battleid].name,
        myal: army(battle.own, battle.own_n, battle.side), eyal: army(battle.enemy, battle.enemy_n, 3 - battle.side),
    }));

    // One arrow a battle uncovers itself from left to right until it points at the target.
    tables.battlearrow = campaign.filter((battle) => battle.kind !== 3).map(({ battleid, x, y }, i) => ({
        id: i + 1, battleid, x: x - 600, y: 1536 - y, width: 600, height: 300, stencilX: -1024 - 300, movedelay: 1.5, inv: 1,
    }));

    // ---- quests: the ones written down, one a battle, and a silent one for every number between

    const written = source.quest.map(({ kind, cond, param, amount, next, ...quest }) => ({
        ...quest, TaskTypes: kind, CompleteCondition: cond, ConditionType: param, Amount: amount, PostTaskID: next,
    }));
    const battles = campaign.map(({ battleid, stage, kind, task }) => ({
        TaskID: task, TaskTypes: 4, CompleteCondition: 8, ConditionType: battleid,
        TaskName: words[battleid].name, description: words[battleid].topic.replaceAll('$', ' '),
        target: kind === 3 ? words[battleid].subname : words[battleid].target,
        effect: `goods ${500 * stage}, ihonor ${10 * stage}`, ...(words[battleid + 1] && { PostTaskID: [task + 1] }),
    }));
    const later = [[330, 20101], [336, 20201]].map(([TaskID, ConditionType]) => ({ TaskID, TaskTypes: 4, CompleteCondition: 8, ConditionType }));
    const quests = new Map([...written, ...battles, ...later].map((quest) => [quest.TaskID, quest]));
    for (let TaskID = 0; TaskID < 279; ++TaskID) if (!quests.has(TaskID)) quests.set(TaskID, { TaskID, CompleteCondition: 8 });
    tables.quest = [...quests.values()].sort((a, b) => a.TaskID - b.TaskID)
        .map((quest) => (quest.effect ? withEffect(quest, 90000 + quest.TaskID, 1, 'Reward') : quest));

    // ---- land

    const landLevels = [0, ...levels(20)];
    tables.grid_army = landLevels.map((level) => ({ level, popu: 50 * level * (level + 1) }));
    tables.practice = landLevels.map((gridlv) => ({ gridlv, money: 5 * (gridlv + 1), exp: 20 * (gridlv + 1), honor: 2 * (gridlv + 1) }));
    tables.deltalevelrate = landLevels.map((delta) => {
        const rate = Math.max(0.1, 1 - delta / 10); // too easy or too hard a fight teaches little
        return { delta, fhrate: rate, ferate: rate, phrate: rate, perate: rate };
    });
    cities.forEach(({ iid, stype }, i) => {
        const turns = citybonus.filter((bonus) => bonus.size === stype);
        influences.push({ iid, ...effectsOf(turns[i % turns.length].effect) });
    });

    // Places for buildings lie like the black fields of a chessboard.
    tables.military_web = source.military_web.map(({ pY, ground }) => ({
        pY, ...Object.fromEntries([...ground].flatMap((sign, i) => (sign === '#' && (i + (pY - 16) / 20) % 2 === 0 ? [[40 * (i + 1), 1]] : []))),
    }));

    // ---- the tutorial battle

    const slots = Object.fromEntries(source.TutorialFightReportArmies.map(({ slot, ...army }) => [slot, army]));
    tables.TutorialFightReportArmies = levels(30).map((n) => slots[n - 1] ?? { armyid: 0, num: 0 });

    tables.influence_config = influences;
    return tables;
}
