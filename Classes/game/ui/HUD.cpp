/*
 * Sets up the display over the city and the world map, leads its touches to other screens and
 * switches it between the two views. Setting up files each control under its tag, and later code
 * reaches the control by that tag, so one that was never bound comes back as an empty view. The
 * touch handlers act when the finger lifts; they either open a screen directly or send a request
 * whose `then::` value says what follows the answer. showmap and showcity set the shared showsMap
 * flag, and currentCity decides whose name, weather and work are shown.
 */
#include "game/ui/HUD.h"

#include "game/data/kinds.h"
#include "game/fight/campaign/UI_ChooseBattle.h"
#include "game/fight/campaign/UI_InviteFight.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/map/UI_GroupMap.h"
#include "game/ui/HUDResourceBlockLayer.h"
#include "game/ui/UI_FAQ.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/MenuCityinfo.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_NewBuildMenu.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/group/UI_Rank_Group.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_Mining.h"
#include "game/ui/shop/UI_Emall.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/shop/UI_MonthCard.h"
#include "game/ui/shop/quest/UI_Event.h"
#include "game/ui/shop/quest/UI_Overlord.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/UI_Newbie.h"
#include "game/ui/tutorial/steps.h"

using namespace section;

// Tag of the weather picture inside the CityTitle panel, found as "3200/2000". showWeather changes
// the picture at that same place.
constexpr int WeatherImage = 2000;

// Map and mini map are switched together or not at all: while one of them doesn't exist yet, the
// other is left as it is.
static void setMapVisible(bool visible) {
    if (!hub().map || !hub().miniMap) return;
    for (eng::Node* node : {hub().map->m_pRoot, hub().miniMap->m_pNode})
        if (node) node->setVisible(visible);
}

bool HUD::init() { return load(); }

// The HUD owns cityInfo, which ShowCityInfo makes on first use. It is still null when that never
// happened, which delete accepts.
HUD::~HUD() { delete cityInfo; }

// May be null, for instance before a city is known, so the callers here test it before they read
// from it.
UserCity* HUD::city() const { return store().GetUserCityByID(currentCity); }

void HUD::initcontrols() {
    // The path is the place followed by the tag: "4700/" and 10304 give "4700/10304". The view is
    // kept under the bare tag, so tags must differ between panels too, or the later one would
    // replace the earlier.
    const auto find = [this](const std::string& place, int tag) {
        return controls[tag] = ui[(place + std::to_string(tag)).c_str()];
    };
    // The handler is a pointer to a member of this class. Its parameter is `auto` so that one
    // lambda serves all the touch methods.
    const auto bind = [&](auto touch, const std::string& place, std::initializer_list<int> tags) {
        for (int tag : tags) find(place, tag)->onTouch(this, touch);
    };
    bind(&HUD::touchButton, "",
         {ScrollUp, ScrollDown, Commander, Cities, ToCity, ToMap, Trade, Quests, Campaign, MonthCard,
          OldSettings, Notice, Practice, Adviser});
    bind(&HUD::touchButton, "4700/", {Mall, Items, Ranking, Settings, Topics, Policies, Events, Overlord});
    bind(&HUD::touchImage, "", {Build, Mining});
    bind(&HUD::touchImage, "3200/", {WeatherImage});
    bind(&HUD::touchlayout, "", {CellPanel, Regions, Protection});
    bind(&HUD::touchcitybutton, "", {Manage});
    bind(&HUD::touchcitybutton, "4600/3900/",
         {Government, Wall, ArmyFactory, Club, Headquarters, TechCenter, Group, GoldShop});
    bind(&HUD::touchtoolsbutton, "100/", {SpeedUp});
    for (int tag : {CityTitle, Work, System}) find("", tag);
    find("4600/", ManagePanel);

    // Must be set before the loop below, because tool() looks its buttons up inside it.
    tools = ui[100];
    for (int tag : {EnterTool, UpgradeTool, StopTool, DemolishTool, CancelTool, AboutTool})
        tool(tag)->onTouch(this, &HUD::touchtoolsbutton);

    resources = ui[1030];
    // Each of these parts needs a page in touchResourceBGImage, which looks the page up by the
    // part's tag.
    for (const char* place : {"7", "100", "200/1", "200/2", "200/3", "200/4", "200/6001", "200/6002",
                              "200/6003", "200/6004", "6005"}) {
        const View part = resources[place];
        part->setTouch(true);
        part->onTouch(this, &HUD::touchResourceBGImage);
    }
    using Blocks = HUDResourceBlockLayer;
    // Pairs each place on the resource bar with the method that opens its sheet. The layer itself
    // is fetched at the tap, not while the HUD is being set up.
    const std::pair<const char*, void (Blocks::*)()> blocks[] = {
        {"#crop", &Blocks::ShowCropBlock}, {"#steel", &Blocks::ShowSteelBlock},
        {"#oil", &Blocks::ShowOilBlock},   {"#metal", &Blocks::ShowMetalBlock},
        {"#gold", &Blocks::ShowGoldBlock}, {"#population", &Blocks::ShowPopulationBlock}};
    for (const auto& [place, open] : blocks)
        resources[place].onTap([open] { (Blocks::getInstance()->*open)(); });

    // What the player hasn't learnt yet is away altogether.
    for (int tag : {Cities, Trade, Campaign, Mining, Wall, ArmyFactory, Club, Headquarters, TechCenter, Group,
                    GoldShop, Practice, Adviser, Policies})
        control(tag)->setEnabled(false);
    for (int tag : {OldSettings, Notice, Work, ManagePanel, SpeedUp}) control(tag).hide();
    tools.hide();

    control(System).as<eng::ScrollView>()->onScroll(this, &HUD::touchscroll);
    closeUpSystem();
}

