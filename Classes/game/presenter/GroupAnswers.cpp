/*
 * Takes in the answers about the player's group: membership, the group's own data, rankings,
 * technologies, shop and battle reports. The group lives in self().heldClub, which readGroup
 * creates or replaces and leaveGroup removes; rankings and the shop go to store(). Handlers write
 * the data first and tell the screens afterwards, because the screens show what is held. Many
 * answers carry uiindex, the number of the screen that asked, and it also decides what a handler
 * does next. groupTech and battleRecords drop their answer when no group is held.
 */
#include "base/bounded.h"
#include "engine/core/log.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/refusals.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/GroupTech.h"
#include "game/ui/group/UI_Capital.h"
#include "game/ui/group/UI_GroupShop.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/UI_Headquarters.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/groups.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/kit/say.h"

namespace answers {

static void refreshGroup(LoginPresenter& game, int screen) {
    game.RefreshClubInfo(self().getPlayerClubID(), screen);
}

// Membership

void groupFounded(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    hideMask();
    if (failed(answer)) return say(msg::GroupNotFounded, Information);
    self().setClubName(nameOf(body["cname"]));
    self().setPlayerClubID(body["clubid"].big());
    UI_Commonbg::getInstance()->closemenu(false);
    UI_Capital::getInstance()->showCapital();
    // The chat is connected anew once the group's id is set, just as leaveGroup does after
    // clearing it.
    hub().DoReconnectChat();
}

void invited(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) return UI_Playerinfo::getInstance()->onNotInvited(body["cjec"].integer());
    UI_Playerinfo::getInstance()->onRefreshPlayerData();
    hideMask();
}

// A reason outside these four is passed over without a message.
static void sayWhyNotJoined(int reason) {
    if (reason == refusal::JoiningFailed) say(msg::Failed);
    if (reason == refusal::GroupFull) say(msg::GroupFull);
    if (reason == refusal::InGroup) say(msg::PlayerHasGroup);
    if (reason == refusal::LeftTooSoon) say(msg::GroupTooSoon);
}

// One answer serves two sides, told apart by uiindex: a group that accepted an applicant, and a
// player who accepted an invitation. Each asks for the group again, but for a different screen.
void joined(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    const int screen = body["uiindex"].integer();
    if (!succeeded(answer)) {
        sayWhyNotJoined(body["cjec"].integer());
        // The list of members is asked for although the order failed, so that an applicant who is
        // no longer there disappears from it.
        if (screen == then::ApplicantAccepted) refreshGroup(game, then::Members); // he may be gone
    } else if (screen == then::ApplicantAccepted) {
        refreshGroup(game, then::AskMembers);
        mailMenu::getInstance()->onJoinClub();
        say(msg::Done);
    } else if (screen == then::InvitationAccepted) {
        refreshGroup(game, then::AskJoinedGroup);
        say(msg::Done);
    }
    // While ready is false the mask stays up, and a later release() takes it down.
    if (game.ready) hideMask();
}

template<class... Screens> static bool anyOpen() {
    // Each screen is tested for null before isLoaded, and the test stops at the first open one.
    // Asking through existing() leaves screens alone that were never made.
    return ((Screens::existing() && Screens::existing()->isLoaded()) || ...);
}

static bool showsGroup() {
    return anyOpen<UI_Capital, UI_Group_Government, UI_Logistics, UI_Headquarters, UI_GroupShop, GroupTech>();
}

static void leaveGroup() {
    constexpr int noPost = 10;
    // The window is closed while the group is still held, since the screens in it show its data.
    if (showsGroup()) UI_Commonbg::getInstance()->closemenu(0);
    self().setPlayerClubID(0);
    self().setClubName("");
    self().setClubPos(noPost);
    // From here heldClub is null, and references taken to the old group are no longer valid. Code
    // that uses it must test it first, as groupTech does.
    self().ReplaceHeldClub(nullptr);
    hub().DoReconnectChat();
}

