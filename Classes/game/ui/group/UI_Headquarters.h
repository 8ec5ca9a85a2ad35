#pragma once

#include "game/data/UserClub.h"
#include "game/ui/kit/Screen.h"

// The battle logs of the group: those of each member, and those that members recommend.
class UI_Headquarters : public Single<UI_Headquarters>, public Screen {
public:
    void showHeadquarters();
    void closeHeadquarters();
    void onRefreshBatlog();
    void onRefreshSharedBatlog();
    void showDocu() const { tabs.light(1); } // its tab says that it isn't open

private:
    // A list in which the player chooses a report, and the button that opens it.
    struct Choice {
        Rows rows;
        View button;
        int64_t reportId = 0;

        void choose(View row, int64_t id);
    };

    friend class Single<UI_Headquarters>;
    UI_Headquarters() : Screen("ui_zhihuibu_0.json", 5000) {}
    void initcontrols() override;
    void showBatlogMember();
    void showBatlogShared();
    void showBatlogDetail() const;
    void showSharedBatlogDetail() const;
    void AddNewBatlog(const _battlereport& battle);
    void ShowMemBatlogNickList();
    void touchmemberbatlogNick(const std::string& nick);
    void ShowMemBatlogByName(const std::string& nick);
    static int64_t getMembIDByName(const std::string& nick); // 0 for a stranger
    static int getMembPosiByName(const std::string& nick);

    Tabs tabs, pages;
    Rows nicks;
    Choice own, shared;
    std::map<std::string, std::vector<_battlereport>> byMember;
    std::string chosenNick; // also after closing
};