// Its buttons stand together without those that he hasn't learnt; the last ones are in sight.
void HUD::closeUpSystem() {
    auto* list = control(System).as<eng::ScrollView>();
    list->setFlow(true);
    list->toBottom(0.1f);
    touchscroll(list, eng::ScrollView::Bottom);
}

// An arrow's pressed picture is dim. In it rests that of an end that is reached, and both between the ends.
void HUD::touchscroll(eng::Widget*, int event) {
    // Any other event leaves both arrows as they are.
    if (event != eng::ScrollView::Top && event != eng::ScrollView::Bottom &&
        event != eng::ScrollView::Scrolling)
        return;
    const auto rest = [this](int arrow, bool pressed) {
        control(arrow).as<eng::Button>()->setRest(pressed ? eng::Button::Bright : eng::Button::Normal);
    };
    // At Bottom the up arrow gets its normal picture and the down arrow the dim one; at Top it is
    // the other way round. While scrolling both conditions hold, so both are dim.
    rest(ScrollUp, event != eng::ScrollView::Bottom);
    rest(ScrollDown, event != eng::ScrollView::Top);
}

// -- Its buttons

void HUD::touchButton(eng::Widget* sender, int event) {
    // Pressing, moving and cancelling do nothing; the button counts once the finger is lifted on
    // it.
    if (event != eng::Ended) return;
    // Stands before the switch so that every button leaves build mode and closes the march tools,
    // the two scroll arrows included.
    CancelBuildMode();
    UIMarch::getInstance()->closemarchtools();
    // Asks for what the screen shows; the answer opens it.
    const auto ask = [](int sections, int64_t city, int screen, int64_t player) {
        // The four arguments are copied into the closure, so the request doesn't depend on
        // variables of this call.
        order([=] { return hub().DoRefreshData(sections, city, screen, player); });
    };
    switch (sender->tag()) {
    case Commander: return ask(section::Commander, 0, then::CommandersGroup, self().getPlayerID());
    case Cities: return ask(CityList, 0, then::OpenCityInfo, 0);
    case ToCity: {
        showcity();
        UI_Guide* guide = UI_Guide::getInstance();
        // The numbered tutorial moves on from here only if it stands at step 79; otherwise the
        // button just shows the city.
        if (guide->getguideid() != 79) return;
        guide->finishguide();
        return doinguidemode();
    }
    case ToMap:
        showmap();
        doinguidemode();
        // The map is already on screen by now. This only brings its data up to date, hence
        // then::Nothing.
        hub().DoRefreshData(WildLands | Armies | CityOfficers, currentCity, then::Nothing,
                            self().getPlayerID());
        return;
    case ScrollUp:
        control(System).as<eng::ScrollView>()->toTop(0.2f);
        return touchscroll(nullptr, eng::ScrollView::Top); // which only a finger on the list reports
    case ScrollDown:
        control(System).as<eng::ScrollView>()->toBottom(0.2f);
        return touchscroll(nullptr, eng::ScrollView::Bottom);
    case Trade: return UI_Trade::getInstance()->showTrade(1);
    case Quests: // the judge is to know of the last conquest and the last research
        refreshCity(WildLands | Technologies | Armies | CityOfficers);
        return ask(DayTasks, currentCityId(), then::Quests, 0);
    case Campaign: return UI_ChooseBattle::getInstance()->showmenu();
    case MonthCard: return UI_MonthCard::getInstance()->showmonth();
    case OldSettings:
    case Settings: return UI_Setting::getInstance()->showmenu();
    // The button goes away once the notice has been opened, and stays away until something shows
    // it again.
    case Notice: UI_Event::getInstance()->showNotice(); return sender->setVisible(false);
    case Mall: return UI_Emall::getInstance()->showemallmenu();
    case Items: return UI_Item::getInstance()->showItem();
    case Ranking: return UI_Rank_Group::getInstance()->showmenu();
    case Practice: return UI_InviteFight::getInstance()->showMenu();
    case Adviser: return say(msg::NotOpenYet);
    case Topics: return UI_FAQ::getInstance()->showFAQ();
    case Policies: return UI_Policy::getInstance()->showmenubytype(3);
    case Events: return UI_Event::getInstance()->showmenu();
    case Overlord: return UI_Overlord::getInstance()->showmenu();
    }
}

