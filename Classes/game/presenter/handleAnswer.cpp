/*
 * Takes every answer from the server and sends it to its handler through one table keyed by
 * command id. A failed answer first passes through react, which undoes what the failed command had
 * blocked and tells the screens that wait for it; the answer's own handler still runs after that.
 * Around both, handleAnswer steers the mask, so that a handler can't end the wait for an order
 * that is still open. Some handlers serve several commands, and troop and goldShop look at the
 * command id again to tell them apart.
 */
#include "game/intel/IntelligenceSystem.h"
#include "game/net/CommandId.h"
#include "game/net/OpenOrders.h"
#include "game/presenter/Handlers.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/say.h"

#include <unordered_map>

namespace answers {

// An answer without an entry needs nothing: what the request did shows in a later one.
static const std::unordered_map<int, Handler*> handlers = {
    {cmd::Login, login},
    {cmd::Chat, chatLine},
    {cmd::Ping, heartbeat},
    {cmd::RefreshPlayerInfo, playerInfo},
    {cmd::BuildBuilding, building},
    {cmd::BuildArmy, army},
    {cmd::BuildCity, cityFounded},
    {cmd::HireOfficer, officerHired},
    {cmd::RefreshMap, map},
    {cmd::TimerFinish, timerFinished},
    {cmd::TroopMove, march},
    {cmd::RefreshData, playerData},
    {cmd::HealWounded, woundedHealed},
    {cmd::DegradeBuilding, buildingTornDown},
    {cmd::CancelTimer, timerCancelled},
    {cmd::CancelWait, waitCancelled},
    {cmd::AccelerateTimer, timerSpedUp},
    {cmd::BuildTech, technology},
    {cmd::RefreshClubOfficer, clubOfficers},
    {cmd::OfficerDrink, drink},
    {cmd::Declare, warDeclared},
    {cmd::RequestIntelligence, intelligence},
    {cmd::LoginAgain, loginAgain},
    {cmd::RefreshMaillist, mailList},
    {cmd::RefreshMailContent, mailContent},
    {cmd::SendMail, mailSent},
    {cmd::DeleteMail, mailDeleted},
    {cmd::CreateClub, groupFounded},
    {cmd::TopClub, rankings},
    {cmd::InviteClub, invited},
    {cmd::JoinClub, joined},
    {cmd::AppointOfficer, officerAppointed},
    {cmd::LearnOfficerSkill, skillChanged},
    {cmd::ForgetOfficerSkill, skillChanged},
    {cmd::OfficerUpdate, officerUpdated},
    {cmd::OfficerCopy, officerCopied},
    {cmd::RefreshClubInfo, groupInfo},
    {cmd::CheckUsername, nameChecked},
    {cmd::NewUser, playerMade},
    {cmd::RefreshTroop, troop},
    {cmd::SetCityTax, cityTax},
    {cmd::IncreaseOfficerHonest, busyEnded},
    {cmd::IncreaseCitySupport, busyEnded},
    {cmd::BuyMoney, moneyBought},
    {cmd::StartMining, miningStarted},
    {cmd::GainMining, miningGained},
    {cmd::ClubContribute, stockChanged},
    {cmd::ClubBuy, stockChanged},
    {cmd::ClubOfficerOP, officerLent},
    {cmd::CommitAutoTransport, transport},
    {cmd::RefreshTradeInfo, offers},
    {cmd::DealTrade, deal},
    {cmd::NewTrade, newOffer},
    {cmd::DestroyGrid, gridAbandoned},
    {cmd::CancelTrade, offerCancelled},
    {cmd::UseNewPolicy, policyUsed},
    {cmd::CancelPolicy, policyCancelled},
    {cmd::GetTaskInfo, taskLists},
    {cmd::FinishTask, taskFinished},
    {cmd::NewTask, taskTaken},
    {cmd::RegisterUser, accountKept},
    {cmd::ClubDiplomacy, diplomacy},
    {cmd::RefreshClubBattleRecord, battleRecords},
    {cmd::ClubOP, groupOperation},
    {cmd::BuyPolicy, policyBought},
    {cmd::BuyItem, itemBought},
    {cmd::UseItem, itemUsed},
    {cmd::RefreshClubList, groupList},
    {cmd::RefreshTradeLog, tradeLog},
    {cmd::RefreshClubCapital, groupCapitals},
    {cmd::GetGift, giftCode},
    {cmd::MailGetGift, mailGift},
    {cmd::RefreshTroopTrack, tracks},
    {cmd::RefreshVoteList, voteList},
    {cmd::RefreshVoteDetail, voteDetail},
    {cmd::AgreeVote, voted},
    {cmd::DisagreeVote, voted},
    {cmd::GetMyVoteList, ownVoteList},
    {cmd::NewVote, voteMade},
    {cmd::ShowMedal, medalShown},
    {cmd::RequestVerification, codeSent},
    {cmd::RegisterNewuser, accountRegistered},
    {cmd::ResetPassword, passwordReset},
    {cmd::RequestLoginToken, loginToken},
    {cmd::GetCityDefenceList, defenceList},
    {cmd::RefreshNotice, notices},
    {cmd::Practice, practice},
    {cmd::FinishEventTask, eventTaskFinished},
    {cmd::GetEventTaskStatus, eventTaskStatus},
    {cmd::SaleItem, itemSold},
    {cmd::RefreshGroupMap, groupMap},
    {cmd::RefreshGarrison, garrison},
    {cmd::ChangeCapital, capitalChanged},
    {cmd::GetFightResultList, fightResults},
    {cmd::ChangeToCity, baseBecameCity},
    {cmd::HireQuickOfficer, quickOfficerHired},
    {cmd::AccelerateTimerByItem, timerSpedUp},
    {cmd::RefreshNoFightReport, troop},
    {cmd::RefreshFirstCharge, firstCharge},
    {cmd::GetMonthCardAward, monthCard},
    {cmd::GetGoldShopInfo, goldShop},
    {cmd::RefreshGoldShop, goldShop},
    {cmd::BuyGoldShopSKU, goldShopSale},
    {cmd::RefreshGroupTech, groupTech},
    {cmd::ResearchGroupTech, techResearched},
    {cmd::RefreshGroupShop, groupShop},
    {cmd::BuyGroupShop, groupShopSale},
    {cmd::RefreshServerList, serverList},
    {cmd::RefreshLoginNotice, loginNotices},
    {cmd::RefreshNpcCityInfo, npcCity},
    {cmd::RefreshGroupLand, groupLand},
    {cmd::RecallNpccityTroop, troopRecalled},
    {cmd::RefreshOverlord, overlord},
    {cmd::OverlordReward, overlordReward},
    {cmd::GoogleBilling, purchaseConfirmed},
};

// The city lets no second one of these out until it knows the first one's end.
static void freeCityFrom(int command) {
    if (command == cmd::BuildBuilding || command == cmd::RefreshData || command == cmd::CancelTimer ||
        command == cmd::AccelerateTimer)
        freeCity();
}

// What a failure means whatever answer it came with; the handler adds the rest.
static void react(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    // The command that failed can differ from the number the answer came under, so it is read from
    // the body.
    const int command = body["invalidcid"].integer();
    if (command == cmd::TroopMove || command == cmd::RecallNpccityTroop) say(msg::MarchFailed);
    // A failed cancellation is taken to mean that the policy has already ended, so the policies
    // are asked for again.
    if (command == cmd::CancelPolicy) {
        say(msg::PolicyEnded);
        refreshPolicies(game);
    }
    freeCityFrom(command);
    // Only a positive number names a command. In that case the game is made ready again and the
    // mask taken down even if no handler belongs to it.
    if (command > 0) {
        game.ready = true;
        hideMask();
    }
    // The screens that wait for these hear of the failure also when it comes under another number.
    const bool isAwaited = command == cmd::Login || command == cmd::CheckUsername ||
                           command == cmd::GetGift || command == cmd::CommitAutoTransport;
    // Suppose GetGift fails under another number: giftCode is called from here with the failed
    // answer, and the gift screen learns of it. When the numbers agree, handleAnswer makes that
    // call itself, and a second one here would report the failure twice. at() throws for a missing
    // key, so every command in isAwaited must keep its entry in the table.
    if (isAwaited && command != answer.GetCommandId()) handlers.at(command)(game, answer, body);
    // A failure may name its command in this second field as well, so the city is freed for either
    // one.
    const int repeated = body["CMD_ID"].integer();
    freeCityFrom(repeated);
    IntelligenceSystem* reports = IntelligenceSystem::GetInstance();
    // A failed report download is recognised by CMD_ID alone, and there is no one to tell without
    // an IntelligenceSystem.
    if (repeated == cmd::DownloadReport && reports) reports->OnDownloadreportFail();
}

} // namespace answers

