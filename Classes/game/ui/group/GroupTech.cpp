/*
 * Shows the group's technologies as a list and, over it, the detail of one series in which the
 * player gives goods or diamonds. `series` holds the state: 0 while the list alone is open,
 * otherwise the number of the series in the detail. Research is computed anew from the group's
 * record whenever something is drawn or ordered, so progress made by others is taken in. Orders go
 * to the server, and follow() redraws when the record has changed.
 */
#include "game/ui/group/GroupTech.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/figures/colors.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/kit.h"

enum { Detail = 30000, WithGoods = 3000, WithDiamonds = 4000, Holdings = 5000, Research = 800 };

void GroupTech::initcontrols() {
    list = Rows(ui[10000], ui[1000], 1);
    ui[Detail][2000].onTap([this] { closeDetail(); });
    ui[Detail][WithGoods][Research].onTap([this] { resourceresearch(); });
    ui[Detail][WithDiamonds][Research].onTap([this] { diamondresearch(); });
}

void GroupTech::showmenu() {
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameGroupTech);
    closeDetail();
}

void GroupTech::closeDetail() {
    // 0 stands for no open detail; follow() would otherwise go on drawing a hidden one.
    series = 0;
    ui[Detail].hide();
    showTechList();
}

void GroupTech::showTechList() {
    // Keeps what the rows are drawn from, so that follow() can tell whether anything has changed
    // since.
    list.renew(shown = GroupResearch::all(), [this](View row, const GroupResearch& each) {
        row[600].picture(each.first->icon)->setOpacity(each.locked ? 90 : 255);
        row[100].text(each.first->name);
        row[300].text(each.current->desc).color(each.level ? WarningColor : MuteColor);
        row[200].show(!each.locked).text(each.levelText());
        row[201].show(each.locked).text(each.first->unlockdesc);
        row[400].part(each.experience, each.target());
        row[500].show(!each.finished()).text(shareText(each.experience, each.target()));
        row[Research]
            .show(!each.locked && !each.finished())
            .ready(!each.waits)
            .text(text("group", each.waits ? "titletoolow" : "research"))
            .onTap([this, number = each.first->series] { touchresearch(number); });
    });
}

void GroupTech::touchresearch(int chosenSeries) {
    series = chosenSeries;
    // Drawn at once from what is known; the stocks of the capital are asked for afterwards, as
    // they may be out of date.
    showDetail();
    hub().DoRefreshData(section::CityState, self().capitalCityId, then::GroupTechDetail, 0);
}

std::optional<GroupResearch> GroupTech::chosen() const {
    // A finished series counts as not chosen, and so does any series once the group is gone. The
    // callers then close the detail or order nothing.
    for (const GroupResearch& each : GroupResearch::all())
        if (each.first->series == series && !each.finished()) return each;
    return {};
}

static void showHoldings(View holdings, const UserCity& capital) {
    int label = 0;
    // The order of the amounts is that of the labels: 100 is the binding money, 200 the unbinding,
    // then 300 to 600 for crop, steel, oil and metal.
    for (int64_t amount : {self().getPlayerBindingMoney(), self().getPlayerUnbindingMoney(), capital.crop,
                           capital.steel, capital.oil, capital.metal})
        holdings[label += 100].text(rules().showscientificnotation(amount));
}

static void showOffer(View offer, int gain, int left) {
    for (int label : {100, 200}) offer[label].text(gainText(gain));
    offer[700].text(left);
    offer[Research].usable(left > 0);
}

void GroupTech::follow() {
    if (isLoaded() && shown != GroupResearch::all()) series ? showDetail() : showTechList();
}

void GroupTech::showDetail() {
    const UserCity* capital = capitalCity();
    const GameGroupDesignation* title = groups::ownTitle();
    const auto research = chosen();
    // Also ends the detail when its series has just been finished. Past this line the group
    // exists, because chosen() finds nothing without one.
    if (!capital || !title || !research) return closeDetail();
    const View detail = ui[Detail];
    // Pops up only if it is still hidden, so a refresh of the open detail doesn't pop it up again.
    if (detail && !detail.shown()) UI_Commonbg::popUp(detail);
    detail[1000].text(research->current->name + "  " + research->levelText());
    detail[1001].text(shareText(research->experience, research->target()));
    detail[1002].part(research->experience, research->target());
    showOffer(detail[WithGoods], title->r2cb, groups::own()->crct);
    showOffer(detail[WithDiamonds], title->d2cb, groups::own()->cmct);
    for (int good : {300, 400, 500, 600}) detail[WithGoods][good].text(title->r2cbn);
    detail[WithDiamonds][300].text(title->d2cbn);
    showHoldings(detail[Holdings], *capital);
}

static bool capitalHas(int64_t each) {
    const UserCity* capital = capitalCity();
    if (!capital) return false;
    // Each of the four goods must cover the full amount by itself; a stock exactly equal to it is
    // enough. The first that falls short names itself in the message.
    for (const auto& [stock, message] : {std::pair{capital->crop, msg::NoCrop},
                                         {capital->steel, msg::NoSteel},
                                         {capital->oil, msg::NoOil},
                                         {capital->metal, msg::NoMetal}})
        if (stock < each) return say(message), false;
    return true;
}

void GroupTech::resourceresearch() const {
    const auto research = chosen();
    if (!research || !groups::ownTitle()) return;
    if (capitalHas(groups::ownTitle()->r2cbn))
        order([id = research->nextId()] { return hub().DoResearchGroupTech(id, groups::WithGoods); });
}

void GroupTech::diamondresearch() const {
    const auto research = chosen();
    if (!research || !groups::ownTitle()) return;
    UI_DiamondConfirm::getInstance()->showConfirm(
        [id = research->nextId()] {
            order([=] { return hub().DoResearchGroupTech(id, groups::WithDiamonds); });
        },
        groups::ownTitle()->d2cbn);
}