void HUD::touchImage(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    // Handled before the two calls below, so tapping the weather leaves build mode and the march
    // tools untouched.
    if (sender->tag() == WeatherImage) {
        rules().checkcityweather();
        return;
    }
    CancelBuildMode();
    UIMarch::getInstance()->closemarchtools();
    if (sender->tag() == Mining) {
        UI_Mining::getInstance()->showmining();
        lesson::touched(control(Mining), step::MiningButton);
        lesson::show(step::RichLands);
    } else if (const UserCity* shown = city(); !shown || shown->type != city::Base) {
        lesson::touched(control(Build), step::BuildButton);
        UI_NewBuildMenu::getInstance()->showbuildmenu();
    }
}

void HUD::touchResourceBGImage(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    constexpr int Icons = 6000; // the tags of icons are those of their texts and this
    // Pages of the handbook.
    static const std::map<int, int> pages = {{1, 42},
                                             {2, 40},
                                             {3, 43},
                                             {4, 44},
                                             {5, UI_Info::Diamonds},
                                             {7, UI_Info::Diamonds},
                                             {100, UI_Info::Production}};
    // An icon and its text lead to the same page: 6003 % 6000 is 3, which gives page 43, just as
    // tag 3 does. Tags below 6000, such as 100, stay as they are. `at` throws for a tag without an
    // entry, so a new part of the bar needs one here.
    UI_Info::getInstance()->showinfo(pages.at(sender->tag() % Icons));
}

void HUD::touchlayout(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    switch (sender->tag()) {
    case CellPanel: return UIMarch::getInstance()->showplayerinfo();
    case Protection: return UI_Newbie::getInstance()->showmenu();
    case Regions: return order([] { return hub().DoRefreshGroupMap(0); });
    }
}

// -- City and map

void HUD::setShown(std::initializer_list<int> tags, bool shown) {
    for (int tag : tags) control(tag).show(shown);
}

void HUD::showmap() {
    // Set before anything can return early, and before SetOutcity below, which reads it.
    showsMap = true;
    UI_City* view = UI_City::getInstance();
    // Build mode is closed and the selection dropped while the city view is still there; hiding it
    // comes last.
    view->TouchHUDToCloseBuildMode();
    view->selectedBuilding = nullptr;
    view->hidecity();
    if (!ui) return;
    setShown({Manage, Build, ToMap, CityTitle, Work, Protection}, false);
    setShown({Mining, ToCity}, true);
    control(Regions).show(self().capitalRegion != 0); // the newcomers' island has none
    resources[100].hide();
    resources[200].show();
    // A single space as the place means that no cell is tapped: it hides the panel and blanks its
    // texts.
    SetOutcity(" ", " ", " ", " ", " ");
    UI_Quest::getInstance()->stopmusic();
    setMapVisible(true);
    if (lesson::isDone(step::Welcome)) lesson::show(step::Map);
}

