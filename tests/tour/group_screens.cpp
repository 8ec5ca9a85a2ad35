/*
 * One table of stops drives everything here: visitAll prepares the server for one kind of player
 * and walks her through each row, and visit opens a page, follows its taps and judges the outcome.
 * A stop that admits her must show its page, and one that does not must keep it shut. Both areas
 * use the same table, so a new row is tried with both kinds of player. All visits share one
 * session, so each clears its screens away before the next begins.
 */
#include "game/data/SocialChatMsgInfo.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/GroupTech.h"
#include "game/ui/group/UI_Capital.h"
#include "game/ui/group/UI_GroupShop.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/group/UI_Headquarters.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/group/UI_Rank_Group.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/group/mail/newMail.h"
#include "game/ui/group/old/GroupContactCenter.h"
#include "game/ui/group/old/GroupList.h"
#include "game/ui/group/old/UI_Draft.h"
#include "game/ui/group/old/UI_Group_Join.h"
#include "game/ui/group/old/UI_Rank.h"
#include "support/GroupPlayer.h"
#include "support/brigade.h"
#include "support/screens.h"

// Every screen of chat, mail and groups, page by page: once for a player without a group, whom no button
// leads into most of them, and once for the leader of a full one.

namespace {

using Hall = UI_Group_Government;
using Opener = void (*)();
// A path is a layout's name, a colon and then its parts divided by slashes. These are only
// beginnings, to be completed by a row: Mail + "#system" gives "ui_mail:4441/4621/#system". Keep
// the slash or colon at the end, or the joined path runs together.
const std::string Mail = "ui_mail:4441/4621/", Talk = "ui_mail:4441/4620/4669/",
                  InHall = "ui_zhengfudalou:", Logs = "ui_zhihuibu_0:229/117/", Ranks = "ui_guildpanel:167/";

// It serves twice: as the rule of a stop and as the kind of player given to visitAll. Everybody
// makes sense only as a rule, since visitAll compares the player with the rule of each stop.
enum Admits { Everybody, Members, Loners };

// The opener runs first, then the taps in their order, and only then is the page judged. The rule
// comes last so that rows open to everybody can leave it out.
struct Stop {
    const char* name;
    Opener open; // null: the taps alone lead there
    std::vector<std::string> taps;
    std::string page;
    Admits admits = Everybody; // for the others it must stay shut
};

// The fold over the comma calls the pages from left to right, after the hall itself is shown. With
// showchengyuan and show_sub_chengyuanrizhi that makes three calls in a row. Because the pages are
// template arguments and nothing is captured, each combination is a plain function that fits
// Opener.
template<auto... Pages> void hallAt() {
    on<&Hall::showGovernment>();
    ((Hall::getInstance()->*Pages)(), ...);
}

// The list is built anew at each call. An opener is a bare function pointer, so a lambda in a row
// must not capture anything.
std::vector<Stop> stops() {
    const Opener hall = on<&Hall::showGovernment>, logs = on<&UI_Headquarters::showHeadquarters>,
                 box = on<&mailMenu::showMailMenu>, ranks = on<&UI_Rank_Group::showmenu>,
                 stores = on<&UI_Logistics::showLogistics>,
                 contact = on<&GroupContactCenter::showgroupcontactcenter>,
                 list = on<&GroupList::showgrouplistmenu>;
    // Take "post": the hall opens, three taps lead through it, and the page below 307/19 must show
    // for a member. A loner is sent the same way, but taps that are not on her screen are left
    // out, and at the end that page must not be there.
    return {
        {"world-chat", nullptr, {"ui_chat:4566"}, Talk + "4672"},
        {"group-chat", nullptr, {"ui_chat:4566", "ui_mail:4596/67"}, Talk + "4668", Members},
        {"private-chat", nullptr, {"ui_chat:5366", Talk + "4874/4875/100000"}, Talk + "4874/4518/100000"},
        {"system-mail", nullptr, {"ui_chat:5368"}, Mail + "#system"},
        {"letter", nullptr, {"ui_chat:5368", Mail + "#system/30/30000"}, Mail + "132/5251"},
        {"group-mail", nullptr, {"ui_chat:5368", "ui_mail:4596/2212"}, Mail + "#group"},
        {"battle-mail",
         [] {
             // The comma keeps the order: the mail tab is chosen first, then the battle logs are
             // shown in it.
             UI_SocialInfo::getInstance()->showSocialInfo(UI_SocialInfo::MailTab, 1),
                 on<&UI_SocialInfo::showbatlogs>();
         },
         {},
         Mail + "#battles"},
        {"mail-to-all", Hall::mailtomember, {}, "ui_sendmail"},
        {"battle-log-mail",
         [] { newMail::getInstance()->sendBatlogToOthers("Ada VS Ulf"); },
         {},
         "ui_sendmail"},
        {"inbox", box, {}, Mail + "#inbox"},
        {"outbox", box, {"ui_mail:#box/67"}, Mail + "#outbox"},
        {"box-system", box, {"ui_mail:#box/34"}, Mail + "#system"},
        {"box-battles", box, {"ui_mail:#box/104"}, Mail + "#battles"},
        {"box-group", box, {"ui_mail:#box/500"}, Mail + "#group"},
        {"box-form", box, {"ui_mail:#box/53"}, Mail + "#form"},

        {"groups", ranks, {}, Ranks + "84/501"},
        {"founding", ranks, {"ui_guildpanel:90001"}, "ui_guildpanel:90002", Loners},
        {"card", ranks, {Ranks + "84/501"}, "ui_gdinfo"},
        {"commanders", ranks, {"ui_guildpanel:102"}, Ranks + "85/1001"},
        {"player", nullptr, {"ui_chat:4566", Talk + "4672/1219/100000"}, "ui_plinfo:4943/25"},

        {"hub", on<&UI_Capital::showCapital>, {}, "ui_guild_new", Members},
        {"hall", hall, {}, InHall + "307/288/274"},
        {"land", hall, {InHall + "5606/2899"}, "ui_guildland"},
        {"group-log", hallAt<&Hall::showjuntuanrizhi>, {}, InHall + "307/288/141"},
        {"roll", hall, {InHall + "289"}, InHall + "307/143/123"},
        {"post",
         hall,
         {InHall + "289", InHall + "307/143/123/120/401/117", InHall + "307/143/123/4255"},
         InHall + "307/19",
         Members},
        {"applicants", hall, {InHall + "289", InHall + "5606/44"}, InHall + "307/143/43", Members},
        {"member-log",
         hallAt<&Hall::showchengyuan, &Hall::show_sub_chengyuanrizhi>,
         {},
         InHall + "307/143/#log"},
        {"allies", hall, {InHall + "217"}, InHall + "307/216/214"},
        {"enemies", hall, {InHall + "217", InHall + "5606/173"}, InHall + "307/216/172"},
        {"diplomacy-log",
         hallAt<&Hall::showjuntuanwaijiao, &Hall::showwaijiaorizhi>,
         {},
         InHall + "307/216/186"},
        {"battle-logs", logs, {}, Logs + "4659/4661/400000", Members},
        {"shared-logs", logs, {Logs + "104"}, Logs + "4951/160/500000", Members},
        {"documents",
         [] { on<&UI_Headquarters::showHeadquarters>(), UI_Headquarters::getInstance()->showDocu(); },
         {},
         "ui_zhihuibu_0:4670",
         Members},
        {"hubs-shared-logs",
         on<&UI_Capital::showCapital, &UI_Capital::onRefreshSharedBatlog>,
         {},
         "ui_guild_new:2/60/200/0",
         Members},
        {"shop", on<&UI_GroupShop::showMenu>, {}, "ui_guildshop"},
        {"sale",
         on<&UI_GroupShop::showMenu>,
         {"ui_guildshop:60000/1000/30000"},
         "ui_guildshop:10000",
         Members},
        {"technologies", on<&GroupTech::showmenu>, {}, "ui_guildtec"},
        {"research", on<&GroupTech::showmenu>, {"ui_guildtec:10000/2/800"}, "ui_guildtec:30000", Members},
        {"warehouse", stores, {}, "ui_houqin:80000"},
        {"officer", stores, {"ui_houqin:70000"}, "ui_houqin:90000/2000"},

        {"older-ranking", on<&UI_Rank::showmenu>, {}, "ui_guildlist:167/84/500"},
        {"join", on<&UI_Group_Join::showmenu>, {}, Ranks + "84/1000"},
        {"group-list", list, {}, "ui_guildlist:167/84/500"},
        {"group-list-card", list, {"ui_guildlist:167/84/501"}, "ui_guildlist:#card"},
        {"draft", on<&UI_Draft::initdata, &UI_Draft::showDraft>, {}, "ui_xinxiu"},
        {"contact-ranking", contact, {}, "ui_guildm:57/26/23/10001"},
        {"contact-founding", contact, {"ui_guildm:57/47"}, "ui_guildm:57/46"},
        {"contact-invitations", contact, {"ui_guildm:57/56"}, "ui_guildm:57/55"},
        {"site-markers",
         [] {
             HUD::getInstance()->showmap(),
                 on<&GroupContactCenter::showgroupcontactcenter, &GroupContactCenter::showplain>();
         },
         {},
         "ui_guildm:100/#markers/0"},
    };
}

// Here admitted decides how strict the walk is. An admitted player must find every place on the
// way, so it is tapped without asking. For the others a missing button is a proper way to be kept
// out, so they tap only what shows and go on.
void visit(Tour& tour, GroupPlayer& ada, const Stop& stop, bool admitted) {
    if (stop.open) stop.open();
    for (const std::string& place : stop.taps) {
        // What the opener or the tap before brought up needs time to appear, or shows() would be
        // asked about a screen that is still coming.
        tour.run(0.5);
        if (admitted || tour.shows(place)) tour.tap(place);
    }
    if (admitted) {
        tour.opens(stop.page);
        ada.look(stop.name);
    } else {
        // The wait matters for the verdict: a page that opens a moment late would otherwise pass
        // as shut.
        tour.run(0.5);
        if (tour.shows(stop.page)) tour.fail(stop.name + std::string(" opened"));
    }
    // All of these run after every stop, whatever it opened and whether or not it opened anything,
    // so each must bear being called while its screen is closed. A screen left open would cover
    // the next stop, or make a page seem open to a player who was kept out.
    UI_Commonbg::getInstance()->closeAll3rdMenu();
    UI_Commonbg::getInstance()->closemenu(true);
    on<&UI_Warning::closemenu, &GroupList::closemenu, &UI_Draft::closeDraft,
       &GroupContactCenter::closemenu>();
    tour.run(0.3);
}

// The player is meant to be Members or Loners. Everything but Members gets the loner's server.
void visitAll(Tour& tour, Admits player) {
    GroupPlayer ada(tour);
    Fellow otto(tour.server, "Otto");
    if (player == Members) {
        setUpBrigade(tour.server);
        // The group screen has to come up before the tour starts, and its frame is closed again so
        // that the first stop begins from the bare display.
        ada.openGroup();
        tour.opens("ui_guild_new");
        tour.closeFrame();
    } else {
        // Two groups that Ada belongs to neither of give the rankings, the lists and the cards
        // something to show.
        GroupPlayer::makeGroup(tour.server, "Owls", {"Otto"}, 900);
        GroupPlayer::makeGroup(tour.server, "Wolves", {"Ulf"}, 800);
    }
    tour.run(1);
    // These lines fill the world chat and Ada's private chat, where later stops tap on what was
    // said. They must be spoken before the walk begins.
    otto.say(SocialChatMsgInfo::World, "The Owls hold the bridge.");
    otto.say(SocialChatMsgInfo::Private, "Will you ride with us?", "Ada");
    for (const Stop& stop : stops())
        visit(tour, ada, stop, stop.admits == Everybody || stop.admits == player);
}

// The number also numbers the pictures: main starts at 70 * 100 + 1 = 7001, and at 7101 for the
// area below. An area therefore has room for 99 pictures before it runs into the numbers of the
// next.
const Area withoutAGroup(
    "without-a-group", 70, [](Tour& tour) { visitAll(tour, Loners); }, true, false);
const Area inAFullGroup(
    "in-a-full-group", 71, [](Tour& tour) { visitAll(tour, Members); }, true, false);

} // namespace
