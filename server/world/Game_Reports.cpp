#include "server/commands/FightShapes.h"
#include "server/commands/Shapes.h"
#include "server/world/Game.h"

#include <algorithm>
#include <ranges>

// What has happened: the entries of a player's history and the reports behind them.
namespace server {
namespace {

// A report stays while a person's history or a group's list leads to it. So do the latest: their entries may
// still be to come. Of what the world's own commanders remember, people come to what was shown to everybody,
// and to the last battles, which the page of a group tells of.
void dropForgotten(World& world) {
    constexpr int Latest = 20, OnAPage = 40; // 30, but it may be open for a while
    if (std::ssize(world.reports) <= Latest) return;
    std::set<int64_t> wanted;
    std::map<int64_t, std::set<int64_t, std::greater<>>> pages;
    for (const auto& [id, player] : world.players)
        for (const Intel& event : player.past)
            if (!player.standIn || !world.closed.contains(event.uicid))
                wanted.insert(event.uicid);
            else if (event.isBattle())
                pages[player.clubid].insert(event.uicid);
    for (const auto& [group, battles] : pages)
        for (int64_t id : battles | std::views::take(OnAPage)) wanted.insert(id);
    for (const auto& [id, group] : world.groups)
        for (const SharedReport& shared : group.shared) wanted.insert(shared.rid);
    const int64_t firstLatest = std::prev(world.reports.end(), Latest)->first;
    std::erase_if(world.reports, [&](const auto& report) {
        return report.first < firstLatest && !wanted.contains(report.first);
    });
    std::erase_if(world.closed, [&](int64_t id) { return !world.reports.contains(id); });
}

// Spies stand in the attacker's places of a battle that wasn't fought.
void putSpies(const Counts& army, Json::Value& report) {
    auto unit = army.begin();
    for (int slot = 0; slot < fight::FieldSlots; ++slot) {
        const bool taken = fight::attacks(slot) && unit != army.end();
        report["iaslot"].append(Json::Int64(taken ? unit->first : 0));
        report["inslot"].append(taken ? unit++->second : 0);
    }
}

void putSeen(const Counts& units, Json::Value& report) {
    for (const auto& [unit, count] : units) {
        if (count <= 0) continue;
        Json::Value& line = report["alist"].append(Json::objectValue);
        line["aid"] = Json::Int64(unit);
        line["anum"] = std::to_string(count); // the report shows it as it stands
    }
}

void putSeen(const Rules& rules, const City& city, const Player& host, Json::Value& report) {
    constexpr int Inventions = 218; // each stands for itself
    report["dcid"] = Json::Int64(city.cityid);
    for (const Building& building : city.blist)
        if (building.level() > 0) report["blist"].append(building.bid);
    for (int32_t tech : host.techs) // of each the highest level
        if (!host.techs.contains(tech + 1) || tech / 100 == Inventions) report["tlist"].append(tech);
    report["popu"] = Json::Int64(city.pnum + rules.employed(city));
    report["psupport"] = city.psupport;
    put(city.stock, report);
}

void putDefendingOfficers(const Json::Value& officers, Json::Value& report) {
    static constexpr const char* posts[] = {"mo", "ro", "wo"};
    for (Json::ArrayIndex i = 0; i < officers.size() && i < std::size(posts); ++i) {
        report["folist"].append(officers[i]);
        report[posts[i] + std::string("lv")] = officers[i]["frlv"];
        report[posts[i] + std::string("star")] = officers[i]["frst"];
    }
}

} // namespace

void Game::file(int64_t id, const Json::Value& report) {
    dropForgotten(world);
    world.reports[id] = std::make_shared<std::string>(writeJson(report));
    world.closed.insert(id);
}

std::optional<Json::Value> Game::report(int64_t id) const {
    const auto found = world.reports.find(id);
    Json::Value report;
    if (found == world.reports.end() || !parseJson(*found->second, report) || !report.isObject()) return {};
    return report;
}

// Whom it tells of, and their groups.
bool Game::mayRead(const Player& player, int64_t report) const {
    const auto has = [&](const Player& each) {
        return std::ranges::count(each.past, report, &Intel::uicid) > 0;
    };
    if (!world.closed.contains(report) || has(player)) return true;
    const auto group = world.groups.find(player.clubid);
    return group != world.groups.end() &&
           (std::ranges::count(group->second.shared, report, &SharedReport::rid) ||
            std::ranges::any_of(world.players | std::views::values, [&](const Player& each) {
                return each.clubid == player.clubid && has(each);
            }));
}

void Game::showReport(const Player& speaker, const std::string& line) {
    constexpr std::string_view Tag = "[SHR]";
    Json::Value shared;
    if (!line.starts_with(Tag) || !parseJson(line.substr(Tag.size()), shared)) return;
    const int64_t id = JsonView(shared)["id"].big();
    if (mayRead(speaker, id)) world.closed.erase(id);
}

void Game::remember(Player& player, Intel event) {
    event.uiid = world.newId();
    event.uitime = now();
    // These two have no page on which they could be read.
    event.isr = event.uitype == Intel::DispatchResult || event.uitype == Intel::FleeReport;
    if (auto capital = world.cities.find(player.uccid);
        !event.ttype && capital != world.cities.end() && Terrain::holds(event.uitar))
        event.ttype = gridType(capital->second.map, event.uitar);
    constexpr size_t Most = 100;
    if (player.past.size() >= Most) player.past.erase(player.past.begin());
    player.past.push_back(std::move(event));
    tell(player, Notice::NewIntelligence);
}

void Game::markRead(Player& player, int64_t report) {
    for (Intel& event : player.past)
        if (event.uicid == report) event.isr = true;
}

// The game reads such a report as a troop, so it has an id that no living one has.
void Game::reportArrival(Player& owner, const Troop& troop, Intel::Kind kind) {
    Troop arrived = troop;
    arrived.tid = world.newId();
    file(arrived.tid, troopShape(*this, arrived));
    remember(owner, {.uisi = owner.id,
                     .uicid = arrived.tid,
                     .uitype = kind,
                     .uitar = troop.cell,
                     .uiwinner = kind == Intel::FleeReport ? -1 : owner.id});
}

// The game reckons what was earned from the hours between its two times, however fast the world runs.
void Game::reportPractice(Player& owner, const Practice& practice, int64_t officer, const Counts& found) {
    const int64_t id = world.newId();
    Json::Value report;
    report["rtype"] = 1;
    report["stime"] = Json::Int64(now() - int64_t(practice.hours) * 3600'000);
    report["etime"] = Json::Int64(now());
    report["aid"] = Json::Int64(owner.id);
    report["aname"] = owner.unick;
    report["did"] = Json::Int64(officer);
    report["ilist"] = counts(found, "iindex", "inum");
    file(id, report);
    remember(owner, {.uisi = owner.id, .uicid = id, .uitype = Intel::PracticeResult, .uitar = practice.cell});
}

void Game::spy(Troop& troop) {
    Player& owner = *player(troop.player);
    const Defenders standing = defenders(troop);
    Player* host = standing.player;
    Json::Value report;
    report["rtype"] = 2;
    report["stime"] = report["etime"] = Json::Int64(now());
    report["aid"] = Json::Int64(owner.id);
    report["aname"] = owner.unick;
    report["acid"] = Json::Int64(troop.cid);
    report["did"] = Json::Int64(host ? host->id : 0);
    report["dname"] = standing.name;
    report["posx"] = troop.cell % Terrain::Side;
    report["posy"] = troop.cell / Terrain::Side;
    report["folist"] = fightOfficers(owner, troop.officers, true);
    putSpies(troop.army, report);
    putSeen(standing.units, report);
    putSeen(standing.wall, report);
    put(Goods(), report);
    if (host) putDefendingOfficers(fightOfficers(*host, standing.officers, false), report);
    if (host && standing.city) putSeen(rules, *city(*host, standing.city->cityid), *host, report);

    const int64_t id = world.newId();
    file(id, report);
    const Intel event{
        .uisi = owner.id, .uicid = id, .uitype = Intel::SpyReport, .uitar = troop.cell, .uiwinner = owner.id};
    remember(owner, event);
    if (host && host != &owner) remember(*host, event);
    sendHome(troop);
}

} // namespace server
