#pragma once

#include "game/data/QV7GameDataBase.h"
#include "game/data/formulas/economy.h"
#include "game/data/formulas/powers.h"

#include <cstdint>
#include <list>
#include <string>

struct GameBuilding;
class UserCity;
struct TroopArmyInfo;
struct UserBuilding;

enum Resource_Type { ResCrop = 1, ResSteel, ResOil, ResMetal, ResGold, ResNecessary };

// What an active policy adds to; all in percent, but for the two that count policies.
enum Policy_Addition_Type {
    PolicyBuildCount = 1, // builds at once
    PolicyCrop,
    PolicySteel,
    PolicyOil,
    PolicyMetal,
    PolicyGold,
    PolicyPopulation,
    PolicyMarchCrop,
    PolicyMarchOil,
    PolicyMarchSpeed,
    PolicyAttack,
    PolicyArmour,
    PolicyArmyLimit,
    PolicyBuildSpeed,
    PolicyResearchSpeed,
    PolicyTrainSpeed,
    PolicyRepair,
    PolicyHospital,
    PolicyTroopCount, // troops out at once
};

// What the famous cities of the player's group add to, in percent.
enum FamousCity_Addition_Type {
    FamousCrop = 1,
    FamousSteel,
    FamousOil,
    FamousMetal,
    FamousGold,
    FamousPopulation,
    FamousTrainSpeed,
    FamousResearchSpeed,
    FamousHospital,
};

enum GroupTech_BuildAddition_Type { GroupBuildCost = 1, GroupBuildTime };

enum Player_Ability_type {
    AbilityBuild = 1,
    AbilityOfficer,
    AbilityResource,
    AbilityTech,
    AbilityLandSafe,
    AbilityArmy,
    AbilityReserve,
    AbilityEconomy,
};

// The server's rules as far as the client replays them: live numbers between two reports, times and costs,
// and the checks that refuse an action with a numbered message before a request is sent. Where no city is
// named, the player's current one is meant. Single precision and the order of operations are part of the
// rules.
class UI_DataSimulate {
public:
    static UI_DataSimulate* getInstance();

    // Seconds until a time of the server's (milliseconds, as a timer's finish); over at 0 or less.
    static int64_t remainingSeconds(int64_t finish);
    // The server's clock in seconds.
    static int64_t serverTime();

    // What one of the player's cities makes and holds, by the rule of the server.
    formulas::CityEconomy economyOf(const UserCity& city) const;
    // Brings its stores and people from city.counted to now.
    void countOn(UserCity& city) const;
    // One kind of goods in the current city, counted on.
    int64_t countcitycurrentcrop();
    int64_t countcitycurrentsteel();
    int64_t countcitycurrentoil();
    int64_t countcitycurrentmetal();
    int64_t countcitycurrentgold();

    // Times in seconds, costs and prices after all additions.
    float countbuildtime(int32_t buildingId) const;
    float counttraintime(int32_t armyId) const;
    float countreserchtime(int32_t technologyId) const;
    int32_t getBuildResourceCost(const GameBuilding* building, Resource_Type type) const;
    int32_t countgroupshopsellprice(int32_t itemId) const;

    // Population.
    // Everybody in the city: employed and free.
    int32_t countcitycurrentpopulation() const;
    // Growth per hour.
    int32_t calculatePopulationAddtion() const;
    // Own cities and wild lands, each a percent of growth, and how many there may be.
    int32_t calculatepopulationadditionbywild() const;
    int32_t landLimit() const;
    // Brings the city's free population up to date and returns it.
    int32_t calculatefreepopulation();

    // Additions.
    float getCityOfficerResourceAddition() const;
    float getCityOfficerBuildAddition() const;
    float getCityOfficerTrainAddition() const;
    float getCityOfficerResearchAddition() const;
    int32_t calculatePolicyAdditionByType(Policy_Addition_Type type) const;
    int32_t calculateFamousCityAdditionByType(FamousCity_Addition_Type type) const;
    int32_t calculateGroupTechBuildAdditionByType(GroupTech_BuildAddition_Type type,
                                                  int32_t buildingId) const;

