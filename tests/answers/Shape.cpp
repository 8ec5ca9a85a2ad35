/*
 * Turns the state of the running game into JSON, so that two states can be compared. shapeOfGame
 * gathers the stores, screens and flags; the shape overloads turn each record into an object, and
 * those for containers call shape again for what they hold. Empty, zero and false members are left
 * out on the way, which keeps the result to what has been set. difference then takes two such
 * results and keeps only the names whose values differ.
 */
#include "answers/Shape.h"

#include "game/data/InviteInfo.h"
#include "game/data/NpcCityInfo.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGoldShop.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserMail.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/UserTrade.h"
#include "game/data/UserTroop.h"
#include "game/data/UserVote.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/map/UI_GroupMap.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/march/UI_Zhushou.h"
#include "game/ui/officer/silingbuMenu.h"
#include "game/ui/shop/quest/UI_Event.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/start/UI_Login.h"

#include <array>

// Of the records one overload each: in the global namespace, where lists and maps of them find it.

static Json::Value shape(std::integral auto value) { return Json::Int64(value); }
// Needed beside the overload for integers, which would take a bool as well and write 1 for true.
// An exact match that is no template wins.
static Json::Value shape(bool value) { return value; }
static Json::Value shape(float value) { return value; }
static Json::Value shape(const std::string& value) { return value; }
// An empty pointer becomes null, which says counts as nothing. The overload for shared_ptr below
// has no such test, so its pointer must be set.
template<class T> static Json::Value shape(const std::unique_ptr<T>& record) {
    return record ? shape(*record) : Json::Value();
}
template<class T> static Json::Value shape(const std::shared_ptr<T>& record) { return shape(*record); }
// Declared before any of them is defined, because containers hold one another. For a list of pairs
// of plain numbers, the lookup by argument searches only std, so the overload must already be
// visible where listed calls shape.
template<class A, class B> static Json::Value shape(const std::pair<A, B>& pair);
template<class T> static Json::Value shape(const std::vector<T>& list);
template<class T> static Json::Value shape(const std::list<T>& list);
template<class T, size_t Size> static Json::Value shape(const std::array<T, Size>& list);
template<class Key, class T> static Json::Value shape(const std::map<Key, T>& records);

// Tells whether a value is worth writing. Empty strings, lists and objects, false, zero and null
// are not; -1 is, as it differs from zero.
static bool says(const Json::Value& value) {
    return value.isString()                      ? !value.asString().empty()
           : value.isArray() || value.isObject() ? !value.empty()
           : value.isBool()                      ? value.asBool()
                                                 : value.isNumeric() && value.asDouble() != 0;
}

// {"id": record.id, "name": record.name} for SHAPE(record.id, record.name)
static Json::Value named(std::string names, const auto&... values) {
    Json::Value out(Json::objectValue);
    // Cuts the next name off the front of the text. From "p.getPlayerID(), p.achievements" it
    // takes "p.getPlayerID()", skips to behind the last dot, drops "get" and stops at the bracket,
    // which leaves "PlayerID". The rest begins behind the comma, so an argument must not contain a
    // comma of its own, or the names would slip against the values.
    const auto next = [&] {
        const std::string name = names.substr(0, names.find(','));
        names.erase(0, name.size() + 1);
        size_t start = name.find_last_of(".:>") + 1;
        if (name.compare(start, 3, "get") == 0) start += 3;
        return name.substr(start, name.find('(', start) - start);
    };
    // The fold below joins its calls with the comma operator, which runs them from left to right.
    // So each next() takes the name that belongs to its value, and it must be called even for a
    // value that is then left out.
    const auto add = [&](const std::string& name, const Json::Value& value) {
        if (says(value)) out[name] = value;
    };
    (add(next(), shape(values)), ...);
    return out;
}
// Has to be a macro: it passes its arguments twice, once as source text for the names and once as
// values. Renaming a member therefore renames it in the result too.
#define SHAPE(...) named(#__VA_ARGS__, __VA_ARGS__)

