#pragma once
#include "game/data/UserCity.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/data/formulas/groups.h"
#include "game/data/formulas/march.h"
#include "game/data/kinds.h"
#include "server/world/Fields.h"
#include "server/world/Fight.h"

// What the world is made of. Field names are the keys of the world file and, where a record travels as it
// stands, of the answers. Times are milliseconds since 1970, a cell is x + 600 y.
namespace server {

// Amounts of the five resources; fractions wait in a city's stores until they are whole.
struct Goods {
    double crop = 0, steel = 0, oil = 0, metal = 0, gold = 0;

    FIELDS(crop, steel, oil, metal, gold)
    static Goods of(int32_t kind, double amount); // 1 crop, 2 steel, 3 oil, 4 metal; else nothing
    Goods& operator+=(const Goods& more);
    Goods operator*(double factor) const;
    Goods operator-() const { return *this * -1; }
    double sum() const { return crop + steel + oil + metal + gold; }
    bool covers(const Goods& price) const;
    bool negative() const { return !covers(Goods()); }
};

struct Building {
    int64_t buid = 0;
    int32_t bid = 0; // series x 100 + level
    int32_t bpx = 0, bpy = 0;
    int32_t lacking = 0; // workers who weren't there when it was put up

    int series() const { return bid / 100; }
    int level() const { return bid % 100; }
    FIELDS(buid, bid, bpx, bpy, lacking)
};

struct Timer {
    int64_t timerid = 0;
    int64_t tbtime = 0, tftime = 0;
    int32_t ttype = 0; // a TimerKind
    int64_t tpara1 = 0, tpara2 = 0, tpara3 = 0;
    std::string timerstr{};
    int32_t hired = 0, lacking = 0; // free people whom a building has taken, and those it wanted besides

    int32_t policy() const { // that it keeps in force
        return ttype == TimerPolicy && tpara1 == PolicyActive ? int32_t(tpara3) : 0;
    }
    bool counting() const { return ttype != TimerDrink && ttype != TimerMine; } // ends by itself
    FIELDS(timerid, tbtime, tftime, ttype, tpara1, tpara2, tpara3, timerstr, hired, lacking)
};

// Training that waits until its building is free.
struct Wait {
    int64_t timerid = 0;
    int32_t tpara1 = 0, tpara2 = 0; // unit, count
    int64_t tpara3 = 0;             // building

    FIELDS(timerid, tpara1, tpara2, tpara3)
};

struct Equipment {
    int32_t ipart = 0, iid = 0;

    FIELDS(ipart, iid)
};

struct Officer {
    using State = UserOfficer::State;
    using enum UserOfficer::State;

    int64_t offiid = 0;
    int32_t ofname = 0, osname = 0, olname = 0, oimage = 0;
    int32_t lv = 1, state = Idle, rankid = 1, star = 1, skid = 0, xskill = 0;
    int32_t rear = 0, milit = 0, wisdom = 0;
    int32_t arear = 0, amilit = 0, awisdom = 0; // by equipment
    int32_t point = 0, loyal = 100, oexp = 0;
    int64_t cityid = 0, playerid = 0;
    std::vector<Equipment> items{};

    int32_t usefulSkill() const { return UserOfficer::usefulSkill(skid, lv); }
    FIELDS(offiid, ofname, osname, olname, oimage, lv, state, rankid, star, skid, xskill, rear, milit, wisdom,
           arear, amilit, awisdom, point, loyal, oexp, cityid, playerid, items)
};

struct City {
    using enum city::Type;

    int64_t cityid = 0, owner = 0;
    std::string cname{};
    int32_t tpid = 0; // template
    int32_t map = 0, cell = 0;
    int32_t ctype = Town;
    Goods stock{};
    double pnum = 0;     // people without work
    int64_t counted = 0; // stock and people are those of this moment
    int32_t psupport = 100, tax = 20, honest = 10, weather = 1;
    std::vector<Building> blist{};
    Counts armies{}, wounded{};
    std::vector<Timer> tlist{};
    std::vector<Wait> wlist{};
    int64_t mayorid = 0, mofficer = 0, wofficer = 0, rofficer = 0;
    bool deserted = false;          // by its commander; whoever conquers it finds something
    std::vector<int32_t> defence{}; // the units that meet a raid, in their order

    const Building* best(int series) const; // the highest of its kind
    int level(int series) const;
    FIELDS(cityid, owner, cname, tpid, map, cell, ctype, stock, pnum, counted, psupport, tax, honest, weather,
           blist, armies, wounded, tlist, wlist, mayorid, mofficer, wofficer, rofficer, deserted, defence)
};

struct Mail {
    using Kind = mails::Kind;
    using enum mails::Kind;

    int64_t mid = 0, mlid = 0, mtime = 0;
    std::string msender{}, mrecver{}, mtitle{}, mcontent{};
    bool read = false;
    int32_t mtype = System;
    std::vector<int32_t> items{}; // attached
    bool taken = false;

