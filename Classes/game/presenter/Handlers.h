#pragma once

#include "base/JsonView.h"
#include "game/data/vocabulary.h"
#include "game/net/BaseResponse.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/net/then.h"
#include "game/presenter/Answers.h"

// One function takes in the answer to one request. It also gets the answers that report a failure.
namespace answers {

using Handler = void(LoginPresenter& game, const BaseResponse& answer, JsonView body);

// AccountAnswers.cpp
Handler login, loginAgain, nameChecked, playerMade, accountKept, serverList, loginNotices, codeSent,
    accountRegistered, passwordReset, loginToken;
// HeartbeatAnswer.cpp: what the server says by itself; PlayerInfoAnswer.cpp, PlayerDataAnswer.cpp
Handler heartbeat, chatLine, playerInfo, playerData;
// CityAnswers.cpp
Handler building, army, timerFinished, buildingTornDown, technology, timerCancelled, waitCancelled,
    timerSpedUp, cityTax, busyEnded, miningStarted, miningGained, transport, cityFounded, baseBecameCity,
    capitalChanged, garrison, defenceList;
// PolicyAnswers.cpp
Handler policyUsed, policyCancelled, policyBought;
// OfficerAnswers.cpp
Handler officerHired, quickOfficerHired, clubOfficers, drink, officerAppointed, skillChanged, officerUpdated,
    officerCopied, practice;
// TroopAnswers.cpp
Handler march, warDeclared, woundedHealed, troop, tracks, troopRecalled, intelligence, fightResults;
// MapAnswer.cpp, MapAnswers.cpp
Handler map, gridAbandoned, groupCapitals, groupMap, npcCity, groupLand;
// GroupAnswers.cpp
Handler groupFounded, groupInfo, groupOperation, joined, invited, diplomacy, stockChanged, officerLent,
    rankings, groupList, groupTech, techResearched, groupShop, groupShopSale, battleRecords;
// MailAnswers.cpp, TradeAnswers.cpp, ShopAnswers.cpp
Handler mailList, mailContent, mailSent, mailDeleted, mailGift;
Handler offers, deal, newOffer, offerCancelled, tradeLog;
Handler moneyBought, purchaseConfirmed, itemBought, itemUsed, itemSold, firstCharge, monthCard, goldShop,
    goldShopSale, giftCode;
// TaskAnswers.cpp, VoteAnswers.cpp
Handler taskLists, taskFinished, taskTaken, eventTaskFinished, eventTaskStatus, medalShown, notices, overlord,
    overlordReward;
Handler voteList, ownVoteList, voteDetail, voted, voteMade;

inline bool succeeded(const BaseResponse& answer) { return answer.GetCommandStatus() == 1; }
inline bool failed(const BaseResponse& answer) { return answer.GetCommandStatus() == 2; }

int64_t serverSeconds();
void hideMask();
// The game is free for the next request.
void release(LoginPresenter& game);
void freeCity();
void refreshHud(int kinds);

// Asks for sections of the player's data (bits), of the current city, for the screen of this number.
void refreshCity(LoginPresenter& game, int sections, int screen);
void refreshPolicies(LoginPresenter& game);
// The player has one more city: asks for all about it, and explains what to do with several.
void welcomeCity(LoginPresenter& game);
// Asks for the cells around this one, and in what the reports changed.
void refreshMap(LoginPresenter& game, int cell, int range);
void refreshIntelligence();

} // namespace answers
