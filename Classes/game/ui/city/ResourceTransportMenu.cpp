/*
 * Lets the player pick one of his other cities, set an amount for each of five goods and send them
 * from the capital. Choosing a city requests the capital's state; DoSelectCity then copies its
 * stocks and opens the sliders. Slider and number pad both end in setAmount, and doTransport sends
 * the amounts. While a request runs the controls are locked, until DoSelectCity, OnSuccess or
 * OnRefusal moves things on. A target of 0 means that no city is chosen.
 */
#include "game/ui/city/ResourceTransportMenu.h"

#include "game/ui/city/onPress.h"
#include "game/ui/city/wares.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

namespace {

enum Column { Stock = 10001, Amount = 20001, Slider = 30001, Pad = 40001 }; // the tags of the first good

// A fresh copy of the player's cities without the capital, so a city lost meanwhile drops out at
// the next call.
std::vector<_citydata> otherCities() {
    std::vector<_citydata> others(self().cityList.begin(), self().cityList.end());
    std::erase_if(others, [](const _citydata& city) { return city.id == self().capitalCityId; });
    return others;
}

bool isGoal(int64_t city) { return std::ranges::count(otherCities(), city, &_citydata::id); }

std::string titleOf(const _citydata& place) {
    const UserCity* city = store().GetUserCityByID(place.id);
    return (city ? city->name + " " : "") + placeText(place.x, place.y);
}

} // namespace

void ResourceTransportMenu::bind(View itsPage, View sendButton) {
    target = 0;
    page = itsPage;
    send = sendButton;
    head = page[100];
    for (const View& button : {head, send}) button.onTap([=, this] { onConfirmBtnTouch(button); });
    cities = Rows(head[1000], head[2], 0, head["1000/#none"]);
    for (int good = 0; good < Goods; ++good) {
        page[Slider + good].onSlide([=, this](int percent) { onSliderChange(good, percent); });
        onPress(page[Pad + good], [=, this] { onInputImageTouch(good); });
    }
}

// News of the city leave what the player has begun to fill in, while there is a city to send it to.
void ResourceTransportMenu::initializeView() {
    cities.list.hide();
    if (isGoal(target)) return;
    target = 0;
    head[1].text("--");
    setAllSliderZero();
    // Comes after setAllSliderZero, which writes zeros into the amount labels.
    for (int good = 0; good < Goods; ++good) {
        page[Stock + good].text("")["#where"].hide();
        page[Amount + good].text("");
    }
    listCities();
    // Has to be last: setAllSliderZero leaves the send button off, and without a target it must be
    // usable to tell the player to choose a city.
    setOperationEnabled(false);
}

void ResourceTransportMenu::listCities() {
    static constexpr eng::Color Chosen{50, 200, 0};
    cities.fill(otherCities(), [this](View button, const _citydata& city) {
        button.text(titleOf(city)).color(city.id == target ? Chosen : TextColor);
        // The id is copied because `city` refers into a list that is gone once fill returns.
        button.onTap([this, id = city.id] { onCitylistLabelTouch(id); });
        if (city.id == target) head[1].text(titleOf(city));
    });
    page["#choose"].show(!target);
}

// Else the player hears why not.
bool ResourceTransportMenu::hasTarget() {
    if (isGoal(target)) return true;
    // A target that is set but no longer a goal is a city the player has lost; initializeView then
    // clears it.
    say(target ? msg::OtherCityLost : msg::ChooseCity);
    if (target) initializeView();
    return false;
}

void ResourceTransportMenu::onCitylistLabelTouch(int64_t id) {
    target = id;
    if (!hasTarget()) return;
    cities.list.hide();
    listCities();
    requestCityResource();
}

// All goods set out from the capital.
void ResourceTransportMenu::requestCityResource() {
    hub().DoRefreshData(section::CityState, self().capitalCityId, then::TransportCity, 0);
    setOperationEnabled(false);
}

void ResourceTransportMenu::DoSelectCity() {
    if (!capitalCity() || !target) return;
    for (size_t good = 0; good < Goods; ++good) {
        stocks[good] = capitalCity()->*allWares[good].stock;
        page[Stock + int(good)].text(stocks[good])["#where"].show();
    }
    setOperationEnabled(true);
    // After setOperationEnabled, which turns the send button on: zeroing the amounts turns it off
    // again until one of them is above 0.
    setAllSliderZero();
}

// Without a city the buttons stay usable: those of the list, and the one that says what is missing.
void ResourceTransportMenu::setOperationEnabled(bool on) const {
    for (int good = 0; good < Goods; ++good)
        for (const int column : {Slider, Pad}) page[column + good].show(on);
    send.usable(on || !target).ready(target);
    for (const View& button : cities) button.usable(on || !target);
}

void ResourceTransportMenu::setAllSliderZero() {
    for (int good = 0; good < Goods; ++good) OnLabelChanged(good, 0);
}

// With nothing to send the button waits.
void ResourceTransportMenu::setAmount(int good, int64_t amount) {
    page[Amount + good].text(amounts[size_t(good)] = amount);
    send.usable(amounts != decltype(amounts)());
}

void ResourceTransportMenu::onSliderChange(int good, int percent) {
    // Does not go through OnLabelChanged, whose rounding could pull the slider back: 33% of 50
    // gives 16, but 16 of 50 gives 32%.
    setAmount(good, percent * stocks[size_t(good)] / 100);
}

void ResourceTransportMenu::onInputImageTouch(int good) {
    const auto heard = [=, this, shown = page](int64_t amount) {
        // The pad may answer late; once the target has been cleared the number is dropped.
        if (shown && target) OnLabelChanged(good, amount);
    };
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls({}, heard, stocks[size_t(good)], 0);
}

void ResourceTransportMenu::OnLabelChanged(int good, int64_t amount) {
    const int64_t stock = stocks[size_t(good)];
    setAmount(good, amount);
    // A stock of 0 would divide by zero, so the slider then stands at 0.
    page[Slider + good].percent(stock ? amount * 100 / stock : 0);
}

void ResourceTransportMenu::onConfirmBtnTouch(View sender) {
    if (sender == send) return doTransport();
    cities.list.show(!cities.list.shown());
}

// The request itself says when no road joins the two.
void ResourceTransportMenu::doTransport() {
    if (!hasTarget()) return;
    // Named one by one because the request takes metal before oil, while the arrays hold oil
    // before metal.
    const auto& [crop, steel, oil, metal, gold] = amounts;
    if (hub().DoAutoTransport(target, self().capitalCityId, crop, steel, metal, oil, gold))
        setOperationEnabled(false);
}

void ResourceTransportMenu::OnSuccess() {
    if (!capitalCity() || !target) return;
    requestCityResource();
    // Books the goods off the capital's record: with 5000 in stock and 1200 sent, 3800 stay.
    for (size_t good = 0; good < Goods; ++good)
        capitalCity()->*allWares[good].stock = stocks[good] - amounts[good];
}

void ResourceTransportMenu::OnRefusal() {
    // Only the list is unlocked; sliders and pads come back when a city is chosen again and
    // DoSelectCity runs.
    for (const View& button : cities) button.usable(true);
}
