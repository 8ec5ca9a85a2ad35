#pragma once

#include "game/ui/group/groups.h"
#include "game/ui/group/old/RecycledRows.h"
#include "game/ui/kit/Screen.h"
#include "game/ui/kit/TextBox.h"

// For a player without a group: founding one at a site of his, the ranking, and his invitations. No button
// leads here.
class GroupContactCenter : public Single<GroupContactCenter>, public Screen {
public:
    void showgroupcontactcenter();
    void closemenu();
    void onrefreshrankpage(); // the page that was asked for has come
    void onrefreshinvitegroups() { showgroupinvitelayout(); }
    void showplain(); // the sites as markers on the map, instead of in a list

private:
    enum Tab { Create = 1, Join, Invitations };

    friend class Single<GroupContactCenter>;
    GroupContactCenter() : Screen("ui_guildm.json", 3000) {}
    void initcontrols() override;
    View showTab(Tab tab) const; // its page
    void showcreategrouplayout();
    void showjoingrouplayout() { showTab(Join); }
    void refreshrankpage(int newPage);
    void resetblockdata(int firstRow, int lastRow, int firstRank) const;
    void reset10rankblocks();
    void touchscroll(int event);
    void showgroupinvitelayout();
    void inserttagtoinvite(int tag, int64_t invitationId);
    void showcontactcenterbg(bool shown) const; // else the choice of a site
    void showchoose();
    void chooseSite(View sign, int cell);
    void touchtextfield() const { name.text(""); }
    void create(groups::Payment payment);

    RecycledRows ranking;
    Rows invitations, sites, markers;
    TextBox name;
    int page = 0; // the last of the ranking that has come
    int site = 0; // a cell
};
