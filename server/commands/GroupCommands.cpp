#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"

#include <algorithm>

// Groups of players: founding, joining, posts, diplomacy, stores and technologies.
namespace server {
namespace {

enum Post : int32_t { Leader = 1, LastOfficer = 6, Member = 7 };

Group* groupOf(Game& game, int64_t id) {
    auto found = game.world.groups.find(id);
    return found == game.world.groups.end() ? nullptr : &found->second;
}

const GameGuildPost* rights(const Game& game, const Player& player) {
    return player.clubid ? game.rules.tables.GetGameGuildPost(player.post) : nullptr;
}

void join(Player& player, const Group& group, int32_t post) {
    player.clubid = group.clubid;
    player.post = post;
    player.contribution = 0;
}

void notice(Game& game, Group& group, int32_t type, const std::string& target) {
    Json::Value text;
    text["type"] = type;
    text["target"] = target;
    for (Player* member : members(game, group.clubid))
        game.mail(*member, {.mcontent = writeJson(text), .mtype = Mail::GroupNotice});
}

Answer found(Game& game, Player& player, JsonView body) {
    enum { WithGold = 1, WithDiamonds };
    City* city = game.city(player, body["cityid"].big());
    const std::string name = body["clubname"].text();
    const bool taken = std::ranges::any_of(game.world.groups,
                                           [&](const auto& each) { return each.second.clubname == name; });
    if (!city || name.empty() || taken || player.clubid) return Answer::refused();
    const int32_t way = body["cctype"].integer();
    if (way == WithDiamonds ? !Game::payDiamonds(player, 100)
                            : way != WithGold || !Game::pay(*city, {.gold = 5000}))
        return Answer::refused();
    const int64_t id = game.world.newId();
    Group& group = game.world.groups[id];
    group.clubid = id;
    group.clubname = name;
    group.cdesination = 2201;
    group.founder = player.id;
    group.cftime = game.now();
    group.flag = body["flagindex"].integer();
    join(player, group, Leader);
    Json::Value out;
    out["clubid"] = Json::Int64(id);
    out["cname"] = name;
    return out;
}

Json::Value ownGroup(Game& game, const Group& group) {
    const auto people = members(game, group.clubid);
    auto holder = [&](int32_t post) {
        auto found = std::ranges::find(people, post, &Player::post);
        return Json::Int64(found == people.end() ? 0 : (*found)->id);
    };
    Json::Value out;
    out["clubid"] = Json::Int64(group.clubid);
    out["clubname"] = group.clubname;
    out["tpn"] = topShape(game, group)["tpn"];
    out["cflagurl"] = "";
    out["cbulletin"] = group.cbulletin;
    out["cdesc"] = group.cdesc;
    out["cflag"] = group.flag;
    out["cdesination"] = group.cdesination;
    out["rank"] = int(std::ranges::count_if(
        game.world.groups, [&](const auto& each) { return each.second.honour > group.honour; }));
    out["crct"] = group.researches;
    out["cmct"] = 100;
    out["cftime"] = Json::Int64(group.cftime);
    out["cfounder"] = Json::Int64(group.founder);
    out["cmaster"] = holder(1);
    out["cstaff"] = holder(3);
    out["clogitics"] = holder(4);
    out["ccommander"] = holder(2);
    out["cnuclear"] = 0;
    for (const char* kind : {"crop", "metal", "steel", "oil", "gold"})
        out["c" + std::string(kind)] = Json::Int64(toJson(group.stock)[kind].asDouble());
    out["chonor"] = group.honour;
    out["cmlist"] = out["invitelist"] = out["coffilist"] = out["ctlist"] = Json::arrayValue;
    for (Player* member : people) {
        out["cmlist"].append(memberShape(*member));
        for (const Officer& officer : member->officers)
            if (officer.state >= Officer::InGroup) out["coffilist"].append(toJson(officer));
    }
    for (const auto& [id, invite] : game.world.invites)
        if (invite.itargetid == group.clubid || invite.ibeginid == group.clubid) {
            Json::Value& line = out["invitelist"].append(toJson(invite));
            line["istate"] = 0;
        }
    out["cwarlist"] = toJson(group.wars);
    out["callylist"] = toJson(group.allies);
    out["rctlist"] = toJson(group.techs);
    out["ctechlist"] = counts(group.experience, "cti", "cte");
    return out;
}

Answer information(Game& game, Player& player, JsonView body) {
    const int64_t asked = body["clubid"].big() ? body["clubid"].big() : player.clubid;
    Json::Value out;
    if (const Group* group = groupOf(game, asked)) {
        out = asked == player.clubid ? ownGroup(game, *group) : topShape(game, *group);
        if (asked != player.clubid) out["MY_TOP"] = 0;
    } else {
        out["clubid"] = 0;
    }
    return out;
}

Answer ranking(Game& game, Player&, JsonView body) {
    enum { Groups = 1, Players = 8 };
    constexpr size_t Size = 20;
    const int32_t page = std::max(1, body["TOPTEN_PAGE"].integer()), type = body["tt"].integer();
    std::vector<Json::Value> lines;
    if (type == Players)
        for (const auto& [id, each] : game.world.players) lines.push_back(topShape(game, each));
    else
        for (const auto& [id, group] : game.world.groups) lines.push_back(topShape(game, group));
    std::ranges::stable_sort(lines, std::greater(),
                             [](const Json::Value& line) { return line["tc"].asInt(); });
    Json::Value out;
    out["TOPTEN_TYPE_ID"] = type;
    out["TOPTEN_PAGE"] = page;
    out["TOPTEN_STRING"] = Json::arrayValue;
    for (size_t i = (page - 1) * Size; i < std::min(lines.size(), page * Size); ++i)
        out["TOPTEN_STRING"].append(lines[i]);
    return out;
}

Answer list(Game& game, Player&, JsonView body) {
    Json::Value out;
    out["clubs"] = Json::arrayValue;
    for (JsonView id : body["clubid"])
        if (const Group* group = groupOf(game, id.big())) out["clubs"].append(topShape(game, *group));
    return out;
}

Answer invite(Game& game, Player& player, JsonView body) {
    Invite invite{.itype = body["itype"].integer(), .istring = body["istring"].text()};
    if (invite.itype == Invite::Application) {
        const Group* group = groupOf(game, body["itargetid"].big());
        if (!group || player.clubid) return Answer::refused();
        invite.ibeginid = player.id;
        invite.ibname = player.unick;
        invite.itargetid = group->clubid;
        invite.itname = group->clubname;
    } else if (invite.itype == Invite::Invitation) {
        Player* guest = body["itargetid"].big() ? game.player(body["itargetid"].big())
                                                : game.playerNamed(body["itname"].text());
        const Group* group = groupOf(game, player.clubid);
        const GameGuildPost* post = rights(game, player);
        if (!guest || !group || !post || !post->approve || guest->clubid) return Answer::refused();
        invite.ibeginid = group->clubid;
        invite.ibname = group->clubname;
        invite.itargetid = guest->id;
        invite.itname = guest->unick;
    } else {
        return Answer::refused();
    }
    for (const auto& [id, other] : game.world.invites)
        if (other.itype == invite.itype && other.ibeginid == invite.ibeginid &&
            other.itargetid == invite.itargetid)
            return {};
    invite.inviteid = game.world.newId();
    game.world.invites[invite.inviteid] = invite;
    return {};
}

// An invitation is answered by whoever it was sent to; the sender may take it back.
Answer answerInvite(Game& game, Player& player, JsonView body) {
    enum Reason { Gone = -1, Taken = -2, Full = -3, NoRight = -4 };
    auto found = game.world.invites.find(body["inviteid"].big());
    if (found == game.world.invites.end()) return Answer::refused("cjec", Gone);
    const Invite invite = found->second;
    const bool application = invite.itype == Invite::Application;
    Player* guest = game.player(application ? invite.ibeginid : invite.itargetid);
    const Group* group = groupOf(game, application ? invite.itargetid : invite.ibeginid);
    const GameGuildPost* post = rights(game, player);
    const bool guestSpeaks = guest == &player;
    const bool groupSpeaks = group && player.clubid == group->clubid && post && post->approve;
    if (!guestSpeaks && !groupSpeaks) return Answer::refused("cjec", NoRight);
    if (body["inviteop"].integer() == 1) {
        if (application ? !groupSpeaks : !guestSpeaks) return Answer::refused("cjec", NoRight);
        if (!guest || !group) return Answer::refused("cjec", Gone);
        if (guest->clubid) return Answer::refused("cjec", Taken);
        const GameGroupDesignation* size = game.rules.tables.GetGameGroupDesignationByID(group->cdesination);
        if (size && int(members(game, group->clubid).size()) >= size->ppl)
            return Answer::refused("cjec", Full);
        join(*guest, *group, Member);
    }
    game.world.invites.erase(found);
    return {};
}

void leave(Game& game, Player& player) {
    const int64_t group = player.clubid;
    const bool led = player.post == Leader;
    player.clubid = 0;
    player.post = 0;
    for (Officer& officer : player.officers)
        if (officer.state >= Officer::InGroup) officer.state = Officer::Idle;
    auto left = members(game, group);
    if (left.empty()) {
        game.world.groups.erase(group);
        std::erase_if(game.world.invites, [&](const auto& each) {
            return each.second.ibeginid == group || each.second.itargetid == group;
        });
    } else if (led) {
        std::ranges::min(left, {}, &Player::post)->post = Leader;
    }
}

Answer operate(Game& game, Player& player, JsonView body) {
    enum { Promote = 2, ChangePost = 3, Expel = 4, Leave = 5, Texts = 6, Share = 7 };
    Group* group = groupOf(game, player.clubid);
    const GameGuildPost* post = rights(game, player);
    if (!group || !post) return Answer::refused();
    Player* member = game.player(body["copt"].big());
    const bool ranked = member && member->clubid == player.clubid && player.post < member->post;
    switch (body["cop"].integer()) {
    case Promote:
    case ChangePost: {
        const int32_t given = body["copap"].integer();
        if (!ranked || given < Leader || given > Member || (given == Leader && player.post != Leader) ||
            (given != Leader && given <= player.post))
            return Answer::refused();
        for (Player* other : members(game, group->clubid))
            if (given <= LastOfficer && other->post == given) other->post = Member;
        member->post = given;
        return {};
    }
    case Expel:
        if (!ranked || player.post > LastOfficer) return Answer::refused();
        leave(game, *member);
        return {};
    case Leave: leave(game, player); return {"cope", 0}; // tells the game that it has no group any more
    case Texts:
        if (!post->board) return Answer::refused();
        group->cdesc = body["copd"].text();
        group->cbulletin = body["copb"].text();
        return {};
    case Share: {
        constexpr size_t Most = 30;
        if (group->shared.size() >= Most) group->shared.erase(group->shared.begin());
        group->shared.push_back({body["coprid"].big(), player.unick, body["copd"].text()});
        return {};
    }
    }
    return Answer::refused();
}

void proposeTo(Game& game, const Group& from, const Group& to, Invite::Kind kind) {
    const int64_t id = game.world.newId();
    game.world.invites[id] = {id, from.clubid, to.clubid, kind, "", from.clubname, to.clubname};
}

Answer diplomacy(Game& game, Player& player, JsonView body) {
    enum Step {
        War = 1,
        AskPeace,
        MakePeace,
        RefusePeace,
        EndAlliance,
        AskAlliance,
        MakeAlliance,
        RefuseAlliance
    };
    enum Notice { AtWar = 1, PeaceAsked, Peace, AllianceEnded = 5, AllianceAsked, Allied };
    const int32_t step = body["dipop"].integer();
    const int64_t named = body["dipcid"].big();
    Group* own = groupOf(game, player.clubid);
    const GameGuildPost* post = rights(game, player);
    const bool reply =
        step == MakePeace || step == RefusePeace || step == MakeAlliance || step == RefuseAlliance;
    auto request = game.world.invites.find(named);
    if (!own || !post || !post->diplo) return Answer::refused();
    if (reply && (request == game.world.invites.end() || request->second.itargetid != own->clubid))
        return Answer::refused();
    Group* other = groupOf(game, reply ? request->second.ibeginid : named);
    if (!other || other == own) return Answer::refused();

    auto tellBoth = [&](Notice what) {
        notice(game, *own, what, other->clubname);
        notice(game, *other, what, own->clubname);
    };
    auto change = [&](std::set<int64_t> Group::*list, bool on) {
        for (auto [one, two] : {std::pair(own, other), std::pair(other, own)})
            on ? void((one->*list).insert(two->clubid)) : void((one->*list).erase(two->clubid));
    };
    switch (step) {
    case War:
        change(&Group::wars, true);
        change(&Group::allies, false);
        tellBoth(AtWar);
        break;
    case AskPeace:
        proposeTo(game, *own, *other, Invite::Peace);
        notice(game, *other, PeaceAsked, own->clubname);
        break;
    case MakePeace:
        change(&Group::wars, false);
        tellBoth(Peace);
        break;
    case EndAlliance:
        change(&Group::allies, false);
        tellBoth(AllianceEnded);
        break;
    case AskAlliance:
        proposeTo(game, *own, *other, Invite::Alliance);
        notice(game, *other, AllianceAsked, own->clubname);
        break;
    case MakeAlliance:
        change(&Group::allies, true);
        tellBoth(Allied);
        break;
    case RefusePeace:
    case RefuseAlliance: break;
    default: return Answer::refused();
    }
    if (reply) game.world.invites.erase(request);
    return {};
}

double Goods::*kindOf(int32_t code) {
    static constexpr double Goods::*kinds[] = {nullptr,     &Goods::crop,  &Goods::steel,
                                               &Goods::oil, &Goods::metal, &Goods::gold};
    return code >= 1 && code <= 5 ? kinds[code] : nullptr;
}

Answer contribute(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    Group* group = groupOf(game, player.clubid);
    Goods given;
    for (JsonView gift : body["gdonareso"])
        if (auto kind = kindOf(gift["crtype"].integer())) given.*kind += double(gift["cres"].big());
    if (!city || !group || given.negative() || given.sum() <= 0 || !Game::pay(*city, given))
        return Answer::refused();
    group->stock += given;
    const auto merit = int64_t(given.sum() / 100);
    player.contribution += merit;
    player.contributionTotal += merit;
    group->honour += int32_t(merit / 10);
    return {};
}

Answer sendOfficer(Game&, Player& player, JsonView body) {
    enum { Send = 1, Recall };
    Officer* officer = player.officer(body["offiid"].big());
    const bool there = officer && officer->state >= Officer::InGroup;
    const int32_t what = body["coop"].integer();
    if (!officer || !player.clubid ||
        (what == Send ? officer->state != Officer::Idle : what != Recall || !there))
        return Answer::refused();
    officer->state = what == Send ? Officer::InGroup : Officer::Idle;
    return {};
}

Answer battleRecords(Game& game, Player& player, JsonView body) {
    const Group* group = groupOf(game, player.clubid);
    const bool shared = body["eshared"].flag();
    Json::Value list(Json::arrayValue);
    auto add = [&](int64_t id) -> Json::Value* {
        const Json::Value* found = game.report(id);
        if (!found || (*found)["rtype"].asInt() != 1) return nullptr;
        const Json::Value& report = *found;
        Json::Value& line = list.append(Json::objectValue);
        line["rid"] = Json::Int64(id);
        line["cran"] = report["aname"];
        line["cracn"] = report["acn"];
        line["crdn"] = report["dname"];
        line["crdcn"] = report["dcn"];
        line["rwin"] = report["brr"].asInt() > 0 ? report["aname"] : report["dname"];
        line["rtype"] = 1;
        line["rtime"] = report["etime"];
        line["rpos"] = report["posx"].asInt() + report["posy"].asInt() * Terrain::Side;
        return &line;
    };
    if (group && shared) {
        for (const SharedReport& report : group->shared)
            if (Json::Value* line = add(report.rid)) {
                (*line)["sender"] = report.sender;
                (*line)["rc"] = report.rc;
            }
    } else if (group) {
        std::set<int64_t> ids; // oldest first
        for (const Player* member : members(game, group->clubid))
            for (const Intel& event : member->past) ids.insert(event.uicid);
        for (int64_t id : ids) add(id);
        constexpr size_t Most = 30;
        while (list.size() > Most) list.removeIndex(0, nullptr);
    }
    Json::Value out;
    out[shared ? "csreportlist" : "creportlist"] = list;
    return out;
}

Answer capitals(Game&, Player&, JsonView) {
    Json::Value out;
    out["cwlist"] = out["calist"] = Json::arrayValue;
    return out;
}

Answer technologies(Game& game, Player& player, JsonView body) {
    Json::Value out;
    if (const Group* group = groupOf(game, player.clubid)) {
        out["crct"] = group->researches;
        out["cmct"] = 100;
        out["rctlist"] = toJson(group->techs);
        out["ctechlist"] = counts(group->experience, "cti", "cte");
    }
    return out;
}

Answer researchTogether(Game& game, Player& player, JsonView body) {
    enum { WithResources = 1, WithDiamonds };
    Group* group = groupOf(game, player.clubid);
    const int32_t id = body["cti"].integer();
    const GameGroupTech* tech = game.rules.tables.GetGameGroupTechByID(id);
    const GameGroupDesignation* title =
        group ? game.rules.tables.GetGameGroupDesignationByID(group->cdesination) : nullptr;
    if (!tech || !title || group->techs.contains(id) || title->did % 10 < tech->glv ||
        (tech->lv > 1 && !group->techs.contains(id - 1)))
        return Answer::refused();
    City* city = game.city(player, player.uccid);
    const double each = title->r2cbn;
    const bool diamonds = body["cct"].integer() == WithDiamonds;
    if (diamonds ? !Game::payDiamonds(player, title->d2cbn)
                 : !city || !Game::pay(*city, {each, each, each, each, 0}))
        return Answer::refused();
    const int32_t gain = diamonds ? title->d2cb : title->r2cb;
    const GameGroupTech* before = tech->lv > 1 ? game.rules.tables.GetGameGroupTechByID(id - 1) : nullptr;
    const int32_t needed = before ? before->nextcb : tech->needcb;
    player.contribution += gain;
    player.contributionTotal += gain;
    ++group->researches;
    if ((group->experience[id] += gain) >= needed) {
        group->experience.erase(id);
        group->techs.insert(id);
    }
    return {};
}

} // namespace

CommandTable groupCommands() {
    return {
        {cmd::CreateClub, found},
        {cmd::RefreshClubInfo, information},
        {cmd::TopClub, ranking},
        {cmd::RefreshClubList, list},
        {cmd::InviteClub, invite},
        {cmd::JoinClub, answerInvite},
        {cmd::ClubOP, operate},
        {cmd::ClubDiplomacy, diplomacy},
        {cmd::ClubContribute, contribute},
        {cmd::ClubBuy, done},
        {cmd::ClubOfficerOP, sendOfficer},
        {cmd::ClubBuildArmy, done},
        {cmd::RefreshClubLog, done},
        {cmd::RefreshClubBattleRecord, battleRecords},
        {cmd::RefreshClubCapital, capitals},
        {cmd::RefreshGroupTech, technologies},
        {cmd::ResearchGroupTech, researchTogether},
    };
}

} // namespace server
