/*
 * Places the offered buttons in a zigzag beside a cell and hands their taps to
 * `UIMarch::touchbutton`. `showBeside` keeps the cell and the list, from which `followFight` lays
 * the menu out anew when a battle has begun or ended.
 */
#include "game/ui/march/ToolMenu.h"

#include "game/intel/IntelligenceSystem.h"
#include "game/map/CMap.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

using namespace eng::act;

void ToolMenu::initcontrols() {
    panel = ui[4000];
    for (int tag = tool::Transport; tag <= tool::Spoils; ++tag)
        panel[tag].onTap([tag] { UIMarch::getInstance()->touchbutton(tool::Tool(tag)); });
}

// A zigzag with the cell's height in its middle, to the right of which the middle button stands.
static eng::Point placeOf(int index, int count) {
    constexpr float Step = 90;
    // Three buttons get rows 1, 0 and -1, so x is 0, 90 and 0. Two get 1 and -1, leaving the
    // middle free.
    const int row = count == 2 ? 1 - 2 * index : count / 2 - index;
    return {row % 2 ? 0 : Step, float(row) * Step};
}

void ToolMenu::showBeside(int cell, const std::vector<tool::Tool>& tools) {
    constexpr int Most = 7;
    shownCell = cell;
    offered = tools;
    const int count = std::min(int(tools.size()), Most);
    for (int tag = tool::Transport; tag <= tool::Spoils; ++tag) panel[tag].hide();
    for (int i = 0; i < count; ++i) {
        const View shown = button(tools[size_t(i)]).show();
        shown->setPos(placeOf(i, count));
        // Only a menu that is opening is animated: `show` comes after this loop, so `isShown`
        // still tells the old state.
        if (isShown()) continue;
        shown->setScale(0);
        shown->play(
            seq({wait(0.1f * float(i)), both({fadeIn(0.3f), scaleTo(0.2f, 1.1f)}), scaleTo(0.1f, 1)}));
    }

    // All of them stay on the screen and clear of its bars.
    const eng::Point at = hub().map->ConvertGrid(cell) + eng::Point{100, 0};
    // With three buttons, 90 to either side of the middle, y stays between 300 and 800.
    panel->setPos({std::clamp(at.x, 200.f, 1630.f),
                   std::clamp(at.y, 210 - placeOf(count - 1, count).y, 890 - placeOf(0, count).y)});
    show();
    for (tool::Tool each : tools) IntelligenceSystem::uncover(button(each));
}

void ToolMenu::followFight() {
    if (!isShown()) return;
    std::vector<tool::Tool> tools = offered;
    std::erase(tools, tool::Watch);
    // `Watch` was taken out first, so it can't stand in the list twice.
    if (rules().CheckGridHasFight(shownCell)) tools.insert(tools.begin(), tool::Watch);
    if (tools != offered) showBeside(shownCell, tools);
}
