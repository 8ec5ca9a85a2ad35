#pragma once

#include <cstdint>

// What players do in groups, by the numbers in requests.
namespace membership {

enum Post { Leader = 1, LastOfficer = 6, Member, NoPost }; // which counts as Member
enum Proposal { Application = 1, Invitation, Peace, Alliance };
enum Ranking { OfGroups = 1, OfPower = 8 };
enum Reply { Refuse, Accept, Withdraw }; // to an invitation or an application
enum Operation { GiveLowPost = 2, GiveHighPost, Expel, Leave, WriteBoard, ShareReport };
enum Payment { WithGold = 1, WithGoods = 1, WithDiamonds }; // to found a group, and to research for it
enum Loan { Lend = 1, Recall };                             // of an officer

} // namespace membership

// What a group can do about another, by the numbers in requests and notices.
namespace diplomacy {

enum Relation { SameGroup, Allied, Hostile, Neutral };

enum Step {
    War = 1,
    AskPeace,
    MakePeace,
    RefusePeace,
    EndAlliance,
    AskAlliance,
    MakeAlliance,
    RefuseAlliance
};

} // namespace diplomacy

// What groups cost and give.
namespace formulas {

constexpr int64_t FoundingGold = 5000, FoundingDiamonds = 100; // the one or the other

} // namespace formulas
