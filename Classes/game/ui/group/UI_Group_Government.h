#pragma once

#include "game/ui/group/TabColumn.h"
#include "game/ui/kit/Screen.h"
#include "game/ui/kit/TextBox.h"

#include <list>
#include <set>

class UserClub;
using UI_Group_Government_Delegate = BlankEraser;

// The government hall of the group: what it is and its board, its members, and its allies and enemies.
class UI_Group_Government : public Single<UI_Group_Government>, public Screen {
public:
    void showGovernment();
    void closeGovernment();
    void askForNews() const;

    void showjuntuanxinxi(); // the facts
    void onRefreshClub();    // the members
    void nextinvite();       // the applicants
    void nexttongmeng();     // the allies
    void nextdidui();        // the enemies

    // Its other pages. No button leads to the logs, which the server doesn't keep.
    void showchengyuan() const { tabs.open(1); }
    void show_sub_chengyuanxinxi() const { memberTabs.open(0); }
    void show_sub_shenpi() const { memberTabs.open(1); }
    void show_sub_chengyuanrizhi() const { memberTabs.open(2); }
    void showFenpei() const { roll.hide(); }
    void showjuntuanwaijiao() const { tabs.open(2); }
    void showjuntuanrizhi() const { factTabs.open(2); }
    void showwaijiaorizhi() const { diplomacyTabs.open(2); }

    void touchAnounceLabel(int tag) const; // opens the keyboard for that text of the board
    int64_t getChoosedMemberID() const { return chosenMember; }
    static std::string getMembNameByID(int64_t id);
    static void mailtomember();
    // The row of a member, an applicant, an ally or an enemy knows his id.
    static void showMemberDetailByTag(int64_t playerId);
    static void showOtherGroupDetailByTag(int64_t groupId);

private:
    friend class Single<UI_Group_Government>;
    UI_Group_Government() : Screen("ui_zhengfudalou.json", 5000) {}
    void initcontrols() override;
    void initcolumn();
    void followPost();
    void showColumn(const Tabs& pages);

    // Facts, board and diplomacy
    void juntuanxinxi_show();
    void followBoard(const UserClub& group);
    void showProgress(const UserClub& group);
    void showjuntuanland();
    void saveBoard();
    void leave();
    void showtongmeng();
    void showdidui();

    // Members: UI_Group_Government_Members.cpp
    void initmembers();
    void nextmembers();
    void changeMembJobs();
    void ChangeShowJobInfo(int post);
    void changeMembJobsSure();
    void kickOffMembers();
    void tickAll(bool ticked);
    void passinvite();
    void dispassinvite();
    void showDeeds();

    enum { Hall = 307, Column = 5606, MembersPage = 143 };

    TabColumn column;
    bool builtForLeader = false;
    Tabs tabs, factTabs, memberTabs, diplomacyTabs;
    View facts, roll, approval, jobPanel;
    Rows members, applicants, posts, allies, enemies;
    TextBox description, bulletin;
    std::string knownDescription, knownBulletin; // of the group, when the boxes were last filled
    int64_t chosenMember = 0;
    int chosenPost = 0;
    std::set<int64_t> chosenApplications;
};
