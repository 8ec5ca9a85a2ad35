#pragma once

#include <cstdint>

// What the numbers mean by which game, tables and servers tell the kinds of things apart. The records only
// carry them: most of their readers need no kind. Grounds are in GridType.h, buildings in UserCity.h.

namespace city {                        // UserCity::type
enum Type : int32_t { Town = 1, Base }; // a base is only for the army
}

namespace unit {                                      // GameArmy::atype
enum Type : int32_t { Land = 1, Air, Navy, Defence }; // a defence stands at its city's wall
}

namespace skill { // OfficerSkill::atype
enum Type : int32_t { ForBattle = 1, ForMarch, ForCity };
}

namespace help { // GameGroupTech::series: what a group's technologies do for its members
enum Series : int32_t {
    MarchOil = 1,
    BuildingPrice,
    BuildingTime,
    Defence,
    Watch,
    ShopPrice,
    Training,
    Members,
    Growth
};
}

namespace policy {                 // GamePolicy::id
constexpr int32_t Neutrality = 14; // keeps attackers away
}

namespace function { // what opens to a newcomer one after the other; his help information remembers it
enum Function : int32_t {
    Mining = 73,
    Items,
    War,
    Groups,
    TradeAndPolicies,
    SeveralCities,
    WayIn, // the first battle is decided
    CityWall,
    Training,
    Research,
    Officers,
    Club,
    Quartermaster
};
}

namespace item { // GameItem::type: what it does when used
enum Type : int32_t {
    Box = 1,
    Equipment,
    UsedUp,
    Material,
    Keepsake,
    Crate,
    TransferOrder, // to the map of Europe
    MoveOrder,
    AnySpeedUp = 10,
    TrainingSpeedUp,
    ResearchSpeedUp,
    BuildingSpeedUp,
    Letter,
    ByTheHundred
};
constexpr bool speedsUp(int32_t type) { return type >= AnySpeedUp && type <= BuildingSpeedUp; }
} // namespace item

namespace offer { // GameEmall::type; a card and a pack are paid with money
enum Type : int32_t { Goods = 1, MonthCard, DiamondPack, PolicyHours };
}

namespace intel { // UserIntelligence::kind; a server may send other numbers too
enum Kind : int32_t {
    MapFight = 1,
    ConquestFight,
    PlunderMarch,
    ConquestMarch,
    SpyMarch,
    DispatchMarch,
    TransportMarch,
    MarchHome,
    FightWarning = 10,
    MarchWarning,
    Practising,
    PlunderReport,
    ConquestReport,
    SpyReport,
    TransportResult,
    DispatchResult,
    PracticeResult = 21,
    FleeReport,
    GarrisonResult,
    TownDispatchMarch,
    TownConquestMarch,
};
}

namespace news { // what a server tells unasked with a heartbeat: "mt"
enum Kind : int32_t {
    Restart = 1,
    RestartToo,
    NewMail,
    OtherMap,
    GameOver,
    NewIntelligence,
    CityLost,
    Overlord
};
}

namespace colour {                                      // UserGrid::colour: whose something is
enum Colour : int32_t { Nobody, Own, Friendly, Enemy }; // friendly are the player's group and its allies
}

namespace belong { // QV7UserDataSys::GetGridBelong: whose city holds a cell
enum Belong : int32_t { Nobody = 1, Own, Enemy, Friendly, Neutral, Others };
}

namespace figure { // _trooptrack::kind: how the map shows a march
enum Figure : int32_t {
    Dispatch = 0,
    Scouts = 1,
    Conquerors = 2,
    Raiders = 4,
    Convoy = 22,
    Hostile = 0x20000
};
}

namespace mails { // UserMail::kind and gift
enum Kind : int32_t { Inbox = 1, Outbox, System, BattleLog, Group, GroupNotice = 7, Welcome };
enum Gift : int32_t { NoGift = -1, GiftWaiting = 1, GiftTaken };
} // namespace mails
