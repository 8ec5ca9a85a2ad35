// The checks that refuse an action before a request is sent.
#include "game/data/DataCalls.h"
#include "game/data/RuleInputs.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserTroop.h"
#include "game/data/formulas/land.h"
#include "game/data/formulas/works.h"
#include "game/data/kinds.h"

using namespace inputs;

// Returns false so that a check can be written as "condition || refuse(message)": the message
// appears just when the condition fails, and the whole expression is the check's result.
static bool refuse(int32_t message, MessageKind kind = Notice) {
    dataCalls.showMessage(message, kind);
    return false;
}

// The counterpart for "condition && ask(message)": the question appears when the condition holds,
// and the result stays true.
static bool ask(int32_t message) {
    dataCalls.showMessage(message, Question);
    return true;
}

// No current city counts as a shortage and shows the same message. The stock is compared as it
// stands, since countOn isn't called here; an amount equal to the stock passes.
static bool cityHas(int64_t UserCity::*stock, int32_t amount, int32_t message) {
    auto city = currentCity();
    return (city && city->*stock >= amount) || refuse(message);
}

// The last argument is the message number. Oil has 2 and steel 3, the other way round from
// Resource_Type, so the enum can't stand in for it.
bool UI_DataSimulate::cropcheck(int32_t amount) const { return cityHas(&UserCity::crop, amount, 1); }
bool UI_DataSimulate::oilcheck(int32_t amount) const { return cityHas(&UserCity::oil, amount, 2); }
bool UI_DataSimulate::steelcheck(int32_t amount) const { return cityHas(&UserCity::steel, amount, 3); }
bool UI_DataSimulate::metalcheck(int32_t amount) const { return cityHas(&UserCity::metal, amount, 4); }
bool UI_DataSimulate::goldcheck(int32_t amount) const { return cityHas(&UserCity::gold, amount, 5); }

bool UI_DataSimulate::moneycheck(int32_t amount) const {
    return self().getPlayerMoney() >= amount || refuse(msg::NoDiamonds, Question);
}

bool UI_DataSimulate::UnbindMoneyCheck(int32_t amount) const {
    return self().getPlayerUnbindingMoney() >= amount || refuse(msg::NoFreeDiamonds, Information);
}

bool UI_DataSimulate::ClubCheckDiamond(int32_t drinkKind, int32_t cost) const {
    // Must come before the order, because drink is called without a further check; moneycheck has
    // already shown the message when it fails.
    if (!moneycheck(cost)) return false;
    dataCalls.drink(self().currentCityId, drinkKind, cost);
    dataCalls.playSound("effect/se_cheer2.wav");
    return true;
}

// The first requirement that the current city doesn't meet.
static std::optional<int32_t> unmetRequirement(const IdList& ids) {
    auto city = currentCity();
    // Without a current city nothing is reported as unmet, so the dependence checks built on this
    // return true.
    return city ? formulas::unmetNeed(householdOf(*city), ids) : std::nullopt;
}

bool UI_DataSimulate::builddependencecheck(const IdList& ids) const {
    return !unmetRequirement(ids) || refuse(msg::BuildingNeedsMore);
}
bool UI_DataSimulate::upgradedependencecheck(const IdList& ids) const {
    return !unmetRequirement(ids) || refuse(msg::UpgradeNeedsMore);
}
bool UI_DataSimulate::traindependencecheck(const IdList& ids) const { return !unmetRequirement(ids); }
bool UI_DataSimulate::researchdependencecheck(const IdList& ids) const {
    // The id is kept, not just tested, because the message depends on whether the first unmet
    // requirement is a building.
    auto unmet = unmetRequirement(ids);
    return !unmet ||
           refuse(formulas::isBuilding(*unmet) ? msg::ResearchNeedsBuilding : msg::ResearchNeedsMore);
}

bool UI_DataSimulate::abandongridcheck(int32_t kind, int32_t cell) const {
    // A fight on the cell stops the action for both kinds, with no message from here.
    if (CheckGridHasFight(cell)) return false;
    // True means that the question was put, not that the land is given up. The same holds for the
    // city at the end.
    if (kind == 2) return dataCalls.askToGiveUp(msg::AskGiveUpLand, cell), true;
    if (kind != 1) return true;
    auto city = currentCity();
    // Tested before the number of cities, so a player whose only city is the current one gets this
    // message and not OnlyCity.
    if (city && city->cell() == cell) return refuse(msg::NotTheCurrentCity);
    if (self().cityList.size() <= 1) return refuse(msg::OnlyCity);
    return dataCalls.askToGiveUp(msg::AskGiveUpCity, cell), true;
}

