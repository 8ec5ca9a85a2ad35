/*
 * Shows the player's standing and wars, and leads to the deeds, medals, titles and powers, which
 * two other screens draw. turnTo puts both of those away before the calling method brings up the
 * one it needs. `shownPlayer` decides whose medals appear: showmenubyid sets it and closemenu
 * clears it. The methods for the single pages do nothing until the screen is loaded, so showmenu
 * or showmenubyid has to come first.
 */
#include "game/ui/officer/UI_CommanderInfo.h"

#include "engine/core/clock.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/kit/kit.h"
#include "game/ui/kit/sidePicture.h"
#include "game/ui/officer/UI_PlayerAbilityMap.h"
#include "game/ui/officer/UI_inscription.h"

namespace {

enum { Facts = 39000, Title = 400, Own = 1000, Wars = 2000 };
// Indexed by Tab, so the order must follow that enum: Medals is 2 and gives 300.
constexpr int TabTags[] = {100, 200, 300, 600};

void showTitle(View block, View cities) {
    // The next title is the one with the following id. At the highest there is none, and the
    // honour then stands alone without a goal.
    const int id = int(self().getPlayerDesignation());
    const GameDesignation *title = tables().GetGameDesignationByID(id),
                          *next = tables().GetGameDesignationByID(id + 1);
    if (title) block[1].text(titleText(title->dname, self().getPlayerDesignationRank()));
    const GameInfluence* limits = title ? tables().GetGameInfluenceByID(title->diid) : nullptr;
    // A limit of 0 is not shown, and the text stays as it was.
    if (limits && limits->mcity) cities.text(shareText(self().getCityNum(), limits->mcity));

    const int honour = self().getPlayerHoner();
    block[2].text(next ? shareText(honour, next->honor) : std::to_string(honour));
    block[3].part(honour, next ? next->honor : 0);
}

void showGroup(View block) {
    constexpr int LowestPost = 7;
    // The dashes come first, so whatever an early return leaves out still reads as unknown.
    for (int fact : {1, 2, 3, 4}) block[fact].text("--");
    if (!self().getClubName().empty()) block[1].text(self().getClubName());
    const int code = self().heldClub ? self().heldClub->designation : 0;
    // The code holds two numbers: 20005 is title 5 with rank 2. Without a held club it is 0.
    const GameGroupDesignation* title = tables().GetGameGroupDesignationByID(code % 10000);
    if (!title) return;
    block[2].text(titleText(title->dname, code / 10000));
    // Positions beyond 7 all take the name of post 7.
    if (const GameGuildPost* post = tables().GetGameGuildPost(std::min(self().getClubPos(), LowestPost))) {
        block[3].text(post->name);
        block[4].text(self().groupContribution);
    }
}

// "06-30 18:05" by the player's own clock.
std::string momentText(int64_t serverMilliseconds) {
    // The server's milliseconds become seconds before the offset, which is in seconds, is added.
    const tm time = eng::clk::local(serverMilliseconds / 1000 + HUD::getInstance()->timeOffset);
    // The text takes 11 characters and its closing zero, so 16 are enough. strftime returns the
    // length without that zero, just what the string needs.
    char words[16];
    return {words, strftime(words, sizeof words, "%m-%d %H:%M", &time)};
}

void showWar(View row, const _timer& war) {
    row[100].text(war.text)[1].text(cellText(int(war.para3), 3));
    row[200].text(momentText(war.begin));
    row[300].text(momentText(war.finish));
    // serverTime counts seconds and `finish` milliseconds, hence the division. Once the war is
    // over, neither of the two parts below is shown.
    const bool lasts = rules().serverTime() < war.finish / 1000;
    row[400].show(lasts && war.kind == TimerWarDeclared);
    row[500].show(lasts && war.kind == TimerState);
}

} // namespace

void UI_CommanderInfo::initcontrolls() {
    tabs = Tabs({{ui[TabTags[Standing]], [this] { turntocommanderinfomenu(); }},
                 {ui[TabTags[Deeds]], [this] { showinscriptionmenu(); }},
                 {ui[TabTags[Medals]], [this] { showmedalmenu(); }},
                 {ui[TabTags[Power]], [this] { showAbilitymapmenu(); }}});
    ui[500].onTap([] { say(msg::NotOpenYet); });
    wars = Rows(ui[Facts][Wars][100], ui[Facts][Wars][10000]);
}

void UI_CommanderInfo::showmenu() {
    if (!isLoaded()) UI_Commonbg::getInstance()->showmenubg(FrameCommanderInfo);
    show();
    showcommanderinfomenu();
}

void UI_CommanderInfo::showmenubyid(int64_t playerId) {
    if (!isLoaded()) UI_Commonbg::getInstance()->showmenubg(FrameCommanderInfo);
    show();
    // showmedalmenu picks the medals by this id, so it has to be set before the answer to the
    // order arrives.
    shownPlayer = playerId;
    turnTo(Medals);
    // The other tabs show the player's own data, so they are locked while somebody else's medals
    // are open.
    for (int tab : TabTags) ui[tab].usable(false);
    order([playerId] { return hub().DoRefreshData(0, 0, then::Medals, playerId); });
}

void UI_CommanderInfo::closemenu() {
    unload();
    // Left set, it would make the medal tab show the other player's medals the next time.
    shownPlayer = 0;
    UI_inscription::getInstance()->closemenu();
    UI_PlayerAbilityMap::getInstance()->closemenu();
}

void UI_CommanderInfo::turnTo(int tab) {
    tabs.light(tab);
    for (int part : {Facts, Title}) ui[part].show(tab == Standing);
    UI_inscription::getInstance()->hide();
    UI_PlayerAbilityMap::getInstance()->closemenu();
}

void UI_CommanderInfo::showcommanderinfomenu() {
    if (!isLoaded()) return;
    turntocommanderinfomenu();
    const View own = ui[Facts][Own];
    own[1].text(self().getPlayerNick());
    own[6].picture(sidePicture("headbg"));
    own[5].text(self().ronum);
    showTitle(ui[Title][Own], own[4]);
    showGroup(own[100]);

    // This is a copy, so the filter below does not touch the player's own timers. Declared wars
    // stay, and of the state timers only those whose para1 is StateWar.
    std::list<_timer> timers = self().timerList;
    timers.remove_if([](const _timer& timer) {
        return timer.kind != TimerWarDeclared && !(timer.kind == TimerState && timer.para1 == StateWar);
    });
    wars.fill(timers, showWar);
    UI_Remind::getInstance()->hideremindbytype(badge::Commander);
}

void UI_CommanderInfo::showinscriptionmenu() {
    if (!isLoaded()) return;
    turnTo(Deeds);
    UI_inscription::getInstance()->showMingke();
}

void UI_CommanderInfo::showmedalmenu() {
    if (!isLoaded()) return;
    turnTo(Medals);
    UI_inscription* pages = UI_inscription::getInstance();
    shownPlayer ? pages->showHuizhang(shownPlayer) : pages->showHuizhang();
}

void UI_CommanderInfo::showtitlemenu() {
    if (!isLoaded()) return;
    // The titles have no tab of their own, so none is lit.
    turnTo(Tabs::None);
    UI_inscription::getInstance()->showChenghao();
}

void UI_CommanderInfo::showAbilitymapmenu() {
    if (!isLoaded()) return;
    turnTo(Power);
    UI_PlayerAbilityMap::getInstance()->showmenu();
}