// Every frame that opens comes here, so it asks the server for nothing.
void HUD::showcity() {
    showsMap = false;
    UI_GroupMap::dropAreaName();
    UI_City::getInstance()->showcity();
    // Without a city or a loaded layout only the view behind is switched; the controls keep their
    // state.
    if (!currentCity || !ui) return;
    const UserCity* shown = city();
    // Building is offered in towns only, and not while the city is unknown.
    control(Build).show(shown && shown->type == city::Town);
    setShown({Mining, ToCity, CellPanel, Regions}, false);
    setShown({Manage, ToMap, CityTitle, Work}, true);
    resources[100].show();
    resources[200].hide();

    // Has to run before the check below, which reads whether the panel is visible.
    showProtection(UI_Newbie::secondsLeft());
    const View protection = control(Protection);
    // With no protection to show, the settings button moves to 30 below that panel's position. It
    // is worked out from the panel each time, so repeated calls don't shift it further.
    if (!protection.shown()) control(OldSettings)->setPos(protection->pos() - eng::Point{0, 30});

    SetIncity();
    UIMarch::getInstance()->closemarchtools();
    UI_Quest::getInstance()->ShowWeatherEffect();
    SetTimerList();
    setMapVisible(false);
    if (hub().map && hub().miniMap) hub().map->HideFocus();
}

// The text is renewed only while time is left; at zero or less the panel is hidden with its old
// text.
void HUD::showProtection(int64_t secondsLeft) {
    const View panel = control(Protection);
    panel.show(secondsLeft > 0);
    if (secondsLeft > 0) panel[1].text(UI_Newbie::timeText(secondsLeft));
}

void HUD::SetIncity() {
    const UserCity* shown = city();
    if (!shown) return;
    ui["3200/10203"].text(shown->name);
    showWeather(*shown);
}

void HUD::showWeather(const UserCity& of) {
    static constexpr const char* pictures[] = {"sun", "sun", "fog", "rain", "snow"};
    // Weather 0 and 1 both show the sun, and 3 gives "ui_hud/rain.png". A number outside 0 to 4
    // keeps the picture that is there.
    if (of.weather < 0 || of.weather >= int(std::size(pictures))) return;
    ui["3200/2000"].picture(std::string("ui_hud/") + pictures[of.weather] + ".png");
}

void HUD::SetOutcity(const std::string& name, const std::string& yield, const std::string& place,
                     const std::string& group, const std::string& nick) {
    const View panel = control(CellPanel);
    // Both conditions are needed: a cell reported while the city is shown fills the texts but
    // doesn't bring the panel up.
    panel.show(showsMap && place != " "); // away until a cell is tapped
    panel[1].text(name);
    panel[2].text(yield);
    panel[3].text(place);
    panel[4].text(group);
    panel[5].text(nick);
}

void HUD::ShowCityInfo(int64_t cityId) {
    if (!cityInfo) cityInfo = new MenuCityinfo;
    // Any id but 0 gives the brief view of that city; 0 opens the full one.
    cityId ? cityInfo->ShowBriefInfo(cityId) : cityInfo->Show();
    lesson::touched(control(Cities), step::CitiesButton);
}

// Falls back to the capital. Open menus are closed first, since they may still be about the lost
// city.
void HUD::ShowCityWhenCurrentCityLost() {
    UIMarch::getInstance()->closemarchtools();
    UI_Commonbg::getInstance()->closemenu(false);
    UI_Commonbg::getInstance()->closeAll3rdMenu();
    // The HUD and the player's record each keep a current city, and both must change before the
    // request and showcity below, which use the new one.
    currentCity = self().currentCityId = self().capitalCityId;
    hub().DoRefreshData(CityState | CityOfficers | WildLands | Troops | Technologies | PlayerTimers,
                        currentCity, then::CityAndAllOfficers, 0);
    showcity();
}

// The number pad's callback stores the typed rate in the tax panel before it comes here, so the
// panel can go by its own rate.
void HUD::OnTaxLabelChanged() { HUDResourceBlockLayer::getInstance()->tax.OnLabelChanged(); }

void HUD::RemindAboutQuest() { UI_Remind::getInstance()->showremindbytype(badge::Quests, control(Quests)); }