void groupOperation(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    const int screen = body["uiindex"].integer();
    // Looked at before the status: if this field is sent, the player is out of the group, whatever
    // became of the order itself.
    if (isMember(body, "cope")) {
        say(msg::OutOfGroup, Information);
        return leaveGroup();
    }
    if (!succeeded(answer)) {
        // These two orders refresh their screen even after a failure, so that the list matches the
        // server again.
        if (screen == then::PostGiven || screen == then::MemberExpelled) // the member may be gone
            OnUICallbackbyIndex(game, screen);
        return say(msg::Failed);
    }
    // Leaving takes this path instead of the callback below, because the screens that the callback
    // would refresh have lost their group.
    if (screen == then::LeftGroup) return leaveGroup();
    OnUICallbackbyIndex(game, screen);
    if (screen == then::PostGiven) say(msg::PostChanged);
    if (screen == then::MemberExpelled) say(msg::Done);
}

// The group

void stockChanged(LoginPresenter& game, const BaseResponse&, JsonView) {
    refreshGroup(game, then::AskCityForStores);
}

void officerLent(LoginPresenter& game, const BaseResponse&, JsonView) {
    refreshGroup(game, then::LentOfficers);
}

void diplomacy(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    // Only the message depends on the status. The group is asked for and the screen is called back
    // in both cases, so a refusal does not leave it waiting.
    failed(answer) ? say(msg::Failed) : UI_Groupinfo::getInstance()->onNegotiated();
    refreshGroup(game, then::AskGroupForHub);
    OnUICallbackbyIndex(game, body["uiindex"].integer());
}

static void showOtherGroup(JsonView body) {
    // The body itself has the form of a ranking row, so the reader of the rankings serves here
    // too.
    UI_Groupinfo::getInstance()->loadgroupmenu(
        groups::fromRanking(readRanked(body), body["MY_TOP"].integer()));
}

// Everything but the state comes from the shared readInvitation; the state is read from the row
// here.
static _invite readOwnInvitation(JsonView row) {
    const InviteInfo known = readInvitation(row);
    return {.id = known.id,
            .inviterId = known.inviterId,
            .targetId = known.targetId,
            .kind = known.kind,
            .state = row["istate"].integer(),
            .text = known.text,
            .inviterName = known.inviterName,
            .targetName = known.targetName};
}

static void readMembers(JsonView body, UserClub& group) {
    group.members = readAll(body["cmlist"], readMember);
    // Counted from the list just read, so the number and the list cannot disagree.
    group.memberCount = int32_t(group.members.size());
    group.honour = bounded(body["chonor"]);
    // The own post is found by player id, while the login answer compares nicks.
    for (const _clubmenber& member : group.members)
        if (member.id == self().getPlayerID()) self().setClubPos(member.post);
}

// A technology that the group has begun stands one level below the one it works on.
static void readTechnologiesBegun(JsonView list, UserClub& group) {
    // If cti names a technology of level 3, the series is stored at level 2 with cte beside it;
    // one of level 1 is stored at 0. Ids missing from the tables are skipped.
    for (JsonView row : objects(list))
        if (auto* tech = QV7GameDataSys::GetInstance()->GetGameGroupTechByID(row["cti"].integer()))
            group.setGroupTech(tech->series, tech->lv - 1, row["cte"].integer());
}

// Of each series the highest level counts.
static void readTechnologies(JsonView body, UserClub& group) {
    for (int32_t id : numbers<std::vector<int32_t>>(body["rctlist"])) {
        auto* tech = QV7GameDataSys::GetInstance()->GetGameGroupTechByID(id);
        // Compares ids, not levels, so within a series a higher level must have a higher id. Of
        // 301, 303 and 302 in one series, 301 and then 303 are stored and 302 is skipped.
        if (!tech || id < group.getFinishGroupTech(tech->series)) continue;
        group.finishedTechs[tech->series] = id;
        group.setGroupTech(tech->series, tech->lv, 0);
    }
    // Must follow the loop. A series finished at level 2 with level 3 begun is first set to 2 and
    // 0, then to 2 with its cte; the other way round, the 0 would wipe out the progress.
    readTechnologiesBegun(body["ctechlist"], group);
}

