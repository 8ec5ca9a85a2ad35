/*
 * Declares the store of the shipped tables from lists of rows, so that one row gives a table its
 * file, record type, loader, lookup and insert. The lists take a macro as their argument and apply
 * it to each row: here they declare the calls, and in the .cpp file they make the maps, the
 * definitions and the loading. One of the Init calls must have loaded a table before its lookups
 * find anything. Lookups hand out pointers into the store, which keeps ownership of the records.
 */
#pragma once

#include "game/data/ArmyRecords.h"
#include "game/data/BattleRecords.h"
#include "game/data/EconomyRecords.h"
#include "game/data/MapRecords.h"
#include "game/data/OfficerRecords.h"
#include "game/data/QuestRecords.h"
#include "game/data/ServiceRecords.h"
#include "game/data/ShopRecords.h"
#include "game/data/TitleRecords.h"

#include <memory>

// One line a table: the file "table/NAME.bct", its record, and the calls that load it, find a record
// and add one.
#define SERVER_TABLES(TABLE)                                                                                 \
    TABLE(serverlist, GameServer, LoadServer, GetGameServerByID, InsertGameServerByID)

// A group of its own, so that InitArmyData can load it without the long list of GAME_TABLES. The
// rows of army_buff are what GetArmyBuffPercent reads.
#define ARMY_TABLES(TABLE)                                                                                   \
    TABLE(army_data, GameArmy, LoadArmy, GetGameArmyByID, InsertGameArmyByID)                                \
    TABLE(army_buff, GameArmyBuff, LoadArmyBuff, GetGameArmyBuffByID, InsertGameArmyBuffByID)

// InitGameData doesn't touch this group; the notices come in through InitNotice alone.
#define NOTICE_TABLES(TABLE)                                                                                 \
    TABLE(login_notice, GameNotice, LoadNotice, GetGameNoticeByID, InsertGameNoticeByID)