// Elements are kept even when they are empty or zero, so that positions hold: 0, 5 gives [0,5]. An
// empty list gives [], which the caller's says drops.
static Json::Value listed(const auto& list) {
    Json::Value out(Json::arrayValue);
    for (const auto& element : list) out.append(shape(element));
    return out;
}
// Always an array of two, with a zero kept, so that the first and the second can be told apart.
// The first append turns the null value into an array.
template<class A, class B> static Json::Value shape(const std::pair<A, B>& pair) {
    Json::Value out;
    out.append(shape(pair.first));
    out.append(shape(pair.second));
    return out;
}
template<class T> static Json::Value shape(const std::vector<T>& list) { return listed(list); }
template<class T> static Json::Value shape(const std::list<T>& list) { return listed(list); }
// An array has its full size from the start, so one that holds nothing but default values counts
// as empty. A single other value brings out all of it: 0, 0, 3 gives [0,0,3].
template<class T, size_t Size> static Json::Value shape(const std::array<T, Size>& list) {
    return std::ranges::all_of(list, [](const T& value) { return value == T(); }) ? Json::Value()
                                                                                  : listed(list);
}
// JSON names are strings, so the keys must be numbers that to_string takes. A record without any
// set member still appears as {}, which shows that it exists.
template<class Key, class T> static Json::Value shape(const std::map<Key, T>& records) {
    Json::Value out(Json::objectValue);
    for (const auto& [key, record] : records) out[std::to_string(key)] = shape(record);
    return out;
}