static void readOwnGroup(JsonView body, UserClub& group) {
    // The single fields below are overwritten by each answer. The lists tested with isArray keep
    // their old content when the answer does not bring them, but the war and ally lists are
    // assigned without such a test.
    group.isKnown = true;
    group.id = body["clubid"].big();
    group.leaderName = nameOf(body["tpn"]);
    group.name = nameOf(body["clubname"]);
    group.flag = body["cflag"].integer();
    group.flagUrl = body["cflagurl"].text();
    group.foundingTime = bounded(body["cftime"]);
    group.founderId = body["cfounder"].big();
    group.designation = body["cdesination"].integer();
    group.masterId = body["cmaster"].big();
    group.staffId = body["cstaff"].big();
    group.logisticsId = body["clogitics"].big();
    group.commanderId = body["ccommander"].big();
    group.nuclear = bounded(body["cnuclear"]);
    group.crop = bounded(body["ccrop"]);
    group.metal = bounded(body["cmetal"]);
    group.steel = bounded(body["csteel"]);
    group.oil = bounded(body["coil"]);
    group.gold = bounded(body["cgold"]);
    group.bulletin = body["cbulletin"].text();
    group.description = body["cdesc"].text();
    group.rank = body["rank"].integer();
    group.crct = modest(body["crct"]);
    group.cmct = modest(body["cmct"]);
    // Honour is read in readMembers, so without a member list it keeps its former value.
    if (body["cmlist"].isArray()) readMembers(body, group);
    if (body["invitelist"].isArray()) group.invites = readAll(body["invitelist"], readOwnInvitation);
    if (body["coffilist"].isArray()) group.officers = readAll(body["coffilist"], readOfficer);
    group.warList = numbers<std::list<int64_t>>(body["cwarlist"]);
    group.allyList = numbers<std::list<int64_t>>(body["callylist"]);
    if (body["ctlist"].isArray()) group.timers = readAll(body["ctlist"], readTimer);
    readTechnologies(body, group);
}

static void readGroup(JsonView body) {
    // A positive tcid marks an answer about another group. It is only shown, and the held group is
    // not touched.
    if (body["tcid"].big() > 0) return showOtherGroup(body);
    // Nothing of an earlier group stays.
    if (!self().heldClub || (self().heldClub->id && self().heldClub->id != body["clubid"].big()))
        self().ReplaceHeldClub(std::make_unique<UserClub>());
    // A held group whose id is still 0 is filled in, not replaced. If 7 is held and 9 arrives, a
    // new one takes its place; if 0 is held, it stays and becomes 9.
    UserClub& group = *self().heldClub;
    readOwnGroup(body, group);
    self().setPlayerClubID(group.id);
    self().setClubName(group.name);
    if (body["uiindex"].integer() == then::OwnGroupCard)
        return UI_Groupinfo::getInstance()->loadgroupmenu(group);
    UI_Groupinfo::getInstance()->OnLoadMyGroupInfoOK();
}

void groupInfo(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (!failed(answer)) {
        readGroup(body);
    } else if (body["uiindex"].integer() == then::GroupCard) { // it is gone
        UI_Groupinfo::getInstance()->closemenu();
        say(msg::Failed);
    }
    // Runs after a failure as well, so that the screen that asked stops waiting.
    OnUICallbackbyIndex(game, body["uiindex"].integer());
}

// Rankings

void rankings(LoginPresenter& game, const BaseResponse&, JsonView body) {
    const int kind = body["TOPTEN_TYPE_ID"].integer();
    // The first page starts the ranking anew and later pages add to it. Page 1 has to come first,
    // since it would wipe out pages stored before it.
    if (modest(body["TOPTEN_PAGE"]) == 1) {
        eng::logLine("clear top club begin");
        store().ClearTopInfo(kind);
        eng::logLine("clear top club end");
    }
    for (JsonView row : objects(body["TOPTEN_STRING"])) {
        eng::logLine("add top club begin");
        store().AddTopInfo(kind, std::make_unique<TopInfo>(readRanked(row)));
        eng::logLine("add top club end");
    }
    // Comes before the callback, which therefore finds ready set and the mask gone.
    release(game);
    eng::logLine("top club callback begin");
    OnUICallbackbyIndex(game, body["uiindex"].integer());
    eng::logLine("top club callback end");
}