// The row of quest, for example, loads table/quest.bct into records of GameTask, found with
// GetGameTaskByID. The first entry is also the name of a member of Tables, so it must be a valid
// identifier as well as the file's name. A record type can stand in one row only, because All is
// specialised by record and a second row would define the same specialisation again. Each line but
// the last needs its backslash, and a // comment among the rows would swallow the ones joined on
// behind it.
#define GAME_TABLES(TABLE)                                                                                   \
    TABLE(item_data, GameItem, LoadItem, GetGameItemByID, InsertGameItemByID)                                \
    TABLE(influence_config, GameInfluence, LoadInfluence, GetGameInfluenceByID, InsertGameInfluenceByID)     \
    TABLE(constuction_config, GameBuilding, LoadBuilding, GetGameBuildingByID, InsertGameBuildingByID)       \
    TABLE(city_data, GameCity, LoadCity, GetGameCityByID, InsertGameCityByID)                                \
    TABLE(officer_template, GameOfficer, LoadOfficer, GetGameOfficerByID, InsertGameOfficerByID)             \
    TABLE(quest, GameTask, LoadTask, GetGameTaskByID, InsertGameTaskByID)                                    \
    TABLE(trigger, GameTrigger, LoadTrigger, GetGameTriggerByID, InsertGameTriggerByID)                      \
    TABLE(illegalname, GameIllegalName, LoadIllegalName, GetGameIllegalNameByID, InsertGameIllegalNameByID)  \
    TABLE(dialogue, GameDialogue, LoadDialogue, GetGameDialogueByID, InsertGameDialogueByID)                 \
    TABLE(guide, GameGuide, LoadGuide, GetGameGuideByID, InsertGameGuideByID)                                \
    TABLE(item_tier, GameTier, LoadTier, GetGameTierByID, InsertGameTierByID)                                \
    TABLE(vip_data, GameVip, LoadVip, GetGameVipByID, InsertGameVipByID)                                     \
    TABLE(terrain_config, GameWild, LoadWild, GetGameWildByID, InsertGameWildByID)                           \
    TABLE(officer_lvexp, GameOfficerLv, LoadOfficerLv, GetGameOfficerLvByID, InsertGameOfficerLvByID)        \
    TABLE(designation_data, GameDesignation, LoadDesignation, GetGameDesignationByID,                        \
          InsertGameDesignationByID)                                                                         \
    TABLE(officer_skill, OfficerSkill, LoadOfficerSkill, GetOfficerSkillByID, InsertOfficerSkillByID)        \
    TABLE(grid_local_config, GameGridInfo, LoadGridInfo, GetGameGridInfoByType, InsertGameGridInfoByType)    \
    TABLE(club_interaction, OfficerEvent, LoadOfficerTalk, GetOfficerEventByID, InsertOfficerEventByID)      \
    TABLE(policy, GamePolicy, LoadPolicy, GetGamePolicyByID, InsertGamePolicyByID)                           \
    TABLE(emallitem, GameEmall, LoadEmall, GetGameEmallByID, InsertGameEmallByID)                            \
    TABLE(battle, GameBattle, LoadBattle, GetGameBattleByID, InsertGameBattleByID)                           \
    TABLE(campaigntroop, GameCampaignTroop, LoadCampaignTroop, GetGameCampaignTroop,                         \
          InsertGameCampaignTroop)                                                                           \
    TABLE(guildpost, GameGuildPost, LoadGuildPost, GetGameGuildPost, InsertGameGuildPost)                    \
    TABLE(inscription, GameInscription, LoadGameInscription, GetGameInscriptionByID,                         \
          InsertGameInscriptionByID)                                                                         \
    TABLE(battlearrow, GameBattleArrow, LoadBattleArrow, GetGameBattleArrowByID, InsertGameBattleArrowByID)  \
    TABLE(officer_rank, GameOfficerRank, LoadOfficerRank, GetGameOfficerRankByID, InsertGameOfficerRankByID) \
    TABLE(questtechlist, GameQuestTech, LoadQuestTech, GetGameQuestTechByID, InsertGameQuestTechByID)        \
    TABLE(wiki, GameWiki, LoadWiki, GetGameWikiByID, InsertGameWikiByID)                                     \
    TABLE(event, GameEvent, LoadEvent, GetGameEventByID, InsertGameEventByID)                                \
    TABLE(practice, GamePractice, LoadPractice, GetGamePracticeByID, InsertGamePracticeByID)                 \
    TABLE(freedefence, GameFreeDefence, LoadFreeDefence, GetGameFreeDefenceByID, InsertGameFreeDefenceByID)  \
    TABLE(eventtask, GameEventTask, LoadEventTask, GetGameEventTaskByID, InsertGameEventTaskByID)            \
    TABLE(groupmap, GameGroupMap, LoadGroupMap, GetGameGroupMapByID, InsertGameGroupMapByID)                 \
    TABLE(officerstar, GameOfficerStar, LoadOfficerStar, GetGameOfficerStarByID, InsertGameOfficerStarByID)  \
    TABLE(designation_group, GameGroupDesignation, LoadGroupDesination, GetGameGroupDesignationByID,         \
          InsertGameGroupDesignationByID)                                                                    \
    TABLE(clubofficersaying, GameClubOfficerSaying, LoadClubOfficerSaying, GetGameClubOfficerSayingByID,     \
          InsertGameClubOfficerSayingByID)                                                                   \
    TABLE(clubwaitertalk, GameClubWaiterTalk, LoadClubWaiterTalk, GetGameClubWaiterTalkByID,                 \
          InsertGameClubWaiterTalkByID)                                                                      \
    TABLE(deltalevelrate, GameDeltaLevelRate, LoadDeltaLevelRate, GetGameDeltaLevelRateByLevel,              \
          InsertGameDeltaLevelRateByLevel)                                                                   \
    TABLE(overlord, GameOverLord, LoadOverLord, GetGameOverLordByID, InsertGameOverLordByID)                 \
    TABLE(goldshop, GameGoldShop, LoadGoldShop, GetGameGoldShopByID, InsertGameGoldShopByID)                 \
    TABLE(grouptech, GameGroupTech, LoadGroupTech, GetGameGroupTechByID, InsertGameGroupTechByID)            \
    TABLE(famouscity, GameNpcCity, LoadNpcCity, GetGameNpcCityByID, InsertGameNpcCity)

