// The form of a new offer.
#include "game/ui/city/UI_Trade.h"

#include "game/ui/city/onPress.h"
#include "game/ui/city/wares.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/kit/kit.h"

using namespace formulas;

namespace {
enum Tag { Chooser = 51, Lower = 53, Raise, Post, Close, Amount = 4522, Choices = 90000 };
}

// Cut to cents and read back, so that the seller's gain and the request are reckoned with the same
// price that the form shows.
double UI_Trade::Draft::price() const { return std::stod(cutFloat(askingPrice(middle, step))); }

int64_t UI_Trade::Draft::available() const {
    constexpr int64_t MostLots = INT32_MAX / Lot; // that a request can name
    const UserCity* capital = capitalCity();
    // Stock in whole lots; without a capital or a known ware there is nothing to offer. The cap
    // keeps lots * Lot within an int when saleRecource converts it.
    return capital && wareOf(ware) ? std::min(capital->*wareOf(ware)->stock / Lot, MostLots) : 0;
}

void UI_Trade::initDraft() {
    form = own[4105][57];
    own[4105][58].onTap([this] {
        draftOf(WareCrop);
        UI_Commonbg::popUp(form.show());
        // The form opens with the stock known now, and the capital's is asked for afresh.
        hub().DoRefreshData(section::CityState, self().capitalCityId, then::Market, 0);
    });
    const View choices = form[Chooser][Choices];
    form[Chooser].onTap([=] { choices.show(!choices.shown()); });
    for (const TradeWare& ware : allWares)
        choices[ware.button].onTap([this, type = ware.type] { draftOf(type); });
    form[Amount][4543].onTap([this] { askAmount(draft.available()); });
    onPress(form[Raise], [this] { stepPrice(1); });
    onPress(form[Lower], [this] { stepPrice(-1); });
    form[Post].onTap([this] { saleRecource(); });
    form[Close].onTap([this] { form.hide(); });
}

void UI_Trade::draftOf(int resourceType) {
    const TradeWare& ware = *wareOf(resourceType);
    // Members not named go back to 0, so a change of ware also clears the step and the lots.
    draft = {.ware = resourceType, .middle = *ware.middlePrice};
    const View chooser = form[Chooser];
    chooser[Choices].hide();
    chooser["#ware"].picture(ware.icon);
    for (const TradeWare& each : allWares) chooser[each.label].show(each.type == resourceType);
    showDraft();
}

void UI_Trade::stepPrice(int by) {
    // Stops at PriceSteps on either side of the middle price.
    draft.step = std::clamp(draft.step + by, -PriceSteps, PriceSteps);
    showDraft();
}

void UI_Trade::askAmount(int64_t most) {
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
        {}, [this](int64_t lots) { OnSaleAmountChanged(lots); }, most, 0);
}

void UI_Trade::OnSaleAmountChanged(int64_t lots) {
    draft.lots = lots;
    showDraft();
}

void UI_Trade::showDraft() const {
    // Each change of the draft ends here, so the price, the gain and the button are worked out
    // anew from it.
    form[Amount][3979].text(draft.lots);
    form[Amount][4718].text(draft.available());
    form[90009].text(cutFloat(draft.price()));
    form[4566].text(cutFloat(draft.middle));
    form[4567].text(sellerGets(draft.lots, draft.price()));
    form[Post].usable(draft.lots > 0);
}

void UI_Trade::saleRecource() const {
    form.hide();
    // The draft is copied, so that a new one begun meanwhile doesn't change this request.
    order([offer = draft] {
        return hub().DoNewTrade(offer.ware, int(offer.lots * Lot), float(offer.price()));
    });
}
