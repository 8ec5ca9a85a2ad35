#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/march/cellTools.h"
#include "game/ui/march/marching.h"

// The tools of a tapped cell and the march planner that most of them open. Its own layout is the planner's.
class UIMarch : public Single<UIMarch>, public Screen {
public:
    static constexpr int NoCell = -1;
    struct Cargo {
        int64_t crop = 0, steel = 0, oil = 0, metal = 0, gold = 0;
        int64_t sum() const { return crop + steel + oil + metal + gold; }
    };

    // -- The tools: UIMarch_Tools.cpp
    void onclickgrid();
    void ongriddatarefresh(int cell, int kind); // 1 a city or base, 2 any other
    void closemarchtools();
    void onmapmoved();
    void shownewbiefighttools();
    bool checkAreaOpen(int) const { return true; }
    bool checkgridisbelongtocity() const;

    // -- What they do: UIMarch_Actions.cpp
    void touchbutton(tool::Tool touched);
    void showplayerinfo();
    void ShowMarchTerrainByIntel(int64_t troopId);
    void callback_dobuildmilitarybase(int cell);
    void callback_DoUpgradeToCity(int cell);
    void giveUp(int cell, bool isCity);
    void onrefreshcitywildlist();
    void onrefreshmovecity();
    void onrefreshtroop();
    void onrefreshtroopenter();
    void OnRefreshPlayerTimerForDeclare();

    // -- The planner: UIMarch.cpp. `showmarchmenu` comes before the kind of march.
    void showmarchmenu();
    void showmarchmenu_spy();
    void showmarchmenu_conquer();
    void showmarchmenu_rob();
    void showmarchmenu_dispatch();
    void showmarchmenu_transport();
    void showmarchmenu_remarch(formulas::Errand errand);
    void showmarchmenu_march(); // from now on the tools are for the troop that was chosen
    void shownewbiefightrob();
    void showRemarchTroops();
    void closemarchmenu();
    void setmarchofficer(int64_t officerId, int slot, bool fromGroup); // slots count from 1
    void ResetMarchOfficer(int64_t officerId, int slot);
    void checkcitycommanders(int64_t officerId) const;
    void touchslider(int32_t unit, int percent);
    void callback_guide();
    void startwithhistorymode();
    // Routes can't be shaped by hand, and there are no rallying points.
    void showroutemenu() {}
    void resetallroute() {}
    void resetneighbourroute() {}
    void showjijiehaomenu() {}
    bool isRemarching() const { return remarching; }

    // -- Its figures: UIMarch_Figures.cpp
    void onlabelchanged();
    Cargo carried() const; // with the crop and oil for the way
    void carry(Cargo withCosts);
    const formulas::MarchCosts& marchCosts() const { return costs; }
    int64_t marchCapacity() const { return capacity; }

    // -- The order: UIMarch_Order.cpp
    void onDoSureOnlyFlightMarch();
    void SearchRoadError(const MarchRoad& road);

    int selectedGrid = NoCell;
    int waitingTap = NoCell;   // the cell whose tap met another request, until that is answered
    bool abandonsCity = false; // the last confirmed abandon request was for a city

private:
    friend class Single<UIMarch>;
    UIMarch() : Screen("march_menu.json", 3000) {}
    void initcontrols() override;

    const UserGrid* selected() const;
    void inittools();
    void showusercityblock(const UserGrid& grid);
    void showwildblock(const UserGrid& grid);
    void showtoolbuttons(const UserGrid& grid);

    // Each says whether the tools are done with.
    bool use(tool::Tool touched, const UserGrid& grid);
    bool attack(formulas::Errand errand, const UserGrid& grid);
    bool dispatch(const UserGrid& grid);
    bool inform(const UserGrid& grid);
    bool found(tool::Tool touched, const UserGrid& grid);
    void makeCurrent(const UserGrid& grid);
    bool plan(formulas::Errand errand);

    void showKind(formulas::Errand errand, formulas::Force units);
    void showDefenders();
    void initmarchmenuarmy();
    void insertarmytolabel(int32_t unit, View label) { countLabels[unit] = label; }
    void toucharmyinput(int32_t unit, View slider);
    void choose(int32_t unit, int32_t count);
    void touchimage(int slot);
    void showOfficers();
    void touchmarchconfigbutton(int tag);
    void teach(const char* step);

    const UserTroop* campedTroop() const; // while remarching
    bool flies() const;
    formulas::Backing backing();
    void recountmarcharmymax();
    void recountmarchspeed();
    void recountmarchdistance();
    void recountmarchtime();
    void recountmarchoilcost();
    void recountmarchcropcost();
    void recountmarchcapacity();

    void touchmclimage();
    bool canAfford() const;
    void pointAtFigures() const;
    void confirm();
    void confirmRemarch();
    void send();
    UserTroop createtroop(int errand, int mapId) const;
    bool comesHome() const;

    View panel, figures, option, advice;
    Rows rows;
    std::map<int32_t, View> countLabels; // by unit

    formulas::Errand errand = formulas::Rob;
    formulas::Force available, force;
    MarchOfficers officers{};
    Cargo cargo; // what is to arrive
    MarchRoad road;

    formulas::Way way;
    formulas::MarchCosts costs;
    int64_t capacity = 0;
    int32_t armyLimit = 0;

    bool remarching = false, warnedOfCrop = false, hasTaught = false;
    int64_t remarchTroop = 0;
    int remarchGrid = NoCell;
};
