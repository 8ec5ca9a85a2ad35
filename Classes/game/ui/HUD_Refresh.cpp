/*
 * Brings the display in line with the player's data, at the start of play and after each answer.
 * playerinfoinit() loads the display, picks the current city and lets openFirstTime() choose
 * between city, map and tutorial. Later onrefreshdata() reads from its flags which data came and
 * renews the parts that depend on it. Most figures pass through refreshresource(), which also runs
 * every second and so has to stay cheap; it passes changes on to the resource sheets and the
 * government page if these exist.
 */
#include "game/ui/HUD.h"

#include "game/data/ResourceDataUtil.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/HUDResourceBlockLayer.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_Government.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"
#include "game/ui/kit/sidePicture.h"
#include "game/ui/shop/UI_MonthCard.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/wayIn.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/functions.h"
#include "game/ui/tutorial/steps.h"

using namespace section;

// -- Who plays

void HUD::playerinfoinit(bool) {
    if (!load()) return;
    // From here on Run() does its work, but systemtimerefresh() waits for clockReady, which is set
    // last, when the city and the buttons have been filled in.
    isRunning = true;
    ui.show();
    currentCity = self().currentCityId;
    wayIn::askForCity();
    ui["1010/10102"].text(self().getPlayerNick());
    onclickcity(currentCity);
    openFirstTime();
    pointAtNewWays();

    if (self().cityList.size() > 1) function::open(function::SeveralCities);
    if (const UserCity* shown = city(); shown && shown->region) {
        function::open(function::TradeAndPolicies);
        lesson::pointAt(control(Regions), step::RegionsButton);
    }
    for (const _citydata& other : self().cityList)
        if (other.id != currentCity) hub().citiesToRefresh.push_back(other.id);
    refreshMonthCard();
    clockReady = true;
}

// Steps 61, 69 and 79 take up a tutorial where it stopped and return before the login is finished
// below. The view has to be opened before doinguidemode(), which points at the button to the map
// in step 61 and at the one to the city in step 79.
void HUD::openFirstTime() {
    UI_Guide* lessons = UI_Guide::getInstance();
    switch (lessons->getguideid()) {
    case 61:
        showcity();
        UI_Login::getInstance()->endmenu();
        return doinguidemode();
    case 69:
    case 79: showmap(); return doinguidemode();
    }
    if (lessons->getfailflag()) say(msg::TutorialBrokenOff, Question);
    // The later step is tested first: whoever has done CollectButton goes straight to the map,
    // whoever has done only Welcome sees that lesson again, and everyone else is greeted by the
    // general of his side.
    if (lesson::isDone(step::CollectButton)) {
        showmap();
    } else if (lesson::isDone(step::Welcome)) { // he left before his first reward
        showcity();
        lesson::show(step::Welcome);
    } else {
        showcity();
        const std::string general = self().getPlayerFaction() == 1 ? "general1" : "general2";
        UI_Warning::getInstance()->showMessageBox(msg::GeneralsWelcome, Information,
                                                  text("newuser", "officertalk3"), text("newuser", general),
                                                  sidePicture("newuser/battleofficer"));
    }
    UI_Login* login = UI_Login::getInstance();
    if (!hub().DoGetReconFlag() || login->isLoaded()) login->loginsuccess();
    // The flag holds for one start only, whether or not it kept loginsuccess() from being called.
    hub().DoSetReconFlag(false);
}

void HUD::SetCommanderHead(int medal) {
    const View head = control(Commander);
    const View image = head[10103];
    image.show(medal != 0);
    if (!medal) {
        const std::string face = sidePicture("headbg");
        return head.as<eng::Button>()->load(face, face);
    }
    head.as<eng::Button>()->load("ui_hud/medalbg.png", "ui_hud/medalbg.png");
    const GameInscription* shown = tables().GetGameInscriptionByID(medal);
    if (shown)
        image.picture("inscriptionicon/" + (self().getPlayerFaction() == 1 ? shown->img_al : shown->img_ax));
}

// -- What answers change

void HUD::onrefreshdata(int flags) {
    if (!ui) return;
    // Here all bits of WholeCity must be there, but others may come with them; further down the
    // flags must equal WholeCity exactly before the menus are closed and the city is opened.
    if ((flags & WholeCity) == WholeCity) wayIn::stopWaiting();
    if (flags & Buildings) {
        onclickcity(currentCity);
        UI_City::getInstance()->requestPending = false;
    }
    if (flags & (Buildings | CityState)) UI_Accelerator::getInstance()->refresh();
    if (flags & CityTimers) {
        updatesCity = true;
        UI_City::getInstance()->showupgradelist();
    }
    if (flags & CityState) {
        refreshresource();
        // The colons are needed: within HUD, currentCity is the member with the city's id, not the
        // function that finds the city. Without a city the method ends here, so the flags tested
        // further down aren't handled either.
        const UserCity* current = ::currentCity();
        if (!current) return;
        showWeather(*current);
    }
    IntelligenceSystem* reports = IntelligenceSystem::GetInstance();
    if (flags & Troops && reports) reports->panel.ShowTroop();
    if (flags & WildLands) SetOutCityInfo();
    if (flags == WholeCity) { // another city became the current one
        UI_Commonbg::getInstance()->closemenu(false);
        UI_Mask::getInstance()->hidemask(1);
        showcity();
    }
    if (flags & PlayerTimers) {
        refreshMonthCard();
        UI_MonthCard::getInstance()->OnBuyMonthCard();
    }
}

