#include "game/net/OpenOrders.h"

#include "game/net/CommandId.h"

#include <algorithm>
#include <utility>

bool isOrder(int32_t command) {
    using namespace cmd;
    static constexpr _CMD_ID orders[] = {
        // player, cities and armies
        RegisterUser, ShowMedal, BuildBuilding, DegradeBuilding, MoveBuilding, BuildArmy, DismissArmy,
        HealWounded, BuildTech, CancelTimer, CancelWait, AccelerateTimer, AccelerateTimerByItem, SetCityTax,
        IncreaseCitySupport, ChangeCityName, ChangeCapital, ChangeToCity, UseNewPolicy, CancelPolicy,
        BuyPolicy, SetCityDefenceList, CommitAutoTransport,
        // officers
        OfficerDrink, HireOfficer, HireQuickOfficer, AppointOfficer, LearnOfficerSkill, ForgetOfficerSkill,
        OfficerUpdate, OfficerCopy, IncreaseOfficerHonest, Practice,
        // map and troops
        BuildCity, DestroyGrid, TroopMove, ShareReport, Declare, StartMining, GainMining, RecallNpccityTroop,
        // groups
        CreateClub, InviteClub, JoinClub, ClubOP, ClubOfficerOP, ClubDiplomacy, ClubContribute, ClubBuy,
        ClubBuildArmy, ResearchGroupTech, BuyGroupShop,
        // market and shops
        NewTrade, DealTrade, CancelTrade, BuyItem, SaleItem, UseItem, RefreshGoldShop, BuyGoldShopSKU,
        GetMonthCardAward, GetGift,
        // talk, votes and quests
        Chat, SendMail, DeleteMail, MailGetGift, AgreeVote, DisagreeVote, NewVote, FinishTask,
        FinishEventTask, OverlordReward};
    return std::ranges::count(orders, command);
}

void OpenOrders::sent(int32_t command) {
    if (!requests.empty() || isOrder(command)) requests.push_back(command);
}

// A server reads in order: an answer vouches for all that was sent before its request, answered or not.
void OpenOrders::answered(int32_t command) {
    const auto request = std::ranges::find(requests, command);
    if (request != requests.end())
        requests.erase(requests.begin(), std::find_if(request + 1, requests.end(), isOrder));
}

bool OpenOrders::giveUp() { return !std::exchange(requests, {}).empty(); }
