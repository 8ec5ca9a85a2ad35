#include "game/ui/group/old/GroupContactCenter.h"

#include "game/data/InviteInfo.h"
#include "game/map/CMap.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/kit/kit.h"

enum { Panel = 57, CreatePage = 46, JoinPage = 26, InvitationsPage = 55, Chooser = 100, SiteLabel = 38 };

void GroupContactCenter::initcontrols() {
    const View panel = ui[Panel], form = panel[CreatePage], join = panel[JoinPage],
               invited = panel[InvitationsPage][54];
    panel[32].onTap([this] { closemenu(); });
    panel[47].onTap([this] { showcreategrouplayout(); });
    panel[27].onTap([this] { showjoingrouplayout(); });
    panel[56].onTap([this] { showgroupinvitelayout(); });
    ranking =
        RankingList(Rows(join[23], join[21], 10001, join[99]["#empty"]), groups::OfGroups, then::OldRanking);
    join[99]["#filled"].show();
    invitations = Rows(invited, invited[70], 2001);

    name = TextBox(form[40]);
    form[36].onTap([this] { showchoose(); });
    form[37].onTap([this] { create(groups::WithGold); });
    form[35].onTap([this] { create(groups::WithDiamonds); });
    const View chooser = ui[Chooser], list = chooser[2][100];
    sites = Rows(list, list[10], 0);
    markers = Rows(chooser["#markers"], chooser[1], 0);
    chooser[2][400].onTap([this] { showcontactcenterbg(true); });
    chooser[2][300].onTap([this, form] {
        form[SiteLabel].text(site ? cellText(site) : " ");
        showcontactcenterbg(true);
    });
}

void GroupContactCenter::showgroupcontactcenter() {
    unload();
    show();
    showjoingrouplayout();
    refreshCity(section::Invitations, then::InvitationMail);
    ranking.askMore();
}

View GroupContactCenter::showTab(Tab tab) const {
    constexpr struct { int control, page; } all[] = {{47, CreatePage}, {27, JoinPage}, {56, InvitationsPage}};
    for (int number = Create; const auto& [control, page] : all) {
        const bool on = number == tab;
        ui[Panel][control].picture("second_menu_second_btn_0" + std::to_string(number++) +
                                   (on ? "_on.png" : "_off.png"));
        ui[Panel][control][1].color(on ? eng::Color{50, 200, 0} : eng::Color{255, 255, 255});
        ui[Panel][page].show(on);
    }
    return ui[Panel][all[tab - Create].page];
}

// Whether the player, or his group, has an open request to this one.
static bool isAsked(int64_t groupId) {
    if (groupId == groups::ownId()) return false;
    if (groups::own()) return std::ranges::count(groups::own()->invites, groupId, &_invite::targetId);
    return std::ranges::any_of(store().GetInviteMap(),
                               [=](const auto& open) { return open.second->targetId == groupId; });
}

void GroupContactCenter::onrefreshrankpage() {
    ranking.extend([](View row, const TopInfo& group, int place) {
        showRanked(row, group, place, groupTitleText(group.value1));
        const GameGroupDesignation* title =
            tables().GetGameGroupDesignationByID(int32_t(group.value1 % 10000));
        row[18].show().text(shareText(group.value2, title ? title->ppl : 0));
        row[19].show(isAsked(group.rankedId));
        row.onTap([id = group.rankedId] { UI_Groupinfo::getInstance()->showgroupmenubyid(id); });
    });
}

void GroupContactCenter::showgroupinvitelayout() {
    showTab(Invitations);
    invitations.fill(store().GetInviteMap(), [this](View row, const auto& open) {
        const InviteInfo& invitation = *open.second;
        row[1].text(invitation.kind == groups::Invitation ? invitation.inviterName : invitation.targetName);
        row[51].onTap([this, id = invitation.id] {
            hub().DoJoinClub(id, groups::Withdraw, then::InvitationRefused);
            closemenu();
        });
    });
}

// -- Founding

void GroupContactCenter::showcreategrouplayout() {
    site = 0;
    showTab(Create)[SiteLabel].text(" ");
}

void GroupContactCenter::create(groups::Payment payment) const {
    groups::found(name.typed(), payment, cellX(site), cellY(site));
}

void GroupContactCenter::showcontactcenterbg(bool shown) const {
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
    markers.clear();
    sites.fill(ownSites(), [this](View row, int cell) {
        row[4].text(cellText(cell));
        row.onTap([=, this] { chooseSite(row, cell); });
    });
}

void GroupContactCenter::showplain() {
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
    for (const Rows* signs : {&sites, &markers})
        for (const View& each : *signs) each[3176].show(each == sign);
    if (hub().map) hub().map->MovotoTarget(cellX(cell), cellY(cell));
}
