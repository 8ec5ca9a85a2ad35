#pragma once

#include "game/ui/kit/Screen.h"

#include <array>

class UserIntelligence;
class UserTroop;

// The switch that floats over map and city and may be dragged about, and the body that it opens beside
// itself: the player's troops, or the four most urgent news.
class IntelligencePanelDraggable : public Screen {
public:
    enum Mode { Collapsed = 1, News, Troops };
    static constexpr int RowCount = 4;

    // Above the display and the chat bar, below every panel and pop-up.
    IntelligencePanelDraggable() : Screen("IntelligenceSystem_Small.json", 2550) {}
    bool standOn(eng::UiLayer* layer);
    void setShown(bool shown);
    void makeRoom(bool needed);     // out of sight for a large screen, whatever setShown says
    bool covers(View widget) const; // with its open body
    Mode mode() const { return shownMode; }
    void setMode(Mode mode);
    // Moves the panel with a finger on one of its round buttons. True when that finger was a tap instead.
    bool dragOrTap(eng::Widget* button, int event);
    void refreshTimer(); // every second

    // -- The news. Entries are null in an empty row, and once they have left the list.
    void SetRow(int row, const UserIntelligence* entry);
    View GetRow(int row) const { return news[10 * (row + 1)]; }
    int64_t GetIntelId(int row) const { return entryIds.at(size_t(row)); }
    const UserIntelligence* GetIntelByRow(View widget) const;
    const UserIntelligence* GetIntelByBtn(View button) const;
    int64_t GetFightIDByRow(View widget) const; // of the first row, when the widget is the body; else -1

    // -- The troops. A row is named by the id of its troop, or of its practice.
    void ShowTroop();

    View body, switchButton, menuButton, troopButton, intelButton;
    eng::Handler onTroopTouched;
    bool rowRanOut = false, rowCameHome = false; // in the last second

private:
    void initcontrols() override;
    eng::UiLayer* stage() const override { return layer; }
    void moveTo(eng::Point place);
    void placeBody();
    void fitPlate();
    const UserIntelligence* entryOf(int row) const;
    void refreshNewsTimes();
    void refreshTroopTimes();
    View addRow(int64_t id, int cell);
    void addTroop(const UserTroop& troop);
    void addPractice(const UserIntelligence& practice);

    eng::UiLayer* layer = nullptr;
    View plate, news;
    Rows troops;
    std::array<int64_t, RowCount> entryIds{};
    Mode shownMode = Collapsed;
    bool wanted = true, makesRoom = false;
    int troopCooldown = 0; // seconds until a late troop is asked for again

    eng::Point grip; // from the finger to the switch
    bool dragging = false;
    bool opensLeft = false, opensDown = false;
};