void groupList(LoginPresenter& game, const BaseResponse&, JsonView body) {
    eng::logLine("Get club top list begin");
    for (JsonView row : objects(body["clubs"])) {
        // Nothing is cleared here, unlike in rankings; entries are handed over under their
        // rankedId.
        const TopInfo entry = readRanked(row);
        eng::logLine("add club top info begin");
        self().AddClubTopInfo(entry.rankedId, entry);
        eng::logLine("add club top info end");
    }
    OnUICallbackbyIndex(game, body["uiindex"].integer());
    eng::logLine("Get club top list end");
}

// Technologies, shop and battles

void groupTech(LoginPresenter& game, const BaseResponse&, JsonView body) {
    UserClub* group = self().heldClub.get();
    // The player may have left the group while the answer was on its way.
    if (!group) return;
    if (body.has("cdesination")) group->designation = body["cdesination"].integer();
    group->crct = modest(body["crct"]);
    group->cmct = modest(body["cmct"]);
    readTechnologies(body, *group);
    GroupTech::getInstance()->follow();
    // The state asked for is that of the capital, which need not be the city on the screen.
    if (body["uiindex"].integer() == then::GroupTechResearched)
        game.RefreshData(section::CityState, self().capitalCityId, then::GroupTechDetail, 0);
}

// After a refusal, too, the list is asked for: another member may have been first.
void techResearched(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (!succeeded(answer)) {
        hideMask();
        say(msg::ResearchNeedsMore);
    }
    // The number sent here comes back as uiindex and makes groupTech go on to refresh the capital.
    game.RefreshGroupTech(then::GroupTechResearched);
}

void groupShop(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (succeeded(answer)) {
        auto shop = std::make_unique<UserGroupShop>();
        readShop(body, *shop);
        // The store takes ownership, so the shop is filled before this line and must not be used
        // after it. The screen reads it from the store.
        store().SetUserGroupShop(std::move(shop));
        UI_GroupShop::getInstance()->showShopList();
    }
    hideMask();
}

void groupShopSale(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    // Only a refusal takes the mask down here. After a sale the list is asked for again, and
    // groupShop hides the mask when it comes.
    if (!succeeded(answer)) return hideMask();
    say(msg::PurchaseComplete, Information);
    UI_GroupShop::getInstance()->setMyContribution();
    game.RefreshGroupShop();
}

static _battlereport readBattle(JsonView row) {
    return {.id = row["rid"].big(),
            .kind = row["rtype"].integer(),
            .time = bounded(row["rtime"]),
            .cell = readCell(row["rpos"]),
            .attacker = nameOf(row["cran"]),
            .attackerGroup = nameOf(row["cracn"]),
            .defender = nameOf(row["crdn"]),
            .defenderGroup = nameOf(row["crdcn"]),
            .winner = nameOf(row["rwin"])};
}

static _sharedbattlereport readSharedBattle(JsonView row) {
    // The plain report comes first in the braces, and its id is what newestFirst compares for both
    // kinds.
    return {readBattle(row), row["rc"].text(), nameOf(row["sender"])};
}

// The answer begins with the oldest. Of several with one id the first counts.
template<class Report> static std::list<Report> newestFirst(JsonView list, Report (*reader)(JsonView)) {
    std::list<Report> reports;
    // Each report not seen before goes to the front: ids 1, 2, 2, 3 give 3, 2, 1, and the second 2
    // is dropped. The whole list is searched for each report, so the cost grows with the square of
    // its length.
    for (Report& report : readAll(list, reader))
        if (std::ranges::find(reports, report.id, &Report::id) == reports.end())
            reports.push_front(std::move(report));
    return reports;
}

void battleRecords(LoginPresenter&, const BaseResponse&, JsonView body) {
    UserClub* group = self().heldClub.get();
    if (!group) return;
    // The field alone marks the shared reports, even if it holds no array. The old list then
    // stays, and the screen is still told.
    if (isMember(body, "csreportlist")) {
        if (body["csreportlist"].isArray())
            group->sharedReports = newestFirst(body["csreportlist"], readSharedBattle);
        return UI_Headquarters::getInstance()->onRefreshSharedBatlog();
    }
    if (body["creportlist"].isArray()) group->reports = newestFirst(body["creportlist"], readBattle);
    // The group's own reports are shown on two screens, and both are told once the list is stored.
    UI_Headquarters::getInstance()->onRefreshBatlog();
    UI_Capital::getInstance()->onRefreshBatlog();
}

} // namespace answers