// The overloads from here on choose what of each record is compared. A member that isn't named in
// SHAPE never shows up in a difference, so a new one has to be added here to be seen.
static Json::Value shape(const UserBuilding& b) { return SHAPE(b.id, b.x, b.y, b.uniqueId); }
static Json::Value shape(const _timer& t) {
    return SHAPE(t.id, t.begin, t.finish, t.kind, t.para1, t.para2, t.para3, t.text);
}
static Json::Value shape(const _wait& w) { return SHAPE(w.id, w.para1, w.para2, w.para3); }
static Json::Value shape(const _citydata& c) { return SHAPE(c.id, c.x, c.y, c.population); }
static Json::Value shape(const _userrecord& r) { return SHAPE(r.value, r.secondValue); }
static Json::Value shape(const _clubmenber& m) {
    return SHAPE(m.id, m.contribution, m.totalContribution, m.post, m.honour, m.designation, m.name);
}
static Json::Value shape(const _invite& i) {
    return SHAPE(i.id, i.inviterId, i.targetId, i.kind, i.state, i.text, i.inviterName, i.targetName);
}
static Json::Value shape(const InviteInfo& i) {
    return SHAPE(i.id, i.inviterId, i.targetId, i.kind, i.text, i.inviterName, i.targetName);
}
static Json::Value shape(const _battlereport& r) {
    return SHAPE(r.id, r.kind, r.time, r.cell, r.attacker, r.attackerGroup, r.defender, r.defenderGroup,
                 r.winner);
}
static Json::Value shape(const _sharedbattlereport& r) {
    return SHAPE(r.id, r.cell, r.attacker, r.comment, r.sender);
}
static Json::Value shape(const _npccitytroop& t) { return SHAPE(t.troopId, t.ownerName, t.armyCount); }
static Json::Value shape(const _npccityrank& r) { return SHAPE(r.place, r.name, r.value); }
static Json::Value shape(const TroopArmyInfo& a) { return SHAPE(a.armyId, a.count, a.state); }
static Json::Value shape(const UI_Event::Notice& n) { return SHAPE(n.title, n.content, n.signature, n.time); }
static Json::Value shape(const RegionGroup& g) { return SHAPE(g.id, g.name, g.cities, g.relation); }
static Json::Value shape(const TopInfo& t) {
    return SHAPE(t.rankedId, t.type, t.value, t.value1, t.value2, t.text, t.name, t.secondName);
}
static Json::Value shape(const UserOfficer& o) {
    return SHAPE(o.id, o.ownerId, o.cityId, o.firstName, o.secondName, o.lastName, o.picture, o.level,
                 o.experience, o.rear, o.military, o.wisdom, o.addedRear, o.addedMilitary, o.addedWisdom,
                 o.state, o.rank, o.star, o.points, o.loyalty, o.skill, o.extraSkill, o.items);
}
static Json::Value shape(const UserTroop& t) {
    return SHAPE(t.id, t.cityId, t.officer1, t.officer2, t.officer3, t.armyList, t.til, t.gridList, t.crop,
                 t.metal, t.steel, t.oil, t.gold, t.tcp, t.state, t.mapId, t.x, t.y, t.originX, t.originY);
}
static Json::Value shape(const UserGrid& g) {
    // says would count -1 as a value, and each grid without a policy would show one. Raised to 0,
    // it is left out.
    const int32_t policy = std::max(g.policy, 0); // -1 until sent
    return SHAPE(g.type, g.ownerId, g.ownerName, g.cityId, g.cityName, g.belong, g.troopId, g.colour, g.time,
                 policy, g.tile, g.abandoned, g.flag);
}
static Json::Value shape(const UserIntelligence& i) {
    return SHAPE(i.id, i.text, i.sourceId, i.secondId, i.subjectId, i.kind, i.time, i.targetCell, i.winnerId,
                 i.conquestResult, i.targetCellKind, i.read);
}
static Json::Value shape(const UserMail& m) {
    return SHAPE(m.id, m.linkedId, m.time, m.sender, m.receiver, m.title, m.content, m.addedContent, m.kind,
                 m.read, m.gift, m.items);
}
static Json::Value shape(const UserTrade& t) {
    return SHAPE(t.id, t.resourceKind, t.price, t.endDate, t.amount);
}
static Json::Value shape(const UserVote& v) {
    return SHAPE(v.id, v.title, v.content, v.time, v.sender, v.agrees, v.disagrees, v.voted);
}
static Json::Value shape(const ShopState& s) {
    return SHAPE(s.refreshTime, s.refreshCount, s.itemIds, s.counts);
}
static Json::Value shape(const NpcCityInfo& c) {
    return SHAPE(c.groupId, c.groupName, c.periodStart, c.troops, c.troopCount, c.ranking1, c.ranking2);
}
static Json::Value shape(const UserClub& c) {
    return SHAPE(c.id, c.name, c.flag, c.flagUrl, c.designation, c.honour, c.founderId, c.foundingTime,
                 c.leaderName, c.rank, c.memberCount, c.masterId, c.staffId, c.logisticsId, c.commanderId,
                 c.crop, c.oil, c.steel, c.metal, c.gold, c.nuclear, c.bulletin, c.description, c.timers,
                 c.officers, c.warList, c.allyList, c.famousCities, c.members, c.invites, c.reports,
                 c.sharedReports, c.techs, c.finishedTechs, c.crct, c.cmct);
}
// The record has no id among its members; in the result the key of the city map tells one city
// from another.
static Json::Value shape(const UserCity& c) {
    return SHAPE(c.name, c.region, c.x, c.y, c.type, c.timerList, c.waitList, c.officerIdList,
                 c.hireableOfficerIdList, c.mayorId, c.mOfficerId, c.wOfficerId, c.rOfficerId, c.buildingList,
                 c.armyMap, c.woundedMap, c.troopIdList, c.crop, c.steel, c.metal, c.oil, c.gold,
                 c.freePopulation, c.support, c.honest, c.tax, c.weather, c.defenceLevel, c.garrisonMap);
}
// The getters are named without their "get", so getPlayerMoney() appears as PlayerMoney, while
// plain members such as achievements keep their names as they are.
static Json::Value shape(const UserPlayerInfo& p) {
    return SHAPE(p.getPlayerID(), p.getPlayerMoney(), p.getPlayerUnbindingMoney(), p.getPlayerBindingMoney(),
                 p.getPlayerAccPoint(), p.getPlayerClubID(), p.getPlayerNick(), p.getPlayerGender(),
                 p.getPlayerFaction(), p.getPlayerHoner(), p.getPlayerRecord(), p.getPlayerDesignation(),
                 p.getPlayerDesignationRank(), p.getPlayerThumbnail(), p.getPlayerThumbnailURL(),
                 p.getPlayerNuclear(), p.getPlayerInfomationDetail(), p.getPlayerLoginTimes(), p.getClubPos(),
                 p.getCityNum(), p.getTotalPopulation(), p.getOfficerFriendShip(), p.getClubName(),
                 p.getFlagName(), p.getScoreBuild(), p.getScoreEconomic(), p.getScoreWar(), p.getScoreArmy(),
                 p.getScoreSafe(), p.getScoreTechnology(), p.getScoreResource(), p.getScoreOfficer(),
                 p.achievements, p.capitalCityId, p.shownMedal, p.groupContribution, p.ronum, p.sid, p.uad);
}