bool UI_DataSimulate::checktroopmax() const {
    auto city = currentCity();
    if (!city || !city->findBuilding(series::Headquarters))
        return refuse(msg::MarchNeedsHeadquarters, Information);
    const int32_t limit = formulas::troopsAtOnce(tables(), householdOf(*city));
    // The limit is the number of troops allowed, so the comparison is strict: with a limit of 3,
    // two troops leave room and three don't.
    return int32_t(city->troopIdList.size()) < limit || refuse(msg::NoFurtherTroop);
}

// Whether the player's title allows one more city (type 1) or military base (2).
static bool roomForCity(int32_t type) {
    auto cities = ownCities();
    // Cities and bases are counted apart, but each against the same limit. With a limit of 3,
    // three cities and two bases leave room for one more base and no city.
    auto count = std::count_if(cities.begin(), cities.end(), [&](auto city) { return city->type == type; });
    return count < formulas::cityLimit(tables(), int32_t(self().getPlayerDesignation()));
}

bool UI_DataSimulate::checkcitymax() const { return roomForCity(1) || refuse(msg::TitleAllowsNoCity); }

bool UI_DataSimulate::CheckMilitaryMax() const {
    auto title = designation();
    if (!title) return refuse(msg::TitleTooLowForBase);
    if (!roomForCity(2)) return refuse(msg::TitleAllowsNoBase);
    // Room is tested first, so a title of dlv 2 or less whose bases are at the limit gets the
    // message about the limit, not this one.
    return title->dlv > 2 || refuse(msg::TitleTooLowForBase);
}

bool UI_DataSimulate::checkcityweather() const {
    auto city = currentCity();
    if (!city) return false;
    bool special = city->weather >= 2 && city->weather <= 4;
    // Weathers 2 to 4 have messages in a row after WeatherClear: weather 3 shows WeatherClear + 2.
    // Other values fall back to WeatherClear.
    return refuse(special ? msg::WeatherClear + city->weather - 1 : msg::WeatherClear, Information);
}

bool UI_DataSimulate::marchcropcheck(int32_t amount, int32_t kind, int64_t supply) const {
    // Passes its own message number, 8, so a march short of crop reads differently from cropcheck.
    // A kind other than 1 and 2 passes unchecked.
    if (kind == 1) return cityHas(&UserCity::crop, amount, 8);
    return kind != 2 || supply >= amount || refuse(msg::NoCropForMarch);
}

bool UI_DataSimulate::checkmaxarmy(const std::list<TroopArmyInfo>& units, int32_t capacity) const {
    // Counts entries of the list, not soldiers; exactly ten are allowed.
    if (units.size() > 10) return refuse(msg::TenKindsOnMarch);
    int64_t people = 0;
    for (auto& unit : units)
        if (auto army = tables().GetGameArmyByID(unit.armyId)) people += int64_t(army->bcpopu) * unit.count;
    if (people > capacity) return refuse(msg::ArmyTooLarge);
    return !units.empty() || refuse(msg::ChooseTroops);
}

bool UI_DataSimulate::isSelfNeutral() const {
    return policyActive(policy::Neutrality) && ask(msg::AskEndNeutrality);
}

bool UI_DataSimulate::CheckCityBuildList() const {
    auto city = currentCity();
    if (!city) return true;
    // Training and other timers share this list, so the kind has to be tested; just building work
    // uses up a crew.
    auto running = std::count_if(city->timerList.begin(), city->timerList.end(),
                                 [](auto& timer) { return timer.kind == TimerBuild; });
    int32_t limit = GetCityBuildListNum();
    if (running < limit) return true;
    // Who has no policy for a second crew yet is asked whether to get one, once off the newcomers' map.
    return limit == 2 && city->region != 0 ? refuse(msg::BuildersBusyAskPolicy, Question)
                                           : refuse(msg::BuildersBusy, Information);
}

bool UI_DataSimulate::CheckCanInvest() const {
    constexpr int32_t reconnaissance = 202;
    if (auto city = currentCity())
        for (int32_t id : city->usableTechList) {
            // Technologies are looked up in the building table too. The series is compared and not
            // the id, so any level of the technology will do.
            auto tech = tables().GetGameBuildingByID(id);
            if (tech && tech->series == reconnaissance) return true;
        }
    return refuse(msg::ResearchSpyingFirst);
}

