#pragma once

#include "game/ui/figures/officer.h"
#include "game/ui/kit/Rows.h"

class ReplayReport;

// A report is a sheet of blocks that hang one below the other, each as long as its rows need.
namespace intel::sheet {

// A layout laid on a page for as long as this lives.
class Inlay {
public:
    Inlay(View page, const char* layout);
    ~Inlay() { root.remove(); }
    Inlay(const Inlay&) = delete;

    View root;
};

// A row of name and value, with a picture before them.
View addLine(Rows& rows, const std::string& picture, const std::string& name, const std::string& value);
// What a battle or a practice has brought, unless nobody of the reader's side came back.
void addItems(Rows& rows, const ReplayReport& report);

// One of the three places for officers that a block has; `slot` counts from 1.
void showLeader(View block, int slot, const Face& face, int level, StarLook look = StarLook::UpToFamous);
void clearLeaders(View block);
Face faceInReport(const UserOfficer& officer); // with his last name alone

void fitRows(View block, const Rows& rows);
// Hidden blocks take no room. A holder that scrolls shows the top.
void stack(View holder, std::initializer_list<View> blocks);

} // namespace intel::sheet
