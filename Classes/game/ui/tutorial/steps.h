/*
 * Keeps the tutorial as a single table that is expanded with different macros: below into a
 * constant for the word of each step, and in the tutorial's screen into an array of rows. The rows
 * form chains through .after, while a step without it has to be begun from elsewhere. The digits
 * of a word are the number under which the player's record keeps the step, so changing a word
 * loses what players have done. Where several rows come after the same step, the adviser takes the
 * first that isn't left to the battle, so their order counts.
 */
#pragma once

// What a newcomer learns, a row a step: a name, and the word by which his record, the settings and the texts
// know it. What else a row may say, in this order:
//   .after   the step behind which it comes by itself
//   .needs   the step without which it isn't shown
//   .at      what its arrow points at then; without it the step has words, or a screen points for it
//   .by      the first battle shows it, or both it and the adviser have a part in it
//   .back    the button that leads back to it, for who has left the lesson: from when .begun is done (or
//            .needs, or .after, where it isn't said) until .until is
//   .stands  where the arrow stands, if not at the corner that faces the middle of the screen
//   .bright  the area that stays bright round it
#define STEPS(STEP)                                                                                          \
    /* The first house, and its reward */                                                                    \
    STEP(Welcome, "guide1")                                                                                  \
    STEP(WhatBuildingsDo, "guide2", .after = Welcome)                                                        \
    STEP(FirstBuilding, "guide44", .after = WhatBuildingsDo)                                                 \
    STEP(BuildButton, "guide3", .after = FirstBuilding, .at = onHud<HUD::Build>)                             \
    STEP(FirstHouse, "guide63", .needs = BuildButton, .back = onHud<HUD::Build>)                             \
    STEP(LookAtQuests, "guide45")                                                                            \
    STEP(QuestsButton, "guide4", .after = LookAtQuests, .at = onHud<HUD::Quests>)                            \
    STEP(QuestsAgain, "guide65", .back = onHud<HUD::Quests>, .begun = QuestsButton, .until = CollectButton)  \
    STEP(RewardWaits, "guide5")                                                                              \
    STEP(CollectIt, "guide54", .after = RewardWaits)                                                         \
    STEP(CollectButton, "guide71")                                                                           \
    STEP(DailyTab, "guide55", .stands = Right)                                                               \
    STEP(DailyQuests, "guide56", .needs = DailyTab)                                                          \
    STEP(WorksBringGoods, "guide39")                                                                         \
    STEP(BuildingSite, "guide64", .stands = Within)                                                          \
    STEP(FreeMinutes, "guide6", .needs = BuildingSite)                                                       \
    /* Officers */                                                                                           \
    STEP(ClubButton, "guide127")                                                                             \
    STEP(Club, "guide24")                                                                                    \
    STEP(DrinkButton, "guide68", .after = Club, .at = inside<UI_Club>, .back = onHud<HUD::Club>)             \
    STEP(HireButton, "guide69", .needs = DrinkButton, .back = onHud<HUD::Club>)                              \
    STEP(Hiring, "guide50", .needs = HireButton)                                                             \
    STEP(HeadquartersButton, "guide126")                                                                     \
    STEP(Headquarters, "guide122")                                                                           \
    STEP(GovernmentButton, "guide58", .back = onHud<HUD::Government>, .begun = HeadquartersButton)           \
    STEP(Government, "guide121")                                                                             \
    STEP(OfficersTab, "guide130", .back = onHud<HUD::Government>, .begun = GovernmentButton)                 \
    STEP(GoodMayor, "guide26")                                                                               \
    STEP(MayorButton, "guide131", .after = GoodMayor, .at = inside<UI_Government>,                           \
         .back = onHud<HUD::Government>)                                                                     \
    /* Troops */                                                                                             \
    STEP(FactoryButton, "guide124")                                                                          \
    STEP(Factory, "guide41")                                                                                 \
    STEP(FirstTroops, "guide135", .after = Factory)                                                          \
    STEP(FirstUnit, "guide136", .after = FirstTroops, .at = inside<UI_ArmyFactory>,                          \
         .back = onHud<HUD::ArmyFactory>, .begun = Factory, .stands = Right | Below)                         \
    STEP(HowMany, "guide137")                                                                                \
    STEP(TrainingBegun, "guide138")                                                                          \
    STEP(HasteButton, "guide139", .after = TrainingBegun, .needs = TrainingBegun,                            \
         .at = inside<UI_ArmyFactory>)                                                                       \
    STEP(FactoriesButton, "guide61")                                                                         \
    STEP(EachFactory, "guide60", .needs = FactoriesButton)                                                   \
    STEP(WallButton, "guide123")                                                                             \
    STEP(Wall, "guide35")                                                                                    \
    STEP(ArmTheWall, "guide36", .after = Wall)                                                               \
    STEP(Wounded, "guide27")                                                                                 \
    STEP(Healing, "guide47", .after = Wounded)                                                               \
    /* The map, and marches */                                                                               \
    STEP(Map, "guide7")                                                                                      \
    STEP(AnyPlace, "guide8", .after = Map)                                                                   \
    STEP(JumpButton, "guide51", .after = AnyPlace, .at = inside<UI_Chat>)                                    \
    STEP(Coordinates, "guide52", .needs = JumpButton)                                                        \
    STEP(FreeLand, "guide9")                                                                                 \
    STEP(UseOfLand, "guide10", .after = FreeLand)                                                            \
    STEP(LandsLevel, "guide11", .after = UseOfLand)                                                          \
    STEP(ForeignLand, "guide37")                                                                             \
    STEP(FriendOrFoe, "guide38", .after = ForeignLand)                                                       \
    STEP(DeclareWarFirst, "guide67", .after = FriendOrFoe)                                                   \
    STEP(Scouts, "guide43")                                                                                  \
    STEP(ChooseTroops, "guide12")                                                                            \
    STEP(TakeAnOfficer, "guide25")                                                                           \
    STEP(MoreOfficers, "guide31")                                                                            \
    STEP(TroopSetsOut, "guide13")                                                                            \
    STEP(ReportsButton, "guide14", .after = TroopSetsOut, .at = reportsButton, .back = reportsButton)        \
    STEP(Reports, "guide15")                                                                                 \
    STEP(GoodsToFetch, "guide19")                                                                            \
    STEP(MiningButton, "guide20", .after = GoodsToFetch, .at = onHud<HUD::Mining>, .stands = Below)          \
    STEP(RichLands, "guide57", .needs = MiningButton)                                                        \
    STEP(Harvest, "guide66", .after = RichLands)                                                             \
    STEP(RegionsButton, "guide133")                                                                          \
    STEP(Regions, "guide134")                                                                                \
    /* A battle on the map, and the campaign */                                                              \
    STEP(Battlefield, "guide16")                                                                             \
    STEP(OrderArmies, "guide17", .after = Battlefield)                                                       \
    STEP(FrontLine, "guide18")                                                                               \
    STEP(BattleTarget, "guide72")                                                                            \
    STEP(CommanderButton, "guide132")                                                                        \
    STEP(Commander, "guide40", .needs = CommanderButton)                                                     \
    /* Other screens */                                                                                      \
    STEP(ResearchButton, "guide125")                                                                         \
    STEP(Research, "guide42")                                                                                \
    STEP(QuartermasterButton, "guide141")                                                                    \
    STEP(Quartermaster, "guide140")                                                                          \
    STEP(GroupButton, "guide128")                                                                            \
    STEP(ChooseAGroup, "guide129")                                                                           \
    STEP(Policies, "guide29")                                                                                \
    STEP(Market, "guide30")                                                                                  \
    STEP(Items, "guide53")                                                                                   \
    /* The first battle. The server isn't told of these */                                                   \
    STEP(FirstBattle, "guide101")                                                                            \
    STEP(OwnSide, "guide102", .after = FirstBattle, .bright = {0, 0, 960, 1080})                             \
    STEP(EnemySide, "guide103", .after = OwnSide, .bright = {960, 0, 960, 1080})                             \
    STEP(BothAct, "guide104", .after = EnemySide, .bright = {0, 0, 1920, 1080})                              \
    STEP(TurnAndTime, "guide105", .after = BothAct, .bright = {610, 880, 700, 200})                          \
    STEP(TurnSign, "guide106", .after = BothAct, .by = Battle)                                               \
    STEP(TouchFirstArmy, "guide107", .after = TurnAndTime, .by = Both)                                       \
    STEP(FirstArmy, "guide108", .after = TouchFirstArmy, .by = Battle, .bright = {250, 830, 260, 90})        \
    STEP(AdvanceButton, "guide109", .bright = {965, 30, 140, 90})                                            \
    STEP(ConfirmButton, "guide110", .bright = {1125, 30, 140, 90})                                           \
    STEP(TouchSecondArmy, "guide111")                                                                        \
    STEP(SecondArmy, "guide112", .after = TouchSecondArmy, .by = Battle)                                     \
    STEP(OrdersAreOut, "guide113")                                                                           \
    STEP(WatchThem, "guide114", .after = OrdersAreOut)                                                       \
    STEP(FirstTurnOver, "guide115")                                                                          \
    STEP(TroopsLeft, "guide116", .after = FirstTurnOver)                                                     \
    STEP(LeadThemOn, "guide117", .after = TroopsLeft)                                                        \
    STEP(BattleOver, "guide118")                                                                             \
    STEP(BackToTheCity, "guide119", .after = BattleOver, .by = Battle)                                       \
    /* No screen begins these */                                                                             \
    STEP(Unused21, "guide21")                                                                                \
    STEP(Unused46, "guide46", .after = Unused21)                                                             \
    STEP(Unused23, "guide23", .after = Unused46)                                                             \
    STEP(Unused33, "guide33")                                                                                \
    STEP(CitiesButton, "guide34", .after = Unused33, .at = onHud<HUD::Cities>)                               \
    STEP(Unused59, "guide59")                                                                                \
    STEP(Unused49, "guide49", .needs = Unused59)                                                             \
    STEP(Unused62, "guide62", .needs = HireButton)

namespace step {
// Makes a constant of a row's name and word: STEP(Club, "guide24") becomes inline constexpr char
// Club[] = "guide24". The other arguments vanish, so a file that includes this header needn't know
// the HUD or the screens named in .at and .back; only the file that builds the rows must. As the
// constants are inline, the whole program shares one array for each. The namespace keeps short
// names such as Club, Map and Items apart from others of the same name.
#define NAME(name, word, ...) inline constexpr char name[] = word;
// Since the constants are made before the rows are built, .after, .needs, .begun and .until may
// name a step further down, as QuestsAgain does with CollectButton. A misspelt name doesn't
// compile, which a misspelt word in quotes would. A new row needs a word with a number not used by
// another row, and its texts are looked up by that word, such as guide13-1 for TroopSetsOut. Once
// those words are touched away, ReportsButton follows through .after, and its .at makes it an
// arrow instead of speech.
STEPS(NAME)
#undef NAME
} // namespace step
