#pragma once

#include "game/ui/kit/Screen.h"

class ReplayReport;
class UserIntelligence;

// What an officer's practice has earned. It lies on the report page of the intelligence menu.
class UI_PracticeReport : public Single<UI_PracticeReport>, public Screen {
public:
    // Shows what is known: the report may be null, and the entry gone.
    void showmenu(const ReplayReport* report, int64_t entryId);
    void closemenu() { unload(); }

private:
    friend class Single<UI_PracticeReport>;
    UI_PracticeReport() : Screen("UI_PraticeReport.json", 10001) {}
    void initcontrols() override;
    void showGround(const UserIntelligence& entry, const ReplayReport* report) const;
    void showOfficerOf(const ReplayReport& report) const;

    View content, scroll, header, found;
    Rows items;
};
