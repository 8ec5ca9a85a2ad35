#include "game/net/OpenOrders.h"

#include "base/JsonView.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/BaseResponse.h"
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

int32_t requestOf(const BaseResponse& answer) {
    const JsonView body = answer.GetCommandBody();
    const int32_t refused = answer.GetCommandStatus() == 2 ? body["invalidcid"].integer() : 0;
    return refused ? refused : answer.GetCommandId();
}

// A server also says these two unasked: they vouch for nothing.
static bool isNews(int32_t command) { return command == cmd::Ping || command == cmd::RefreshNotice; }

// What somebody else has said in the chat.
static bool isOthersLine(const BaseResponse& answer) {
    const int64_t speaker = JsonView(answer.GetCommandBody())["PLAYER_ID"].big();
    return answer.GetCommandId() == cmd::Chat && answer.GetCommandStatus() != 2 &&
           speaker != QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerID();
}

void OpenOrders::sent(int32_t command) {
    if (!isNews(command)) requests.push_back(command);
}

// A server reads in order: an answer vouches for all that was sent before its request, answered or not.
void OpenOrders::heard(const BaseResponse& answer) {
    const auto request = std::ranges::find(requests, requestOf(answer));
    if (request != requests.end() && !isOthersLine(answer)) requests.erase(requests.begin(), request + 1);
}

bool OpenOrders::any() const { return std::ranges::any_of(requests, isOrder); }

bool OpenOrders::giveUp() { return std::ranges::any_of(std::exchange(requests, {}), isOrder); }
