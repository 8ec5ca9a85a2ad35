/*
 * Runs the club screen: a card for each officer on offer, and three drinks with their price and
 * waiting time. Opening it asks for the city and for the club's officers; OnRefreshClubOfficer
 * then fills the cards, and OnRefreshData brings money, friendship and prices up to date on
 * whatever cards stand. `officers` runs parallel to `cards`, so both must be refilled together.
 * Nothing about a drink is stored here: its time and price are worked out from the city's timers
 * whenever they are needed.
 */
#include "game/ui/officer/clubMenu.h"

#include "base/JsonView.h"
#include "game/data/TableReader.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/staff.h"

namespace {

enum { Purse = 700, Portrait = 40, Bubble = 50, FirstCard = 1000 };
constexpr int Drinks[] = {1, 2, 3};

// Drinks 1, 2 and 3 sit on buttons 400, 300 and 200.
int buttonOf(int drink) { return 500 - 100 * drink; }

// Null when there is no current city as well as when the drink has no timer. The pointer leads
// into the city's list, so it must not outlive a refresh.
const _timer* timerOf(int drink) {
    if (const UserCity* city = currentCity())
        for (const _timer& timer : city->timerList)
            if (timer.kind == TimerDrink && timer.para1 == drink) return &timer;
    return nullptr;
}

int friendshipFor(const UserOfficer& officer) {
    const GameOfficerStar* star = tables().GetGameOfficerStarByID(officer.star);
    return star ? star->sgener : 0;
}

// Each word takes the place of the next "%s".
std::string spoken(std::string line, const std::array<std::string, 2>& words) {
    size_t from = 0;
    // The search goes on behind the word just put in, so a "%s" inside a word is left alone. "%s
    // likes %s" with "Ann" and "tea" is searched from 0, then from 3, and gives "Ann likes tea".
    // Words without a place are dropped.
    for (const std::string& word : words) {
        if ((from = line.find("%s", from)) == std::string::npos) break;
        line.replace(from, 2, word);
        from += word.size();
    }
    return line;
}

} // namespace

clubMenu::clubMenu() : Screen("club_menu.json", 3000) {
    const Json::Value table = readTable("table/club_drink.bct");
    for (JsonView row : JsonView(table))
        insertCostlist({row["time"].integer(), row["drink1"].integer(), row["drink2"].integer(),
                        row["drink3"].integer()});
}

void clubMenu::initcontrols() {
    cards = Rows(ui[100], ui[100][99], FirstCard);
    ui[600].onTap([this] { closeclubmenu(); });
    for (int drink : Drinks)
        ui[buttonOf(drink)].onTap([this, drink] {
            // Worked out at the tap, not when the button is set up: a drink whose time still lies
            // ahead costs diamonds, one whose time has passed costs 0.
            rules().ClubCheckDiamond(drink, lefttime(drink) > rules().serverTime() ? costOf(drink) : 0);
        });
}

void clubMenu::showclubmenu() {
    show();
    refreshCity(0, then::Club);
    order([city = currentCityId()] { return hub().DoRefreshClubOfficer(city, then::Nothing); });
}

int64_t clubMenu::lefttime(int drink) {
    // Without a city the answer can't be 0, because 0 means that the drink is free already.
    if (!currentCity()) return staff::Never;
    const _timer* timer = timerOf(drink);
    return timer ? std::max<int64_t>(timer->finish / 1000, 0) : 0;
}

int clubMenu::costOf(int drink) const {
    constexpr int64_t Dearest = 6;
    const _timer* timer = timerOf(drink);
    // The price follows the timer's para2, and from 6 on it stays the same: 9 looks up row 6. The
    // cap comes before the cast, so a large count can't wrap around. Without a timer or a matching
    // row the prices are 10, 50 and 100.
    const auto found = timer ? costs.find(int32_t(std::min(timer->para2, Dearest))) : costs.end();
    const DrinkCost cost = found == costs.end() ? DrinkCost{0, 10, 50, 100} : found->second;
    return drink == 1 ? cost.drink1 : drink == 2 ? cost.drink2 : cost.drink3;
}

void clubMenu::showlefttime() {
    // In seconds: 359999 is still written as a duration, 360000 and more as the fixed text.
    constexpr int64_t TooLong = 100 * 3600;
    for (int drink : Drinks) {
        const int64_t left = lefttime(drink) - rules().serverTime();
        const View clock = ui[buttonOf(drink)][1].color(left > 0 ? TextColor : eng::Color{255, 255, 0});
        clock.text(left <= 0        ? text("officer", "freedrink")
                   : left < TooLong ? durationText(left)
                                    : "99:99:99");
    }
}

void clubMenu::OnRefreshData() {
    constexpr int FullBar = 3500;
    const int friendship = std::max(self().getOfficerFriendShip(), 0);
    ui[Purse][10302].text(self().getPlayerMoney());
    ui[Purse][2].text(friendship);
    ui[Purse][4].part(friendship, FullBar);
    showlefttime();
    for (int drink : Drinks) ui[buttonOf(drink)][2].text(costOf(drink));
    for (int card = 0; card < cards.size(); ++card)
        if (const UserOfficer* officer = store().GetUserOfficerByID(officers[size_t(card)]))
            cards[card][Portrait][1].color(friendship < friendshipFor(*officer) ? ShortColor : TextColor);
}

void clubMenu::OnRefreshClubOfficer() {
    constexpr size_t Most = 10;
    if (!isLoaded()) return;
    std::vector<const UserOfficer*> offered = staff::inClub();
    // Only shortens. A plain resize to ten would add null pointers when fewer officers are on
    // offer, and the cards dereference them.
    offered.resize(std::min(offered.size(), Most));
    officers.clear();
    cards.fill(offered, [this](View card, const UserOfficer* officer) {
        const View portrait = card[Portrait].onTap([this, tag = card->tag()] { DoHireOfficer(tag); });
        showOfficer({.half = portrait, .ground = card[70], .name = portrait[2]},
                    faceOf(*officer, Named::InFull));
        portrait[1].text(friendshipFor(*officer));
        card[80].picture("officer/star" + std::to_string(std::clamp(officer->star, 1, 5)) + ".png");
        AbilityViews{card[10][2], card[20][2], card[30][2]}.show(*officer, strongestOf(*officer),
                                                                 WarningColor);
        // Pushed in the order of the cards, which is what lets a card's index find its officer.
        officers.push_back(officer->id);
    });
    refreshCity(0, then::Club);
}

void clubMenu::DoHireOfficer(int cardTag) const {
    // Tags count from FirstCard, so 1002 means officers[2]. A tag out of range throws instead of
    // reading past the end.
    rules().HireOfficer(officers.at(size_t(cardTag - FirstCard)));
}

void clubMenu::OnDrink(int, int, const std::map<int64_t, int32_t>& talks,
                       const std::map<int64_t, std::array<std::string, 2>>& texts) {
    if (!isLoaded()) return;
    for (int card = 0; card < cards.size(); ++card) {
        const auto talk = talks.find(officers[size_t(card)]);
        const auto words = texts.find(officers[size_t(card)]);
        const OfficerEvent* event =
            talk == talks.end() ? nullptr : tables().GetOfficerEventByID(talk->second);
        const View bubble = cards[card][Bubble].show(event);
        if (event) bubble[1].text(words == texts.end() ? event->cis : spoken(event->cis, words->second));
    }
    // Prices and waiting times both hang on the city's timers, so these are asked for again after
    // a drink.
    hub().DoRefreshData(section::CityTimers, currentCityId(), then::Club, self().getPlayerID());
}
