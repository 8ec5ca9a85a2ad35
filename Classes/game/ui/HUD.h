#pragma once

#include "game/ui/kit/Screen.h"

#include <cstdint>
#include <initializer_list>
#include <map>
#include <string>
#include <vector>

class MenuCityinfo;
class UserCity;

// The head-up display over the city and the world map: what the player has, the way to every screen, the
// tools of a building. It also owns the one-second and the twenty-second tick.
class HUD : public Single<HUD>, public Screen {
public:
    // Its controls, by their tags in the layout.
    enum Control {
        ScrollUp = 1001,
        ScrollDown,
        Commander = 1010,
        Cities = 1020,
        ToCity = 1060,
        ToMap = 1080,
        Trade = 1100,
        Quests = 1200,
        Group = 1300,
        Campaign = 1400,
        MonthCard = 1500,
        Build = 2100,
        SpeedUp = 2200,
        Mining = 2400,
        CityTitle = 3200,
        CellPanel = 3300,
        Regions = 3400,
        Work = 3500,
        Protection = 3600,
        OldSettings = 3700,
        ManagePanel = 3900,
        Government = 4000,
        Wall = 4100,
        ArmyFactory = 4200,
        Club = 4300,
        Headquarters = 4400,
        TechCenter = 4500,
        Manage = 4600,
        System = 4700,
        Notice = 4800,
        GoldShop = 5001,
        Mall = 10304,
        Items = 11621,
        Ranking = 11631,
        Practice = 11641,
        Adviser = 11651,
        Settings = 11661,
        Topics = 11671,
        Policies = 11681,
        Events = 11691,
        Overlord = 11861
    };
    // The tools beside a building.
    enum Tool { EnterTool = 1, UpgradeTool, StopTool, DemolishTool, CancelTool = 6, AboutTool };
    // What the tools are for: a building with a screen of its own or a plain one, at rest or being built.
    enum ToolMode { Managed = 1, ManagedWorking, Plain, PlainWorking };

    ~HUD() override;
    bool init() override;             // loads it, hidden
    void playerinfoinit(bool = true); // shows it, once it is known who the player is

    View control(int tag) const { return controls.contains(tag) ? controls.at(tag) : View(); }
    View tool(int tag) const { return tools[tag]; }
    View commanderButton() const { return control(Commander); }

    // -- City and map
    void showcity();
    void showmap();
    void SetIncity(); // name and weather
    // What the tapped cell is.
    void SetOutcity(const std::string& name, const std::string& yield, const std::string& place,
                    const std::string& group, const std::string& nick);
    void ShowCityInfo(int64_t cityId); // 0: the current city
    void ShowCityWhenCurrentCityLost();

    // -- Clock
    void Run(float dt);
    void systemtimerefresh();
    void resetdeltatime(int64_t serverMs);

    // -- What answers change
    void onrefreshdata(int flags);
    void onclickcity(int64_t cityId);
    void refreshresource();
    void refreshresourcebyaward(int crop, int steel, int oil, int metal, int gold, int population,
                                int diamonds);
    void SetOutCityInfo();            // title, honour, cities and group
    void SetCommanderHead(int medal); // 0: none
    void SetTimerList();              // the work that runs in the city
    void RemindAboutQuest();
    void CheckAllHUDControllsEnable(); // by what the player has learnt

    // -- The tools of a building, and the buildings' screens
    void showtools(int mode, eng::Widget* building);
    void hidetools();
    void MoveTools(eng::Widget* building);
    void SetToolsVisibleByBuildingMove(bool visible, eng::Widget* building);
    void CancelBuildMode();
    void DiamondConfirmCallback();
    void ItemAccelerateBuildingCallBack();
    void OnTaxLabelChanged(); // the number pad is done with the tax rate
    void management();
    void showWayTo(int series); // by an arrow at the building's button, which has just come
    void ShowCityManageButtons();
    void HideCityManageButtons();

    // -- The numbered tutorial
    void doinguidemode();
    void doinguidemodecallback();

    int64_t timeOffset = 5; // seconds: the local clock minus the server's
    int64_t currentCity = 0;
    bool isRunning = false;
    bool showsMap = true;    // else the city
    bool updatesCity = true; // the one-second tick renews the city view
    MenuCityinfo* cityInfo = nullptr;

private:
    friend class Single<HUD>;
    HUD() : Screen("ui_hud.json", 2000) {}
    void initcontrols() override;
    void touchButton(eng::Widget* sender, int event);
    void touchbuildbutton(eng::Widget* sender, int event);
    void touchImage(eng::Widget* sender, int event);
    void touchResourceBGImage(eng::Widget* sender, int event);
    void touchtoolsbutton(eng::Widget* sender, int event);
    void touchcitybutton(eng::Widget* sender, int event);
    void touchlayout(eng::Widget* sender, int event);
    void touchscroll(eng::Widget* sender, int event);
    void closeUpSystem();

    void setShown(std::initializer_list<int> controls, bool shown);
    UserCity* city() const; // the one it shows, or null
    void everySecond();
    void everyTwentySeconds();
    void refreshNextCity();
    void showProtection(int64_t secondsLeft);
    void showWeather(const UserCity& city);
    void showStock(const UserCity& city, int64_t people);
    void refreshMonthCard();
    void openFirstTime();
    void pointAtNewWays();
    void speedUpLesson();
    void placeTools(eng::Widget* building);
    void useTool(int tool);
    void openBuilding(int series, int64_t uniqueId);

    std::map<int, View> controls;
    View resources, tools;
    bool clockReady = false;
    bool toolsShown = false; // they have come in
    float seconds = 0;       // not yet spent on a whole one
    float sinceRequests = 0;
    int64_t refreshedCity = 0; // the last of the others that was asked for
};
