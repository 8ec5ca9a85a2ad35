/*
 * Runs a panel with three sheets: founding a group, the ranking of groups, and open invitations
 * and requests. The ranking grows by a page with each answer, while a fixed number of rows is
 * moved along as the player scrolls and redrawn with the ranks now in view. For founding, the
 * player picks one of his cities in a chooser that takes the panel's place; the choice is kept in
 * `site`, with zero for none, until create hands it on. showTab switches the sheets and their
 * buttons together.
 */
#include "game/ui/group/old/GroupContactCenter.h"

#include "game/data/InviteInfo.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/map/CMap.h"
#include "game/ui/group/FoundingPanel.h"
#include "game/ui/group/RankingList.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/kit/kit.h"

enum { Panel = 57, CreatePage = 46, JoinPage = 26, InvitationsPage = 55, Chooser = 100, SiteLabel = 38 };
enum { FirstRank = 10001 };

void GroupContactCenter::initcontrols() {
    const View panel = ui[Panel], form = panel[CreatePage], join = panel[JoinPage],
               invited = panel[InvitationsPage][54];
    panel[32].onTap([this] { closemenu(); });
    panel[47].onTap([this] { showcreategrouplayout(); });
    panel[27].onTap([this] { showjoingrouplayout(); });
    panel[56].onTap([this] { showgroupinvitelayout(); });
    ranking = RecycledRows(join[23], join[21], FirstRank);
    ranking.list.as<eng::ScrollView>()->onScroll([this](eng::Widget*, int event) { touchscroll(event); });
    join[99]["#filled"].show();
    invitations = Rows(invited, invited[70], 2001);

    name = TextBox(form[40]);
    name.onTap([this] { touchtextfield(); });
    FoundingPanel::showPrices(form);
    form[36].onTap([this] { showchoose(); });
    form[37].onTap([this] { create(groups::WithGold); });
    form[35].onTap([this] { create(groups::WithDiamonds); });
    const View chooser = ui[Chooser], list = chooser[2][100];
    sites = Rows(list, list[10], 0);
    markers = Rows(chooser["#markers"], chooser[1], 0);
    chooser[2][400].onTap([this] { showcontactcenterbg(true); });
    // This button writes the chosen site into the form on the way back; without a choice the label
    // is blank.
    chooser[2][300].onTap([this, form] {
        form[SiteLabel].text(site ? cellText(site) : " ");
        showcontactcenterbg(true);
    });
}

void GroupContactCenter::showgroupcontactcenter() {
    unload();
    if (show()) IntelligenceSystem::makeRoom(true);
    showjoingrouplayout();
    refreshCity(section::Invitations, then::InvitationMail);
    // Set to zero before the first page is asked for, because onrefreshrankpage adds one with each
    // answer.
    page = 0;
    groups::askNextPage(groups::OfGroups, 0, then::OldRanking);
}

void GroupContactCenter::closemenu() {
    // Asked before unloading, after which the screen would no longer count as loaded and the room
    // would not be given back.
    if (isLoaded()) IntelligenceSystem::makeRoom(false);
    unload();
}

View GroupContactCenter::showTab(Tab tab) const {
    constexpr struct {
        int control, sheet;
    } all[] = {{47, CreatePage}, {27, JoinPage}, {56, InvitationsPage}};
    // The table must follow the order of Tab from Create on: `number` is compared with the tab and
    // names the picture, and the return value is found by tab - Create.
    for (int number = Create; const auto& [control, sheet] : all) {
        const bool on = number == tab;
        ui[Panel][control].picture("second_menu_second_btn_0" + std::to_string(number++) +
                                   (on ? "_on.png" : "_off.png"));
        ui[Panel][control][1].color(on ? eng::Color{50, 200, 0} : eng::Color{255, 255, 255});
        ui[Panel][sheet].show(on);
    }
    return ui[Panel][all[tab - Create].sheet];
}

// -- The ranking

// Whether the player, or his group, has an open request to this one.
static bool isAsked(int64_t groupId) {
    if (groupId == groups::ownId()) return false;
    // For a member the requests of his group count; without a group, his own do.
    if (groups::own()) return std::ranges::count(groups::own()->invites, groupId, &_invite::targetId);
    return std::ranges::any_of(store().GetInviteMap(),
                               [=](const auto& open) { return open.second->targetId == groupId; });
}

static void showGroup(View row, const TopInfo& group, int place) {
    // The last four digits of value1 are the title's id: 30012 gives 12. An unknown title counts
    // as 0 people in the share below.
    const GameGroupDesignation* title = tables().GetGameGroupDesignationByID(int32_t(group.value1 % 10000));
    row->setTag(FirstRank + place - 1);
    showRanked(row, group, place, groupTitleText(group.value1));
    row[18].show().text(shareText(group.value2, title ? title->ppl : 0));
    row[19].show(isAsked(group.rankedId));
    row.onTap([id = group.rankedId] { UI_Groupinfo::getInstance()->showgroupmenubyid(id); });
}

