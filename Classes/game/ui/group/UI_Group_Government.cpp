/*
 * Runs the hall of the group: its facts and board, its members, and its allies and enemies. Three
 * main tabs each unfold side pages in a column, and opening a main tab leads to its first side
 * page. Pages are drawn from the stored group at once, while askForNews() fetches a newer record.
 * The page of the group's cities is a screen of its own above the hall, so changing the main tab
 * or closing the hall has to close it as well.
 */
#include "game/ui/group/UI_Group_Government.h"

#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/GroupLand.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/kit.h"

enum Page { Overview = 275, Land = 2899, Roll = 125, Applicants = 44, Allies = 215, Enemies = 173 };
enum Tab { FactsTab = 144, MembersTab = 289, DiplomacyTab = 217 };
enum { Leave = 229, Save = 250 };

void UI_Group_Government::initcontrols() {
    const View hall = ui[Hall], pages = ui[Column], diplomacy = hall[216];
    // Needed before the tabs are built, since they take this view as one of their pages.
    facts = hall[288][274];
    initcolumn();
    initmembers();
    tabs = Tabs({{ui[FactsTab],
                  [this] {
                      // The column opens first, then the facts are filled in from the group's
                      // record.
                      showColumn(factTabs);
                      juntuanxinxi_show();
                  },
                  hall[288]},
                 {ui[MembersTab], [this] { showColumn(memberTabs); }, hall[MembersPage]},
                 {ui[DiplomacyTab], [this] { showColumn(diplomacyTabs); }, diplomacy}});
    factTabs = Tabs({{pages[Overview], [] { GroupLand::getInstance()->closemenu(); }, facts},
                     {pages[Land], [this] { showjuntuanland(); }},
                     {pages[287], [] { GroupLand::getInstance()->closemenu(); }, hall[288][141]}},
                    SideTabs);
    memberTabs = Tabs({{pages[Roll], [this] { nextmembers(); }, roll},
                       {pages[Applicants], [this] { nextinvite(); }, approval},
                       {View(), {}, hall[MembersPage]["#log"]}},
                      SideTabs);
    diplomacyTabs = Tabs({{pages[Allies], [this] { showtongmeng(); }, diplomacy[214]},
                          {pages[Enemies], [this] { showdidui(); }, diplomacy[172]},
                          {pages[187], {}, diplomacy[186]}},
                         SideTabs);

    description = TextBox(facts[246][245], UI_Group_Government_Delegate::getInstance());
    bulletin = TextBox(facts[251][249], UI_Group_Government_Delegate::getInstance());
    // The boxes of a fresh layout are new, so the remembered words must go, too. Old ones would
    // differ from the empty boxes and followBoard() would take that for the player's own typing.
    knownDescription = knownBulletin = "";
    facts[Save].onTap([this] { saveBoard(); });
    facts[Leave].onTap([this] { leave(); });
    allies = Rows(diplomacy[214][164], diplomacy[214][164][4579], 600);
    enemies = Rows(diplomacy[172][164], diplomacy[172][164][4580], 700);
}

void UI_Group_Government::showGovernment() {
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameGroupGovernment);
    // Shows what is already known, so the hall isn't empty until the answer comes.
    showjuntuanxinxi();
    askForNews();
}

void UI_Group_Government::askForNews() const {
    if (isLoaded()) hub().DoRefreshClubInfo(groups::ownId(), then::GroupGovernment);
}

void UI_Group_Government::closeGovernment() {
    GroupLand::getInstance()->closemenu();
    unload();
}

void UI_Group_Government::initcolumn() {
    const View pages = ui[Column];
    std::vector<View> ofMembers{pages[Roll]};
    // Remembered so that followPost() can see when the layout no longer fits the player's post.
    builtForLeader = self().getClubPos() == groups::Leader;
    pages[Applicants].show(builtForLeader);
    if (builtForLeader) ofMembers.push_back(pages[Applicants]);
    // Starts from nothing, as this runs at every loading and the tabs would otherwise add up. The
    // order of adding must be that of the main tabs, whose index unfolds the column.
    column = {};
    column.add(ui[FactsTab], {pages[Overview], pages[Land]});
    column.add(ui[MembersTab], ofMembers);
    column.add(ui[DiplomacyTab], {pages[Allies], pages[Enemies]});
}

