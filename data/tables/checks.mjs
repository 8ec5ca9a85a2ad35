// What must hold between the tables before they are packed.
import { readFileSync } from 'node:fs';
import { pictureList } from '../art/list.mjs';

// Every value of the left exists as the key of the right. 0 means nothing.
const references = `
  constuction_config.iid       influence_config.iid
  constuction_config.bdep      constuction_config.bid
  army_data.adep               constuction_config.bid
  army_data.abuff              army_data.aid
  army_data.adebuff            army_data.aid
  freedefence.bid              constuction_config.bid
  policy.iid                   influence_config.iid
  officer_skill.iid            influence_config.iid
  officer_rank.itemnid         item_data.id
  designation_data.diid        influence_config.iid
  grouptech.iid                influence_config.iid
  famouscity.iid               influence_config.iid
  famouscity.cname             langtable_cityname.id
  influence_config.iitem       item_data.id
  emallitem.item               item_data.id
  goldshop.itemadd             item_data.id
  overlord.rewardlist          item_data.id
  event.tasklist               eventtask.taskid
  quest.Reward                 influence_config.iid
  quest.PostTaskID             quest.TaskID
  questtechlist.list           constuction_config.bid
  battle.task                  quest.TaskID
  battle.dialogue              dialogue.id
  battle.helpid                wiki.id
  battlearrow.battleid         battle.battleid
  campaigntroop.battleid       battle.battleid`;

// Tables that the game walks until a number is missing, or looks up by any number between: first and last.
const unbroken = `
  quest.TaskID                 0 283
  guide.id                     1 88
  deltalevelrate.delta         0 20
  practice.gridlv              0 20
  grid_army.level              0 20
  policy.id                    1 15
  emallitem.id                 1 29
  goldshop.id                  1 10
  grouptech.id                 1 27
  guildpost.postid             1 7
  inscription.insid            1 12
  loading.id                   1 10
  officer_lvexp.lv             1 13
  officer_rank.rankid          1 13
  officerstar.star             1 5
  overlord.id                  1 14
  clubwaitertalk.id            1 6
  event.eventid                1 2
  battlearrow.id               1 20`;

// Lists that are walked in step.
const inStep = `
  emallitem.item               emallitem.itemn
  emallitem.policy             emallitem.policyn
  overlord.rewardlist          overlord.rewardnum
  officer_rank.itemnid         officer_rank.num
  eventtask.bonustype          eventtask.bonusid
  eventtask.bonustype          eventtask.bonusnum`;

// What a building can do, whichever it is, and what only one series can: nobody asks the others for it.
const ofBuildings = `
  cropi steeli metali oili mcrop msteel mmetal moil mgout mpeople pratea mwres mwdspace mdefunit mspeed`.trim().split(' ');
const ofOneSeries = { mtroops: 103, moffunit: 103, matroop: 109 };

const lines = (text) => text.trim().split('\n').map((line) => line.trim().split(/\s+/));

/** What is wrong with the tables, a line each. */
export function faultsOf(tables) {
    const faults = [];
    const valuesOf = (place) => {
        const [table, key] = place.split('.');
        return tables[table].flatMap((record) => record[key] ?? []);
    };

    for (const place of new Set([...lines(references).map(([, to]) => to), ...lines(unbroken).map(([key]) => key)])) {
        const seen = new Set();
        for (const id of valuesOf(place)) seen.has(id) ? faults.push(`${place} has ${id} twice`) : seen.add(id);
    }
    for (const [from, to] of lines(references)) {
        const known = new Set(valuesOf(to));
        for (const id of new Set(valuesOf(from))) if (id !== 0 && !known.has(id)) faults.push(`${from} names ${id}, which ${to} doesn't have`);
    }
    for (const [place, first, last] of lines(unbroken)) {
        const known = new Set(valuesOf(place));
        for (let id = Number(first); id <= last; ++id) if (!known.has(id)) faults.push(`${place} lacks ${id}`);
    }
    for (const [ids, counts] of lines(inStep)) {
        const [table, first] = ids.split('.'), second = counts.split('.')[1];
        for (const record of tables[table])
            if (record[first]?.length !== record[second]?.length) faults.push(`${ids} and ${counts} differ in length: ${JSON.stringify(record)}`);
    }

    const drawn = new Set(pictureList().map(({ name }) => name));
    const pages = new Set(valuesOf('wiki.id')), effects = new Map(tables.influence_config.map(({ iid, ...effect }) => [iid, effect]));
    for (const { series, bname, iid } of tables.constuction_config.filter(({ btype, blv }) => btype === 1 && blv === 1)) {
        const undrawn = [`1-${series}`, ...[1, 5, 10].map((level) => `${series}-${level}`)].filter((name) => !drawn.has(`building/${name}`));
        if (undrawn.length) faults.push(`art/pictures.txt lacks building/{${undrawn}}, the ${bname}`);
        if (!pages.has(series)) faults.push(`wiki lacks the text ${series}, which tells about the ${bname}`);
        for (const key of Object.keys(effects.get(iid)))
            if (!ofBuildings.includes(key) && ofOneSeries[key] !== series) faults.push(`${bname}: no rule asks a building for ${key}, only for ${ofBuildings.join(' ')}`);
    }

    for (const [name, records] of Object.entries(tables))
        for (const text of records.flatMap(Object.values)) if (/\{\w+\}/.test(text)) faults.push(`${name} has no number for "${text}"`);

    // wanted.txt lists the texts that the game asks for.
    for (const [table, ...ids] of lines(readFileSync(new URL('../texts/wanted.txt', import.meta.url), 'utf8').replace(/^#.*\n/gm, ''))) {
        const known = new Map(tables[table].map((record) => Object.values(record)));
        for (const id of ids) if (!known.get(table.startsWith('langtable') ? id : Number(id))) faults.push(`${table} lacks the text ${id}`);
    }
    return faults;
}
