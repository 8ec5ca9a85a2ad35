/*
 * Runs a city panel with five tabs in two modes: Show opens the current city with all of them,
 * ShowBriefInfo opens a given city with army and officers only. Both go through open, which
 * rebuilds the panel, remembers shownCity and asks the hub for data. DoRefreshInfos and
 * DoRefreshBriefInfo fill the lists from the store for that city.
 */
#include "game/ui/city/MenuCityinfo.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"

using namespace section;

namespace {
enum Tab { OfficersTab = 38212, ArmyTab, DefenceTab, CitiesTab, TransportTab };
constexpr int Send = 200;
} // namespace

void MenuCityinfo::initcontrols() {
    panel = ui[38000];
    const View pages = panel[5000];
    cities.cards = Rows(pages[525], pages[525][10000], 0);
    army.cells = Rows(pages[31200], pages[31200][100]);
    defence.cells = Rows(pages[31300], pages[31300][100]);
    officers.rows = Rows(pages["#officers/#list"], pages["#officers/#list/2660"], 0);
    transport.bind(pages[1000], panel[Send]);

    const auto switched = [this] { cityinfoTouchTab(); };
    // Must keep the order of Page (Cities 0, Transport 1, Army 2, Defence 3, Officers 4), since
    // cityinfoTouchTab casts the index of the current tab to a Page.
    tabs = Tabs({{panel[CitiesTab], switched, pages[525]},
                 {panel[TransportTab], switched, pages[1000]},
                 {panel[ArmyTab], switched, pages[31200]},
                 {panel[DefenceTab], switched, pages[31300]},
                 {panel[OfficersTab], switched, pages["#officers"]}});
}

void MenuCityinfo::cityinfoTouchTab() const { SwitchPageTo(Page(tabs.current())); }

// The transport's button stands outside its page.
void MenuCityinfo::SwitchPageTo(Page page) const {
    tabs.light(page);
    panel[Send].show(page == Transport);
}

void MenuCityinfo::open(int64_t cityId, Page first, int screen) {
    UI_Commonbg::getInstance()->showmenubg(FrameCityInfo);
    unload(); // the other mode has other tabs
    show();
    shownCity = cityId;
    if (const UserCity* city = store().GetUserCityByID(cityId)) panel["#name"].text(city->name);
    SwitchPageTo(first);
    hub().DoRefreshData(CityOfficers | Armies | CityList, cityId, screen, 0);
}

void MenuCityinfo::Show() { open(currentCityId(), Cities, then::CityInfo); }

void MenuCityinfo::ShowBriefInfo(int64_t cityId) {
    open(cityId, Army, then::CityBrief);
    // The two tabs that remain take the places of the first two, which are hidden below.
    panel[ArmyTab]->setPos(panel[CitiesTab]->pos());
    panel[OfficersTab]->setPos(panel[TransportTab]->pos());
    for (const int tab : {CitiesTab, TransportTab, DefenceTab}) panel[tab].hide();
}

void MenuCityinfo::DoRefreshInfos(int sections) {
    const UserCity* city = store().GetUserCityByID(shownCity);
    if (sections & Armies) {
        army.RefreshList(city);
        defence.RefreshList(city);
    }
    if (sections & CityOfficers) officers.LoadOfficers(city);
    // Not tied to a section: the city list and the transport page follow any news.
    cities.RefreshList();
    transport.initializeView();
}

void MenuCityinfo::DoRefreshBriefInfo() {
    const UserCity* city = store().GetUserCityByID(shownCity);
    army.RefreshList(city);
    officers.LoadOfficers(city);
}