// Joins two halves in one object: what any player has, written by the overload for UserPlayerInfo,
// and what only the player himself has.
static Json::Value shapeOfSelf(const UserSelfInfo& s) {
    Json::Value out = shape(static_cast<const UserPlayerInfo&>(s));
    const Json::Value own = SHAPE(
        s.currentCityId, s.cityList, s.timerList, s.wildGridList, s.wildGridListByType, s.troopIdList,
        s.techList, s.warList, s.heldClub, s.reportedGroupName, s.itemCounts, s.upMap, s.umpMap,
        s.dayTaskTimes, s.userRecords, s.eventTaskList, s.firstCharge, s.loginStreak, s.getTechTimerList());
    // Both halves share one set of names, and a name in both would keep the value from own.
    for (const std::string& name : own.getMemberNames()) out[name] = own[name];
    // Only these ids are asked for. helpInfo comes into being with the first that is set, and is
    // missing when none is.
    for (int id : {5, 7, 73, 78, 79})
        if (s.checkHelpInfo(id)) out["helpInfo"].append(id);
    return out;
}

// Reads everything from the game's single instances, so it shows the state at the moment of the
// call; a comparison needs one call before and one after. The main loop must have its game and the
// store its self info, as both are used at once. The shops and the two maps may be missing and are
// then passed over.
Json::Value shapeOfGame() {
    const auto& store = *QV7UserDataSys::GetInstance();
    const auto& game = *CMainLoop::CreateInstace()->game;
    const auto& quests = *UI_Quest::getInstance();
    const auto& login = *UI_Login::getInstance();
    Json::Value out;
    // The same rule as in named: a store that holds nothing adds no name.
    const auto add = [&](const char* name, const Json::Value& value) {
        if (says(value)) out[name] = value;
    };
    add("self", shapeOfSelf(*store.GetSelfInfo()));
    add("cities", shape(store.GetCityMap()));
    add("intels", shape(store.GetIntelMap()));
    add("mails", shape(store.GetMailMap()));
    add("trades", shape(store.GetTradeMap()));
    add("sales", shape(store.GetSaleMap()));
    add("votes", shape(store.GetVoteMap()));
    add("selfVotes", shape(store.GetSelfVoteMap()));
    add("invites", shape(store.GetInviteMap()));
    add("grids", shape(store.GetGridMap()));
    // These records are fetched one id at a time and not as a map, so one with an id of 100 or
    // more would not appear. A record that is found gets its entry even when all its members are
    // empty.
    for (int64_t id = 1; id <= 99; ++id) { // the ids that the cases use
        if (auto* troop = store.GetUserTroopByID(id)) out["troops"][std::to_string(id)] = shape(*troop);
        if (auto* officer = store.GetUserOfficerByID(id))
            out["officers"][std::to_string(id)] = shape(*officer);
        if (auto* player = store.GetUserPlayerInfoByID(id))
            out["players"][std::to_string(id)] = shape(*player);
        if (auto* city = store.GetNpcCityInfoByID(int32_t(id)))
            out["npcCities"][std::to_string(id)] = shape(*city);
        if (auto* group = store.GetSelfInfo()->getClubInfo(id))
            out["groups"][std::to_string(id)] = shape(*group);
    }
    // Written without add, so both battles appear even when their state is zero.
    for (int battle : {20101, 20201})
        out["battles"][std::to_string(battle)] = store.GetSelfInfo()->getBattleState(battle);
    for (int kind : {1, 8}) add(kind == 1 ? "topGroups" : "topPlayers", shape(store.getTopInfo(kind)));
    // Only the indexes of the squares that are set are listed, not a value for each of the 900.
    for (int square = 0; square < 900; ++square)
        if (store.GetUserSquareByIndex(square)) out["squares"].append(square);
    // A shop whose members are all empty is left out by add, just like one that isn't there.
    if (store.GetUserGoldShop()) add("goldShop", shape(*store.GetUserGoldShop()));
    if (store.GetUserGroupShop()) add("groupShop", shape(*store.GetUserGroupShop()));
    // These prices are static members, so they belong to no single trade and the trades above
    // don't show them. The names begin behind the "::".
    add("prices", SHAPE(UserTrade::cropMiddlePrice, UserTrade::steelMiddlePrice, UserTrade::metalMiddlePrice,
                        UserTrade::oilMiddlePrice, UserTrade::goldMiddlePrice));
    add("game", SHAPE(game.ready, game.loggedIn, game.token, game.firstRefresh, game.refusedLogins,
                      game.logoutTime, game.unansweredHeartbeats));
    add("login", SHAPE(login.logInPending, login.gameLoaded, login.mapReloadPending));
    add("quests",
        SHAPE(quests.currentTasks, quests.finishedTasks, quests.battleTasks, quests.dayTaskProgress));
    // Members of several screens share one object, named only by what follows the last arrow. Two
    // of the same name would overwrite each other, so a new one needs a name that isn't here yet.
    add("screens", SHAPE(UI_Event::getInstance()->notices, UI_GroupMap::getInstance()->regionStates,
                         UI_GroupMap::getInstance()->groups, UI_Zhushou::getInstance()->garrisonLevel,
                         UI_Zhushou::getInstance()->garrisonPopulation, silingbuMenu::getInstance()->page,
                         UI_Policy::getInstance()->usesAfterBuy, UI_City::getInstance()->requestPending));
    // Taken as const and tested first, since either map may be null. A refreshStamp of zero leaves
    // the object empty, and add then drops it.
    const CMainLoop& hub = *CMainLoop::CreateInstace();
    if (hub.map) add("map", SHAPE(hub.map->refreshStamp));
    if (hub.miniMap) add("miniMap", SHAPE(hub.miniMap->m_bRefreshPending, hub.miniMap->rebuildAfterJump));
    return out;
}

// Keeps only what changed, going down as long as both sides are objects. From {"a":1,"b":2} to
// {"b":3,"c":4} it gives {"a":null,"b":3,"c":4}. Anything else, lists included, comes whole from
// after. Equal objects give null.
Json::Value difference(const Json::Value& before, const Json::Value& after) {
    Json::Value out;
    if (!before.isObject() || !after.isObject()) return after;
    // Names that are gone get null. As shape leaves out zeros, a count that falls from 5 to 0
    // appears this way as well.
    for (const std::string& name : before.getMemberNames())
        if (!after.isMember(name)) out[name] = Json::Value();
    // A name that is new reads as null from before, which is const and so gains no member by it;
    // the call below then returns the new value whole.
    for (const std::string& name : after.getMemberNames())
        if (before[name] != after[name]) out[name] = difference(before[name], after[name]);
    return out;
}
