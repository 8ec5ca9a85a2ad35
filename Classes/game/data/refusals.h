#pragma once

#include <cstdint>

// Why a server refuses an order, by the number that its answer gives.
namespace refusal {

enum March : int32_t { // "tmec"
    Accepted,
    NoTarget,
    NoArmy,
    NoCity,
    UnitsShort,
    OfficerBusy,
    CropShort,
    OilShort,
    TooManyTroops,
    ArmyTooLarge,
    Overloaded,
    GoodsShort,
    ChangedHands,
    Fighting,
    OwnPlace,
    FriendsPlace,
    NoWar,
    LandLimit,
    NoTroop,
    NoRecall,
    NoWay,
    Protected,
    Neutral,
    OtherGroups,
    Truce,
    GarrisonFull,
};

enum Joining : int32_t { JoiningFailed = -1, GroupFull = -2, InGroup = -3, LeftTooSoon = -4 }; // "cjec"

// All others are in "ecode". Given up are lands and cities.
enum GivingUp : int32_t { NotOwn = 1, BattleThere = 3, TroopsThere, Capital, LastCity = 7 };
enum Deal : int32_t { OfferGone = 1, OfferTooDear, OwnOffer };
enum Registration : int32_t { WrongCode = 1, AccountKnown, OtherReason };
enum LogIn : int32_t { SignInAgain = 1, ServerClosed = 3 };

} // namespace refusal