// Only the leader has the page of the applicants.
void UI_Group_Government::followPost() {
    if (!isLoaded() || builtForLeader == (self().getClubPos() == groups::Leader)) return;
    // Read before the unloading, after which the tabs are built anew. The player comes back to the
    // main tab he had open, though to its first page.
    const int open = tabs.current();
    unload();
    show();
    tabs.open(open);
}

// Each tab begins with its first page.
void UI_Group_Government::showColumn(const Tabs& pages) {
    // Relies on the main tabs having already switched, as it unfolds the one that is current.
    column.unfold(tabs.current());
    GroupLand::getInstance()->closemenu();
    pages.open(0);
}

// -- What the group is

void UI_Group_Government::showjuntuanxinxi() {
    if (isLoaded()) tabs.open(0);
}

void UI_Group_Government::showjuntuanland() { GroupLand::getInstance()->showmenu(); }

void UI_Group_Government::juntuanxinxi_show() {
    const UserClub* group = groups::own();
    const bool writes = group && group->isKnown && groups::may(&GameGuildPost::board);
    // Set before the return below, so that without a group the boxes and the button for saving are
    // shut off.
    description.usable(writes);
    bulletin.usable(writes);
    facts[Save].show(writes);
    facts[Leave].show(group);
    if (!group) return;
    const int post = groups::getMembPositionByID(self().getPlayerID());
    facts[232][4619].text(group->name);
    facts[234][4620].text(group->leaderName);
    // Honour below zero is shown as 0.
    facts[243][240].text(std::max<int64_t>(group->honour, 0));
    facts[227][226].text(int64_t(group->rank) + 1);
    facts[230][228].text(postText(post));
    facts[220][219].text(groups::contribution());
    showProgress(*group);
    followBoard(*group);
    facts[Leave][5606].picture(post == groups::Leader   ? "ui_new/ui_newbutton/bigbutton_red_word16.png"
                               : post == groups::Member ? "ui_new/ui_newbutton/Belowbutton_red_word13.png"
                                                        : "ui_new/ui_newbutton/Belowbutton_red_word14.png");
}

// What he has changed himself stays until he saves it.
void UI_Group_Government::followBoard(const UserClub& group) {
    for (const auto& [box, known, words] : {std::tie(description, knownDescription, group.description),
                                            std::tie(bulletin, knownBulletin, group.bulletin)}) {
        // With "a" known and "b" new, a box that still reads "a" turns to "b", while one in which
        // the player typed "c" keeps it. Blanks at the ends don't count as a change.
        const std::string news = CommmonOp::Trim(words);
        if (news != known && CommmonOp::Trim(box.typed()) == known) box.text(words);
        // A reference to the member, so this stores the words for the next call. It happens even
        // when the box was left alone; once the saved "c" comes back as news, box and known agree
        // again.
        known = news;
    }
}

void UI_Group_Government::showProgress(const UserClub& group) {
    const GameGroupDesignation* title = groups::ownTitle();
    if (!title) return;
    const GameGroupTech* more = tables().GetGameGroupTechByID(group.getFinishGroupTech(help::Members));
    // The most members are those of the title plus what the finished technology for members adds;
    // without one it adds nothing.
    facts[2300][2301].text(shareText(group.memberCount, title->ppl + (more ? more->spinf : 0)));
    facts[223][222].text(groupTitleText(group.designation));
    const GameGroupDesignation* next = tables().GetGameGroupDesignationByID(title->did + 1);
    // 250 of 400 honour give 62.5 and show as 62%. The highest title has no next one and shows
    // 100%; the clamp keeps the number between 0 and 999.
    const double share = next && next->honor > 0 ? 100. * double(group.honour) / next->honor : 100;
    const auto percent = int64_t(std::clamp(share, 0., 999.));
    facts[242][241].percent(percent)[239].text(std::to_string(percent) + "%");
}

