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

// One line a table: the file "table/NAME.bct", its record, the call that loads it, the call that finds a
// record.
#define SERVER_TABLES(TABLE) TABLE(serverlist, GameServer, LoadServer, GetGameServerByID)

#define ARMY_TABLES(TABLE)                                                                                   \
    TABLE(army_data, GameArmy, LoadArmy, GetGameArmyByID)                                                    \
    TABLE(army_buff, GameArmyBuff, LoadArmyBuff, GetGameArmyBuffByID)

#define NOTICE_TABLES(TABLE) TABLE(login_notice, GameNotice, LoadNotice, GetGameNoticeByID)

#define GAME_TABLES(TABLE)                                                                                   \
    TABLE(item_data, GameItem, LoadItem, GetGameItemByID)                                                    \
    TABLE(influence_config, GameInfluence, LoadInfluence, GetGameInfluenceByID)                              \
    TABLE(constuction_config, GameBuilding, LoadBuilding, GetGameBuildingByID)                               \
    TABLE(city_data, GameCity, LoadCity, GetGameCityByID)                                                    \
    TABLE(officer_template, GameOfficer, LoadOfficer, GetGameOfficerByID)                                    \
    TABLE(quest, GameTask, LoadTask, GetGameTaskByID)                                                        \
    TABLE(trigger, GameTrigger, LoadTrigger, GetGameTriggerByID)                                             \
    TABLE(illegalname, GameIllegalName, LoadIllegalName, GetGameIllegalNameByID)                             \
    TABLE(dialogue, GameDialogue, LoadDialogue, GetGameDialogueByID)                                         \
    TABLE(guide, GameGuide, LoadGuide, GetGameGuideByID)                                                     \
    TABLE(item_tier, GameTier, LoadTier, GetGameTierByID)                                                    \
    TABLE(vip_data, GameVip, LoadVip, GetGameVipByID)                                                        \
    TABLE(terrain_config, GameWild, LoadWild, GetGameWildByID)                                               \
    TABLE(officer_lvexp, GameOfficerLv, LoadOfficerLv, GetGameOfficerLvByID)                                 \
    TABLE(designation_data, GameDesignation, LoadDesignation, GetGameDesignationByID)                        \
    TABLE(officer_skill, OfficerSkill, LoadOfficerSkill, GetOfficerSkillByID)                                \
    TABLE(grid_local_config, GameGridInfo, LoadGridInfo, GetGameGridInfoByType)                              \
    TABLE(club_interaction, OfficerEvent, LoadOfficerTalk, GetOfficerEventByID)                              \
    TABLE(policy, GamePolicy, LoadPolicy, GetGamePolicyByID)                                                 \
    TABLE(emallitem, GameEmall, LoadEmall, GetGameEmallByID)                                                 \
    TABLE(battle, GameBattle, LoadBattle, GetGameBattleByID)                                                 \
    TABLE(campaigntroop, GameCampaignTroop, LoadCampaignTroop, GetGameCampaignTroop)                         \
    TABLE(guildpost, GameGuildPost, LoadGuildPost, GetGameGuildPost)                                         \
    TABLE(inscription, GameInscription, LoadGameInscription, GetGameInscriptionByID)                         \
    TABLE(battlearrow, GameBattleArrow, LoadBattleArrow, GetGameBattleArrowByID)                             \
    TABLE(officer_rank, GameOfficerRank, LoadOfficerRank, GetGameOfficerRankByID)                            \
    TABLE(questtechlist, GameQuestTech, LoadQuestTech, GetGameQuestTechByID)                                 \
    TABLE(wiki, GameWiki, LoadWiki, GetGameWikiByID)                                                         \
    TABLE(event, GameEvent, LoadEvent, GetGameEventByID)                                                     \
    TABLE(practice, GamePractice, LoadPractice, GetGamePracticeByID)                                         \
    TABLE(freedefence, GameFreeDefence, LoadFreeDefence, GetGameFreeDefenceByID)                             \
    TABLE(eventtask, GameEventTask, LoadEventTask, GetGameEventTaskByID)                                     \
    TABLE(groupmap, GameGroupMap, LoadGroupMap, GetGameGroupMapByID)                                         \
    TABLE(officerstar, GameOfficerStar, LoadOfficerStar, GetGameOfficerStarByID)                             \
    TABLE(designation_group, GameGroupDesignation, LoadGroupDesination, GetGameGroupDesignationByID)         \
    TABLE(clubofficersaying, GameClubOfficerSaying, LoadClubOfficerSaying, GetGameClubOfficerSayingByID)     \
    TABLE(clubwaitertalk, GameClubWaiterTalk, LoadClubWaiterTalk, GetGameClubWaiterTalkByID)                 \
    TABLE(deltalevelrate, GameDeltaLevelRate, LoadDeltaLevelRate, GetGameDeltaLevelRateByLevel)              \
    TABLE(overlord, GameOverLord, LoadOverLord, GetGameOverLordByID)                                         \
    TABLE(goldshop, GameGoldShop, LoadGoldShop, GetGameGoldShopByID)                                         \
    TABLE(grouptech, GameGroupTech, LoadGroupTech, GetGameGroupTechByID)                                     \
    TABLE(famouscity, GameNpcCity, LoadNpcCity, GetGameNpcCityByID)

#define ALL_TABLES(TABLE) SERVER_TABLES(TABLE) ARMY_TABLES(TABLE) NOTICE_TABLES(TABLE) GAME_TABLES(TABLE)

// What the designers ship with the game, read only. Records stay where they are until cleanGameData.
class QV7GameDataSys {
public:
    static QV7GameDataSys* GetInstance(); // the game's; a server has its own
    QV7GameDataSys();
    ~QV7GameDataSys();

    int InitServerData(); // the start button loads these two
    int InitArmyData();
    int InitGameData(); // the loading bar
    int InitNotice();
    void cleanGameData();

    // Each table has its loader, taking the path of its file, and its lookup by key: null when there is no
    // such record. A key that is there already keeps its first record. GetGameGuildPost takes posts above 7
    // as 7, GetGameGroupDesignationByID 12xx as 22xx, and GetGameGridInfoByType answers a record of zeroes
    // for an unknown ground.
#define DECLARE_TABLE(file, Record, load, get)                                                               \
    int load(const char* path);                                                                              \
    const Record* get(int32_t key) const;                                                                    \
    void Insert(int32_t key, Record record);
    ALL_TABLES(DECLARE_TABLE)
#undef DECLARE_TABLE

    int GetGameClubWaiterTalkCount() const;
    // Of the damage that one class of units does to another; 100 where the table is silent.
    int32_t GetArmyBuffPercent(int32_t fromClass, int32_t toClass) const;

    int LoadGridPopulation(const char* path);
    int32_t GetGameGridPopulation(int32_t level) const; // soldiers on an unowned land
    void InsertGameGridPopulation(int32_t level, int32_t population);

    // All records of a table by key: All<GameItem>().
    template<class Record> const std::map<int32_t, Record>& All() const;

private:
    struct Tables;
    std::unique_ptr<Tables> tables;
};

#define DECLARE_RECORDS(file, Record, load, get)                                                             \
    template<> const std::map<int32_t, Record>& QV7GameDataSys::All() const;
ALL_TABLES(DECLARE_RECORDS)
#undef DECLARE_RECORDS