// Whatever must exist for each table is expanded from here. A new group has to be added to this
// list and also to an Init call: without the first its loaders aren't declared, and without the
// second it compiles but no Init call fills it.
#define ALL_TABLES(TABLE) SERVER_TABLES(TABLE) ARMY_TABLES(TABLE) NOTICE_TABLES(TABLE) GAME_TABLES(TABLE)

// What the designers ship with the game, read only. Records stay where they are until cleanGameData.
class QV7GameDataSys {
public:
    // Made at the first call and never deleted, so it can be used until the program ends. A store
    // made with the public constructor shares no records with it.
    static QV7GameDataSys* GetInstance(); // the game's; a server has its own
    QV7GameDataSys();
    ~QV7GameDataSys();

    // Running an Init call twice doesn't refresh anything, since a key that is there keeps its
    // first record; call cleanGameData before loading changed files.
    int InitServerData(); // the start button loads these two
    int InitArmyData();
    // Fills grid_army too, after all rows of GAME_TABLES.
    int InitGameData(); // the loading bar
    int InitNotice();
    // Empties the tables of all four Init calls, not just those of InitGameData, so each group
    // that is still needed must be loaded again. Pointers from the lookups dangle afterwards. A
    // reference from All stays valid, as the map itself remains, but it shows an empty map.
    void cleanGameData();

    // Each table has its loader, taking the path of its file, and its lookup by key: null when there is no
    // such record. A key that is there already keeps its first record. GetGameGuildPost takes posts above 7
    // as 7, GetGameGroupDesignationByID 12xx as 22xx, and GetGameGridInfoByType answers a record of zeroes
    // for an unknown ground.
#define DECLARE_TABLE(file, Record, load, get, insert)                                                       \
    int load(const char* path);                                                                              \
    const Record* get(int32_t key) const;                                                                    \
    void insert(int32_t key, Record record);
    // The row of quest becomes LoadTask, GetGameTaskByID and InsertGameTaskByID. Insert doesn't
    // compare the key with the id inside the record, so the caller must pass matching ones.
    ALL_TABLES(DECLARE_TABLE)
#undef DECLARE_TABLE

    int GetGameClubWaiterTalkCount() const;
    // Of the damage that one class of units does to another; 100 where the table is silent.
    int32_t GetArmyBuffPercent(int32_t fromClass, int32_t toClass) const;

    // Adds to the levels already known and doesn't replace them.
    int LoadGridPopulation(const char* path);
    // Gives 0 for a level that the table lacks, so a caller can't tell a missing level from an
    // empty land.
    int32_t GetGameGridPopulation(int32_t level) const; // soldiers on an unowned land
    // The first number given for a level stays: after (3, 500), a call with (3, 800) changes
    // nothing.
    void InsertGameGridPopulation(int32_t level, int32_t population);

    // All records of a table by key: All<GameItem>().
    template<class Record> const std::map<int32_t, Record>& All() const;

private:
    // Defined in the .cpp file, where the rows become its maps.
    struct Tables;
    // The type is incomplete here, and unique_ptr needs the whole type to delete it. That is why
    // the destructor is only declared above and defined after Tables; defaulting it in this class
    // would not compile wherever it is used.
    std::unique_ptr<Tables> tables;
};

// The general All has no definition, so each record type needs its own. Declaring these in the
// header tells every caller that a specialisation exists before it is first used, as the language
// demands.
#define DECLARE_RECORDS(file, Record, load, get, insert)                                                     \
    template<> const std::map<int32_t, Record>& QV7GameDataSys::All() const;
// Calling All with a record type that has no row compiles but fails to link.
ALL_TABLES(DECLARE_RECORDS)
#undef DECLARE_RECORDS