    // Checks. One that fails shows its message and returns false; the caller then sends nothing.
    bool cropcheck(int32_t amount) const;
    bool oilcheck(int32_t amount) const;
    bool steelcheck(int32_t amount) const;
    bool metalcheck(int32_t amount) const;
    bool goldcheck(int32_t amount) const;
    bool moneycheck(int32_t amount) const;
    bool UnbindMoneyCheck(int32_t amount) const;
    // Orders the drink when the player can pay for it.
    bool ClubCheckDiamond(int32_t drinkKind, int32_t cost) const;
    bool builddependencecheck(const IdList& ids) const;
    bool upgradedependencecheck(const IdList& ids) const;
    bool researchdependencecheck(const IdList& ids) const;
    // Shows no message.
    bool traindependencecheck(const IdList& ids) const;
    // kind 1 a city, 2 a wild land. The yes button of the box it shows does the rest.
    bool abandongridcheck(int32_t kind, int32_t cell) const;
    bool checktroopmax() const;
    bool checkcitymax() const;
    bool CheckMilitaryMax() const;
    // Shows the message of the city's weather; always false.
    bool checkcityweather() const;
    // kind 1 compares the city's crop with the amount, 2 the supply.
    bool marchcropcheck(int32_t amount, int32_t kind, int64_t supply) const;
    bool checkmaxarmy(const std::list<TroopArmyInfo>& units, int32_t capacity) const;
    // True, with the question whether to end it, while the policy of neutrality is active.
    bool isSelfNeutral() const;
    bool CheckCityBuildList() const;
    bool CheckCanInvest() const;
    bool CheckBuildingIsWorking(const UserBuilding* building) const;
    bool CheckIsInChangeCapitalCD() const;
    bool CanUseCityManagementByBuildingSeries(int32_t series) const;
    bool CanMoveCity(int64_t cityId) const;
    // Asks whether to hire, or says why not; always true.
    bool HireOfficer(int64_t officerId) const;
    // False at five waiting orders of the building; with 0, of any building.
    bool CheckWaitList(int64_t buildingUniqueId) const;
    // The server alone decides these.
    void CalculateOfficerStatusByIDandType(int64_t officerId, int32_t type) const {}
    bool LevelUpOfficer(int64_t officerId) const { return true; }
    bool BuildCityIn3GridCheck(int32_t cell) const { return true; }
    bool CheckOfficerDispatchEnable(int32_t kind, int32_t cell) const { return true; }

    // Defence, army and power.
    int32_t CountCityMaxDefenceSpace() const;
    int32_t countcityremaindefencespace() const;
    int32_t CountCityAntiRobMaxArmy(int64_t cityId) const;
    int32_t CountCityFreeDefenceByID(int32_t armyId) const;
    int32_t CalculateTroopArmyPopulation(int64_t troopId) const;
    // Percent that buff record buffId gives against an army series; 100 when it says nothing.
    int32_t getArmybuff(int32_t buffId, int32_t series) const;
    float getPlayerAbilityByType(Player_Ability_type type) const;
    formulas::Powers getPlayerAbilities() const;
    float getBuildValue() const { return getPlayerAbilityByType(AbilityBuild); }
    float getOfficerValue() const { return getPlayerAbilityByType(AbilityOfficer); }
    float getResourceValue() const { return getPlayerAbilityByType(AbilityResource); }
    float getTechValue() const { return getPlayerAbilityByType(AbilityTech); }
    float getLandSafeValue() const { return getPlayerAbilityByType(AbilityLandSafe); }
    float getArmyValue() const { return getPlayerAbilityByType(AbilityArmy); }
    float getReserveValue() const { return getPlayerAbilityByType(AbilityReserve); }
    float getEconomyValue() const { return getPlayerAbilityByType(AbilityEconomy); }

    // 1234567 as "1.23M".
    static std::string showscientificnotation(int64_t value);
    static std::string showpercentnotation(float value);

    // Questions about the player's state; none shows anything.
    bool CheckIsInNewbie() const;
    bool CheckHasMonthCard() const;
    // Whether today's month-card reward was taken; true without a card.
    bool CheckHasGetMonthCard() const;
    int32_t GetPlayerAddGoldShopRefreshTimes() const;
    // Seconds until the city may move again, 0 or less when it may.
    int64_t GetMoveCityCD(int64_t cityId) const;
    // Builds the city may run at once.
    int32_t GetCityBuildListNum() const;
    bool checkcitytechcenterisresearching() const;
    bool isSelfHegemony() const;
    bool isSelfIsolated() const;
    // Whether one of the four cells beside it is a city or a military base.
    bool CheckCityNearby(int32_t cell) const;
    // Whether one of the eight cells around it is a city or base of the same owner.
    bool CheckGridIsBelongToCity(int32_t cell) const;
    bool CheckGridHasFight(int32_t cell) const;
    // 0 for none.
    int64_t GetFightIDByGridID(int32_t cell) const;
    bool CheckIsCityConquerFight(int64_t fightId) const;
    int64_t GetBuildingUniqueIDbySeries(int32_t series) const;
    static std::string GetMapImageByType(int32_t type);

private:
    UI_DataSimulate() = default;

    int64_t countCurrent(int64_t UserCity::*stock) const;
};