    FIELDS(mid, mlid, mtime, msender, mrecver, mtitle, mcontent, read, mtype, items, taken)
};

// A line of the intelligence list: something that runs, or that ended.
struct Intel {
    using Kind = intel::Kind;
    using enum intel::Kind;

    int64_t uiid = 0;
    int64_t uisi = 0;  // who caused it
    int64_t uicid = 0; // troop, fight or report
    int64_t uici = 0;
    std::string uic{};
    int32_t uitype = 0;
    int64_t uitime = 0;
    int32_t uitar = 0; // cell
    int64_t uiwinner = 0;
    int32_t emg = 0;
    int32_t ttype = 0; // kind of the target cell
    bool isr = false;  // read

    bool isBattle() const { return uitype == PlunderReport || uitype == ConquestReport; }
    FIELDS(uiid, uisi, uicid, uici, uic, uitype, uitime, uitar, uiwinner, emg, ttype, isr)
};

// What a player's cities held at one moment.
struct Holdings {
    int64_t time = 0;
    Goods stock{};
    double people = 0;
    std::set<int32_t> techs{};
    Counts wounded{};

    FIELDS(time, stock, people, techs, wounded)
};

// A word to the game itself, carried by the next heartbeat.
struct Notice {
    using Kind = news::Kind;
    using enum news::Kind;

    int32_t mt = 0;
    int64_t mp1 = 0;
    std::string mp2{};

    FIELDS(mt, mp1, mp2)
};

struct Shop {
    struct Slot {
        int32_t ski = 0, skn = 0; // item, how many are left

        FIELDS(ski, skn)
    };
    int64_t lut = 0; // last refresh
    int32_t uts = 0; // refreshes used
    std::vector<Slot> sl{};

    FIELDS(lut, uts, sl)
};

struct ChatLine {
    int64_t sid = 0, rid = 0; // sender, receiver
    std::string mc{};
    int64_t mt = 0;

    FIELDS(sid, rid, mc, mt)
};

// What is counted of a player's doings. The tables of events and missions name them by number.
enum class Deed {
    BattleWon = 1,
    LandConquered,
    SoldierTrained,
    TransportDone,
    PassTaken,
    FamousCityTaken,
    OfficerHired,
    EnemyDestroyed,
    PlayerBeaten,
    PlayersUnitDestroyed
};

// A word of those who run the world to everybody.
struct Bulletin {
    std::string bt{}, bc{}, bs{}; // title, text, signature
    int64_t btime = 0;

    FIELDS(bt, bc, bs, btime)
};

// How often a member has researched for his group on one day.
struct Researches {
    int64_t day = 0;
    int32_t withGoods = 0, withDiamonds = 0;

    Researches on(int64_t today) const { return today == day ? *this : Researches{today}; }
    FIELDS(day, withGoods, withDiamonds)
};

struct Player {
    int64_t id = 0;
    std::string unick{};
    int32_t gender = 0, faction = 1, uthum = 0;
    int64_t umoney = 0, bmoney = 0; // diamonds, bought and given
    int64_t uacp = 0;               // skill points
    int32_t ofriend = 0;            // friendship of the officers' club
    int32_t honer = 0, record = 0, nuclear = 0, infodetail = 0, lcount = 0;
    int32_t zone = 0;      // seconds east of Greenwich, where his days begin
    int64_t zoneSince = 0; // when it last changed
    int32_t zoneStep = 0;  // by how much, when he went east
    int32_t design = 0;    // title
    int32_t aa = 0;        // medal shown
    int64_t clubid = 0;
    int64_t uccid = 0;         // capital
    std::set<int32_t> hinfo{}; // help pages seen
    Counts items{};
    std::set<int32_t> techs{};
    std::vector<Timer> ptlist{};
    Counts policyHours{}; // by policy type
    std::vector<Officer> officers{};
    std::vector<Officer> offers{}; // in the club
    Officer guest{};               // of the club, until he is hired
    int64_t guestDay = 0;
    std::map<int64_t, int64_t> medals{}; // -> when it was earned
    std::vector<Mail> mails{};
    std::vector<Intel> past{}; // newest last
    Holdings lastSeen{};
    std::vector<Notice> notices{};
    std::set<int32_t> finishedTasks{};
    std::vector<int32_t> tasks{};
    std::map<int64_t, int64_t> dayTasks{}; // task -> when it was done
    int32_t streak = 0;                    // days in a row
    int64_t lastDay = 0;                   // number of the last day played
    int64_t dayReward = 0;                 // day of the last month card reward
    Counts deeds{};                        // by Deed
    Counts eventsPaid{};                   // task -> how often
    std::set<std::string> orders{};        // for money, booked
    std::set<int32_t> missionsDone{}, missionsPaid{};
    std::set<std::string> gifts{};
    std::set<int32_t> charged{}; // diamond packs whose first bonus is used
    Shop shop{}, groupShop{};
    int64_t contribution = 0, contributionTotal = 0;
    int32_t post = 0; // in the group
    Researches researches{};
    int64_t nextRaid = 0; // of his rival
    bool standIn = false; // one of the world's own commanders, for whom the server answers