// The id only tells whether there is a city at all. The city shown is the one in the player's
// data, so currentCityId has to be set before this is called.
void HUD::onclickcity(int64_t id) {
    if (id <= 0) return;
    currentCity = self().currentCityId;
    refreshresource();
    UI_City::getInstance()->loadbuildingdata();
}

void HUD::refreshMonthCard() {
    const bool has = rules().CheckHasMonthCard();
    const std::string picture = has ? "ui_hud/have_buy_" : "ui_hud/not_buy_";
    control(MonthCard).as<eng::Button>()->load(picture + "1.png", picture + "2.png");
    // The badge is there only while the player has a card and CheckHasGetMonthCard() is false; in
    // all other cases it is taken away, so this can be called as often as needed.
    if (has && !rules().CheckHasGetMonthCard())
        UI_Remind::getInstance()->showremindbytype(badge::MonthCard, control(MonthCard));
    else
        UI_Remind::getInstance()->hideremindbytype(badge::MonthCard);
}

// The people are handed in because the callers count them differently: refreshresource() has them
// calculated, refreshresourcebyaward() takes the stored number it has just raised.
void HUD::showStock(const UserCity& of, int64_t people) {
    int64_t crop = 0, steel = 0, oil = 0, metal = 0, gold = 0;
    ResourceDataUtil::CalcCityMaxResource(&of, crop, steel, oil, metal, gold);
    const struct {
        int tag;
        // People and diamonds name no room and keep this default, so in practice they never count
        // as full. A good is full as soon as it reaches its room: 5000 of 5000 already takes the
        // other color.
        int64_t amount, room = INT64_MAX;
    } stock[] = {{10312, of.crop, crop},          {10322, of.steel, steel}, {10332, of.oil, oil},
                 {10342, of.metal, metal},        {10352, of.gold, gold},   {10362, people},
                 {10372, self().getPlayerMoney()}};
    for (const auto& [tag, amount, room] : stock)
        resources[tag]
            .text(UI_DataSimulate::showscientificnotation(amount))
            .color(stockColor(amount >= room));
}

void HUD::refreshresource() {
    if (!ui) return;
    if (const UserCity* shown = city()) showStock(*shown, rules().calculatefreepopulation());
    // Only sheets and pages that exist are renewed; creating them here would load them in the
    // first second of play.
    if (auto* blocks = HUDResourceBlockLayer::existing()) blocks->RefreshInformation();
    if (auto* page = UI_Government::existing(); page && page->isLoaded()) page->OnTaxChanged();
    SetOutCityInfo();
    SetTimerList();
}

// Adds an award to the data held here and shows it at once, without asking the server. The sums
// aren't cut to the room of the city, so a stock may go above it and is then shown as full.
void HUD::refreshresourcebyaward(int crop, int steel, int oil, int metal, int gold, int population,
                                 int diamonds) {
    UserCity* shown = city();
    if (!shown || !ui) return;
    shown->crop += crop;
    shown->steel += steel;
    shown->oil += oil;
    shown->metal += metal;
    shown->gold += gold;
    shown->freePopulation += population;
    self().setPlayerMoney(self().getPlayerMoney() + diamonds);
    showStock(*shown, shown->freePopulation);
}

void HUD::SetOutCityInfo() {
    if (!ui) return;
    const View panel = resources[200];
    const GameDesignation* known = tables().GetGameDesignationByID(int32_t(self().getPlayerDesignation()));
    std::string title = known ? known->dname : "";
    // A title may have a place for a number: with rank 3, "%d" becomes "3". Without a rank the
    // counting word from the texts is taken out instead. An unknown designation leaves the title
    // empty.
    if (const int rank = self().getPlayerDesignationRank())
        CommmonOp::string_replace(title, "%d", std::to_string(rank));
    else
        CommmonOp::string_replace(title, text("tech", "numbercount"), "");

    panel[1].text(title);
    panel[2].text(self().getPlayerHoner());
    panel[3].text(shareText(rules().calculatepopulationadditionbywild(), rules().landLimit()));
    panel[4].text(self().getPlayerClubID() ? self().getClubName() : "-");
}
