#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/march/cellTools.h"

// The column of buttons beside a tapped cell. UIMarch says which, and hears of the one that is touched.
class ToolMenu : public Single<ToolMenu>, public Screen {
public:
    using Screen::load;
    using Screen::unload;
    void showBeside(int cell, const std::vector<tool::Tool>& tools);
    void followFight(); // a battle may have begun or ended on the cell since it was tapped
    View button(tool::Tool tool) const { return panel[tool]; }

private:
    friend class Single<ToolMenu>;
    ToolMenu() : Screen("ui_Maptoolmenu.json", 3000) {}
    void initcontrols() override;

    View panel;
    int shownCell = 0;
    std::vector<tool::Tool> offered;
};