    int64_t money() const { return umoney + bmoney; }
    Officer* officer(int64_t id);
    void did(Deed deed, int32_t count = 1) { deeds[int64_t(deed)] += count; }
    FIELDS(id, unick, gender, faction, uthum, umoney, bmoney, uacp, ofriend, honer, record, nuclear,
           infodetail, lcount, zone, zoneSince, zoneStep, design, aa, clubid, uccid, hinfo, items, techs,
           ptlist, policyHours, officers, offers, guest, guestDay, medals, mails, past, lastSeen, notices,
           finishedTasks, tasks, dayTasks, streak, lastDay, dayReward, deeds, eventsPaid, orders,
           missionsDone, missionsPaid, gifts, charged, shop, groupShop, contribution, contributionTotal,
           researches, nextRaid, standIn, post)
};

struct Account {
    std::string password{}; // hashed
    std::string token{};    // hash of the one that opened last
    int64_t player = 0;

    FIELDS(password, token, player)
};

struct Troop {
    using enum UserTroop::State;
    using enum formulas::Errand;

    int64_t tid = 0, player = 0;
    int64_t cid = 0;                 // home city
    std::vector<int64_t> officers{}; // by their places, 0 in an empty one
    int32_t mid = 0;                 // map
    int32_t cell = 0, from = 0;
    int32_t ts = Camping;
    int32_t tat = 0;
    Goods cargo{};
    Counts army{};
    std::vector<int32_t> tglist{}; // corners of the route
    int64_t tbtime = 0, tftime = 0;
    bool ab = false; // comes home after a conquest

    bool attacks() const { return tat == Rob || tat == Conquer || tat == ConquerTown; }
    int32_t target() const { return ts == Marching && !tglist.empty() ? tglist.back() : cell; }
    FIELDS(tid, player, cid, officers, mid, cell, from, ts, tat, cargo, army, tglist, tbtime, tftime, ab)
};

// A cell that is or was somebody's; all others stand as the map file has them.
struct Land {
    int32_t map = 0, cell = 0;
    int64_t owner = 0;
    int64_t city = 0; // that holds it
    int64_t troop = 0;
    int64_t mined = 0;  // since when its yield piles up; 0 while it lies idle
    int64_t robbed = 0; // of that yield

    static int64_t key(int32_t map, int32_t cell) { return int64_t(map) * 1'000'000 + cell; }
    FIELDS(map, cell, owner, city, troop, mined, robbed)
};

// A famous city of Europe that somebody has fought for. The troops in it are those that camp on its cell.
struct Stronghold {
    int64_t group = 0, since = 0;   // that holds it
    Counts fallen{};                // of its militia
    int64_t struck = 0;             // last; a day later the militia is whole again
    Counts byGroups{}, byPlayers{}; // defenders destroyed since it was last whole

    FIELDS(group, since, fallen, struck, byGroups, byPlayers)
};

struct Invite {
    using Kind = membership::Proposal;
    using enum membership::Proposal;

    int64_t inviteid = 0, ibeginid = 0, itargetid = 0;
    int32_t itype = 0;
    std::string istring{}, ibname{}, itname{};

    FIELDS(inviteid, ibeginid, itargetid, itype, istring, ibname, itname)
};

struct SharedReport {
    int64_t rid = 0;
    std::string sender{}, rc{};

    FIELDS(rid, sender, rc)
};

struct Group {
    int64_t clubid = 0;
    std::string clubname{}, cbulletin{}, cdesc{};
    int32_t number = 0; // in the order of founding
    int64_t founder = 0, cftime = 0;
    int32_t flag = 0;
    Goods stock{};
    int64_t honour = 0; // earned by what members gave
    std::set<int64_t> wars{}, allies{};
    std::set<int32_t> techs{}; // finished levels
    Counts experience{};       // level that is researched -> so far
    std::vector<SharedReport> shared{};

    FIELDS(clubid, clubname, cbulletin, cdesc, number, founder, cftime, flag, stock, honour, wars, allies,
           techs, experience, shared)
};

// On the market; a deal once it has a buyer.
struct Offer {
    int64_t tid = 0, seller = 0, buyer = 0;
    int32_t restype = 0;
    int64_t rescount = 0; // single units
    double tprice = 0;    // diamonds for 10,000
    int64_t edate = 0;    // when it ends; of a deal, when it was made
    int64_t wanted = 0;   // when one of the world's own commanders takes it, 0 for never

    FIELDS(tid, seller, buyer, restype, rescount, tprice, edate, wanted)
};

struct Topic {
    int64_t fid = 0, author = 0, btime = 0;
    std::string tt{}, ct{};
    std::set<int64_t> agrees{}, disagrees{};

    FIELDS(fid, author, btime, tt, ct, agrees, disagrees)
};

struct Practice {
    int64_t id = 0, player = 0, ends = 0;
    int32_t cell = 0, level = 0, hours = 0;
    std::vector<int64_t> officers{};

    FIELDS(id, player, ends, cell, level, hours, officers)
};

} // namespace server