bool UI_DataSimulate::CheckBuildingIsWorking(const UserBuilding* building) const {
    auto city = currentCity();
    if (!city || !building) return true;
    // A timer belongs to the building either by carrying its unique id or, for training, by naming
    // it in para3.
    bool working = std::any_of(city->timerList.begin(), city->timerList.end(), [&](auto& timer) {
        return timer.id == building->uniqueId ||
               (timer.kind == TimerTrain && timer.para3 == building->uniqueId);
    });
    // Research may be under way without a timer that matches above, so a laboratory is also asked
    // about that.
    if (building->series() == series::Laboratory) working = working || checkcitytechcenterisresearching();
    return !working || refuse(msg::BuildingAtWork, Information);
}

bool UI_DataSimulate::CheckIsInChangeCapitalCD() const {
    auto timer = playerTimer([](auto& t) { return t.kind == TimerState && t.para1 == StateCapitalMoved; });
    // A timer that has run out may still be in the list, so its remaining time decides, not its
    // presence.
    return !timer || remainingSeconds(timer->finish) <= 0 || refuse(msg::CapitalJustMoved, Information);
}

bool UI_DataSimulate::CanUseCityManagementByBuildingSeries(int32_t series) const {
    auto city = currentCity();
    if (!city) return refuse(msg::CityOutOfTouch, Information);
    if (city->findBuilding(series)) return true;
    static const std::map<int32_t, int32_t> messages = {{series::Headquarters, 188},
                                                        {series::Club, 187},
                                                        {series::ArmsFactory, 186},
                                                        {series::Laboratory, 189},
                                                        {series::Wall, 190}};
    auto message = messages.find(series);
    // A missing building whose series isn't in the map gives false without a message, so a caller
    // can't count on one being shown.
    return message != messages.end() && refuse(message->second, Information);
}

bool UI_DataSimulate::CanMoveCity(int64_t cityId) const {
    auto city = store().GetUserCityByID(cityId);
    if (!city) return false;
    const auto isOut = [=](int64_t id) {
        const UserTroop* troop = store().GetUserTroopByID(id);
        return troop && troop->cityId == cityId;
    };
    // Either list is enough to hold the city: its own troops, or one of the player's whose cityId
    // is this city.
    if (!city->troopIdList.empty() || std::ranges::any_of(self().troopIdList, isOut))
        return refuse(msg::TroopsStillOut, Information);
    for (auto& [id, entry] : store().GetIntelMap()) {
        // Just reports aimed at this city's cell matter. A fight or a warning blocks whatever its
        // time, while a march blocks until its arrival time has passed.
        if (entry->targetCell != city->cell()) continue;
        if (entry->isFight() || entry->isWarning()) return refuse(msg::CityInDanger, Information);
        if (entry->isMarch() && remainingSeconds(entry->time) > 0)
            return refuse(msg::TroopsStillOut, Information);
    }
    return true;
}

bool UI_DataSimulate::HireOfficer(int64_t officerId) const {
    auto city = currentCity();
    if (auto officer = store().GetUserOfficerByID(officerId)) {
        // Of equal abilities rear counts first, then wisdom.
        int32_t best = std::max({officer->rear, officer->wisdom, officer->military});
        // The stored codes are 0 for rear, 1 for military and 2 for wisdom. Rear 50, wisdom 70 and
        // military 70 store 2. This happens before the checks below, so a refused hire is
        // remembered as well.
        dataCalls.rememberHire(officerId, officer->rear == best ? 0 : officer->wisdom == best ? 2 : 1);

        auto headquarters = city ? city->findBuilding(series::Headquarters) : nullptr;
        auto star = tables().GetGameOfficerStarByID(officer->star);
        // The headquarters' level is the number of officers the city can hold: at level 5 a fifth
        // may come, a sixth may not. No headquarters means no room.
        if (!headquarters || int32_t(city->officerIdList.size()) >= headquarters->level())
            refuse(msg::NoRoomForOfficer);
        else if (star && star->sgener > self().getOfficerFriendShip())
            refuse(msg::NoGoodwill);
        else
            ask(msg::AskHire);
    }
    // Reached on each path, also for an unknown officer, so the mask doesn't stay up after a
    // refusal.
    dataCalls.hideMask(2);
    return true;
}

bool UI_DataSimulate::CheckWaitList(int64_t buildingUniqueId) const {
    constexpr int32_t limit = 5;
    auto city = currentCity();
    if (!city) return true;
    // Orders are counted per building, even when 0 asks about all of them: three for one building
    // and four for another still pass, while a fifth for either fails.
    std::map<int64_t, int32_t> orders;
    for (auto& order : city->waitList)
        if (!buildingUniqueId || order.para3 == buildingUniqueId)
            if (++orders[order.para3] >= limit) return false;
    return true;
}