void UI_Group_Government::touchAnounceLabel(int tag) const {
    // The tag tells which of the two boxes was touched, and the right to write is tested again at
    // the touch.
    for (const TextBox& box : {description, bulletin})
        if (box && box->tag() == tag && groups::may(&GameGuildPost::board)) box.openKeyboard();
}

void UI_Group_Government::saveBoard() {
    // Empty text is sent as a single blank, which BlankEraser takes out again when editing begins.
    const std::string motto = description.typedOrBlank(), notice = bulletin.typedOrBlank();
    // Both texts are tested before anything is sent, so a bulletin that is too long doesn't leave
    // a half-saved board.
    if (!CommmonOp::checkInputValidity(motto, CommmonOp::BoundedText, 15))
        return say(msg::DescriptionTooLong, Information);
    if (!CommmonOp::checkInputValidity(notice, CommmonOp::BoundedText, 60))
        return say(msg::BulletinTooLong, Information);
    const int64_t me = self().getPlayerID();
    hub().DoClubOP(groups::ownId(), groups::WriteBoard, me, motto, notice, groups::getMembPositionByID(me), 0,
                   then::BoardSaved);
    // Asked for right after the order, so that followBoard() gets to know the saved words.
    askForNews();
}

void UI_Group_Government::leave() {
    const int post = groups::getMembPositionByID(self().getPlayerID());
    // A leader can go only as the last member; with two members he is refused, alone he gets a
    // question of his own.
    if (post == groups::Leader && groups::own()->members.size() > 1) return say(msg::LeaderCannotLeave);
    const int question = post == groups::Member   ? msg::AskLeaveGroup
                         : post == groups::Leader ? msg::AskLeaveAsLastMember
                                                  : msg::AskLeaveWithPost;
    ask(question, [=] {
        hub().DoClubOP(groups::ownId(), groups::Leave, self().getPlayerID(), "", "", post, 0,
                       then::LeftGroup);
        refreshCity(section::PlayerTimers); // now he must wait a day
    });
}

// -- Allies and enemies

void UI_Group_Government::showOtherGroupDetailByTag(int64_t groupId) {
    UI_Groupinfo::getInstance()->showgroupmenubyid(groupId);
}

// The pointer to member picks the list of allies or of enemies, so both pages share their rows'
// layout. Without a group the old rows are removed.
static void listGroups(Rows& rows, std::list<int64_t> UserClub::*ids) {
    if (!groups::own()) return rows.clear();
    rows.fill(groups::known(groups::own()->*ids), [](View row, const TopInfo* other) {
        row[163].text(other->name);
        row[160].text(groupTitleText(other->value1));
        row[157].text(other->value2);
        row[201].text(other->value);
        row.onTap([id = other->rankedId] { UI_Group_Government::showOtherGroupDetailByTag(id); });
    });
}

void UI_Group_Government::showtongmeng() {
    // Draws at once if there is no group or askAbout() returns false; otherwise the drawing is
    // left to the answer under `then::NextAlly`.
    if (!groups::own() || !groups::askAbout(groups::own()->allyList, then::NextAlly)) nexttongmeng();
}

void UI_Group_Government::showdidui() {
    // Works like showtongmeng(), but its answer comes under a name of its own, so the two pages
    // don't redraw each other.
    if (!groups::own() || !groups::askAbout(groups::own()->warList, then::NextEnemy)) nextdidui();
}

void UI_Group_Government::nexttongmeng() { listGroups(allies, &UserClub::allyList); }

void UI_Group_Government::nextdidui() { listGroups(enemies, &UserClub::warList); }