void handleAnswer(LoginPresenter& game, const BaseResponse& answer) {
    const JsonView body = answer.GetCommandBody();
    // Read before react and the handler run, as both can show messages; sayRefused at the end
    // needs the value from before them.
    const int spoken = UI_Warning::getInstance()->spoken;
    UI_Mask::getInstance()->waited = 0;
    // Set before any handler runs, because many of them call hideMask for their own answer while
    // another order may still be open. Without a connection there is nothing to wait for, and the
    // flag is false.
    UI_Mask::getInstance()->staysUp = game.connection && game.connection->awaitsOrder();
    // react comes first, so the game is ready and the city free again by the time the handler adds
    // its own part.
    if (answers::failed(answer)) answers::react(game, answer, body);
    const auto found = answers::handlers.find(answer.GetCommandId());
    // A command that isn't in the table is passed over, but the steps below still apply to it.
    if (found != answers::handlers.end()) found->second(game, answer, body);
    // Must be cleared before the hideMask below, and before anything later wants the mask gone.
    UI_Mask::getInstance()->staysUp = false;
    // What follows is for orders only; answers to other requests neither take the mask down here
    // nor lead to sayRefused.
    if (!isOrder(requestOf(answer))) return;
    // The mask may have stayed up for this one, and not every order takes it down itself.
    if (game.connection && game.connection->awaitsNothing()) answers::hideMask();
    // Comes last, when react and the handler have had their chance to explain the refusal in their
    // own words.
    if (answers::failed(answer)) UI_Warning::getInstance()->sayRefused(spoken);
}