void GroupContactCenter::onrefreshrankpage() {
    if (!isLoaded()) return;
    refreshrankpage(page + 1);
    // The ranks on view are redrawn before the rows are moved, as reset10rankblocks fills just the
    // rows it moves.
    resetblockdata(0, RecycledRows::Slots - 1, ranking.first() + 1);
    reset10rankblocks();
}

void GroupContactCenter::refreshrankpage(int newPage) {
    page = newPage;
    // The list shows no more than the pages that have come in. With 20 to a page and 35 groups in
    // the store, page 1 gives 20 rows and page 2 gives 35.
    ranking.resize(std::min(int(store().getTopInfo(groups::OfGroups).size()), page * groups::RankingPage));
    ui[Panel][JoinPage][99]["#empty"].show(!ranking.size());
}

void GroupContactCenter::resetblockdata(int firstRow, int lastRow, int firstRank) const {
    for (int place = 0; const auto& group : store().getTopInfo(groups::OfGroups))
        if (const int row = firstRow + ++place - firstRank; row >= firstRow && row <= lastRow)
            showGroup(ranking[row], *group, place);
}

void GroupContactCenter::reset10rankblocks() {
    constexpr int Slots = RecycledRows::Slots;
    // Repeated, as one fast scroll may call for several moves. The count is taken before the move,
    // but first() is read after it: with 30 slots, 10 moved and first() now 10, rows 20 to 29 get
    // ranks from 31 on.
    while (const int count = ranking.dueBelow()) {
        ranking.upmoveArea(count);
        resetblockdata(Slots - count, Slots - 1, ranking.first() + Slots - count + 1);
    }
    while (const int count = ranking.dueAbove()) {
        ranking.downmoveArea(count);
        resetblockdata(0, count - 1, ranking.first() + 1);
    }
}

void GroupContactCenter::touchscroll(int event) {
    reset10rankblocks();
    // Pulling at the bottom asks for the groups after those already listed.
    if (event == eng::ScrollView::PulledBottom)
        groups::askNextPage(groups::OfGroups, ranking.size(), then::OldRanking);
}

// -- Invitations

void GroupContactCenter::showgroupinvitelayout() {
    showTab(Invitations);
    invitations.fill(store().GetInviteMap(), [this](View row, const auto& open) {
        const InviteInfo& invitation = *open.second;
        const bool invited = invitation.kind == groups::Invitation;
        // An invitation shows who sent it, a request the group that was asked.
        row[1].text(invited ? invitation.inviterName : invitation.targetName);
        row["#invites"].show(invited);
        row["#asked"].show(!invited);
        inserttagtoinvite(row->tag(), invitation.id);
    });
}

// The button of the row with this tag ends that invitation.
void GroupContactCenter::inserttagtoinvite(int tag, int64_t invitationId) {
    // The row is found by its tag and the invitation's id is kept by value, so the button does not
    // depend on the map later on. The menu closes without waiting for the answer.
    invitations.list[tag][51].onTap([=, this] {
        hub().DoJoinClub(invitationId, groups::Withdraw, then::InvitationRefused);
        closemenu();
    });
}

// -- Founding

void GroupContactCenter::showcreategrouplayout() {
    site = 0;
    showTab(Create)[SiteLabel].text(" ");
}

void GroupContactCenter::create(groups::Payment payment) {
    // The menu stays open with its entries when found reports no success.
    if (groups::found(name.typed(), payment, cellX(site), cellY(site))) closemenu();
}

void GroupContactCenter::showcontactcenterbg(bool shown) const {
    // Panel and chooser are shown in turn, so one of them is always hidden.
    ui[Panel].show(shown);
    ui[Chooser].show(!shown);
}

static std::vector<int> ownSites() {
    std::vector<int> cells;
    for (const _citydata& city : self().cityList) cells.push_back(cellAt(city.x, city.y));
    return cells;
}

void GroupContactCenter::showchoose() {
    showcontactcenterbg(false);
    // Markers from an earlier showplain must not stay when the list is shown alone.
    markers.clear();
    sites.fill(ownSites(), [this](View row, int cell) {
        row[4].text(cellText(cell));
        row.onTap([=, this] { chooseSite(row, cell); });
    });
}

void GroupContactCenter::showplain() {
    // Comes first because showchoose clears the markers that are added below. Without a map the
    // list alone has to do.
    showchoose();
    if (!hub().map) return;
    for (int cell : ownSites()) {
        const View marker = markers.add();
        marker->setPos(hub().map->ConvertGrid(cell));
        marker.onTap([=, this] { chooseSite(marker, cell); });
    }
}

void GroupContactCenter::chooseSite(View sign, int cell) {
    site = cell;
    // Both sets are gone through, so that choosing a marker takes the tick off a row chosen
    // before, and the other way round.
    for (const Rows* signs : {&sites, &markers})
        for (const View& each : *signs) each[3176].show(each == sign);
    if (hub().map) hub().map->MovotoTarget(cellX(cell), cellY(cell));
}
