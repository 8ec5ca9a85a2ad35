#pragma once

#include <array>
#include <cstdint>
#include <list>
#include <map>
#include <memory>

class InviteInfo;
class NpcCityInfo;
class SocialChatMsgInfo;
class TopInfo;
class UserCity;
class UserDesignation;
class UserGoldShop;
class UserGrid;
class UserGroupShop;
class UserIntelligence;
class UserMail;
class UserOfficer;
class UserPlayerInfo;
class UserSelfInfo;
class UserSquare;
class UserTask;
class UserTrade;
class UserTroop;
class UserVote;

// The one store of the player's state as the game server last reported it. It owns every record. Inserting
// under an id that is taken destroys the old record, so keep ids between answers, never pointers.
class QV7UserDataSys {
public:
    template<class Record> using Records = std::map<int64_t, std::unique_ptr<Record>>;
    using TopList = std::list<std::shared_ptr<const TopInfo>>;

    static QV7UserDataSys* GetInstance();
    // Destroys the store; the next GetInstance makes an empty one.
    static void Destroy();
    QV7UserDataSys(const QV7UserDataSys&) = delete;
    QV7UserDataSys& operator=(const QV7UserDataSys&) = delete;

    UserSelfInfo* GetSelfInfo() const { return self.get(); }
    // The city the player is looking at, or null.
    UserCity* GetCurrentCity() const;

    // Each gives the record or null.
    UserCity* GetUserCityByID(int64_t id) const { return find(cities, id); }
    UserTroop* GetUserTroopByID(int64_t id) const { return find(troops, id); }
    UserOfficer* GetUserOfficerByID(int64_t id) const { return find(officers, id); }
    UserPlayerInfo* GetUserPlayerInfoByID(int64_t id) const { return find(players, id); }
    UserIntelligence* GetIntelByID(int64_t id) const { return find(intels, id); }
    UserMail* GetUserMailByID(int64_t id) const { return find(mails, id); }
    UserTrade* GetUserTradeByID(int64_t id) const { return find(trades, id); }
    UserTrade* GetUserSaleByID(int64_t id) const { return find(sales, id); }
    UserVote* GetUserVoteByID(int64_t id) const { return find(votes, id); }
    UserVote* GetSelfVoteByID(int64_t id) const { return find(selfVotes, id); }
    UserDesignation* GetUserDesignationByID(int64_t id) const { return find(designations, id); }
    UserTask* GetUserTaskByID(int32_t id) const { return find(tasks, id); }
    NpcCityInfo* GetNpcCityInfoByID(int32_t id) const { return find(npcCities, id); }
    UserGoldShop* GetUserGoldShop() const { return goldShop.get(); }
    UserGroupShop* GetUserGroupShop() const { return groupShop.get(); }

    // For walking, in ascending id.
    const Records<UserCity>& GetCityMap() const { return cities; }
    const Records<UserIntelligence>& GetIntelMap() const { return intels; }
    const Records<UserMail>& GetMailMap() const { return mails; }
    const Records<UserTrade>& GetTradeMap() const { return trades; }
    const Records<UserTrade>& GetSaleMap() const { return sales; }
    const Records<UserVote>& GetVoteMap() const { return votes; }
    const Records<UserVote>& GetSelfVoteMap() const { return selfVotes; }
    const Records<InviteInfo>& GetInviteMap() const { return invites; }
    const Records<UserGrid>& GetGridMap() const { return grids; }

    // The id may be read from the record in the same call.
    void InsertUserCityByID(int64_t id, std::unique_ptr<UserCity>&& city);
    void InsertUserTroopByID(int64_t id, std::unique_ptr<UserTroop>&& troop);
    void InsertUserOfficerByID(int64_t id, std::unique_ptr<UserOfficer>&& officer);
    void InsertUserPlayerInfoByID(int64_t id, std::unique_ptr<UserPlayerInfo>&& info);
    void InsertUserIntelByID(int64_t id, std::unique_ptr<UserIntelligence>&& entry);
    void InsertUserGridByID(int32_t cell, std::unique_ptr<UserGrid>&& grid);
    void InsertUserMailByID(int64_t id, std::unique_ptr<UserMail>&& mail);
    void InsertUserTradeByID(int64_t id, std::unique_ptr<UserTrade>&& trade);
    void InsertUserSaleByID(int64_t id, std::unique_ptr<UserTrade>&& trade);
    void InsertGroupInviteByID(int64_t id, std::unique_ptr<InviteInfo>&& invite);
    void InsertUserVoteByID(int64_t id, std::unique_ptr<UserVote>&& vote);
    void InsertSelfVoteByID(int64_t id, std::unique_ptr<UserVote>&& vote);
    void InsertUserDesignationByID(int64_t id, std::unique_ptr<UserDesignation>&& designation);
    void InsertUserTaskByID(int32_t id, std::unique_ptr<UserTask>&& task);
    void InsertNpcCityInfoByID(int32_t id, std::unique_ptr<NpcCityInfo>&& info);
    void SetUserGoldShop(std::unique_ptr<UserGoldShop>&& shop);
    void SetUserGroupShop(std::unique_ptr<UserGroupShop>&& shop);

    void DeleteUserCityByID(int64_t id);
    void DeleteUserOfficerByID(int64_t id);
    void DelTradeByID(int64_t id);
    void ClearUserIntel();
    // Drops the reports from the intelligence entries and keeps the rest.
    void ClearUserFightResult();
    void clearUserGrid();
    void ClearMaillist();
    void ClearTradeMap();
    void ClearSaleMap();
    void ClearGroupInvite();

    const std::list<SocialChatMsgInfo>& GetOfflineChatMsgList() const { return offlineChat; }
    void SetOfflineChatMsgList(const std::list<SocialChatMsgInfo>& lines);
    void ClearOfflineChatMsgList();

    // The cell's grid, built from the static map when no answer brought one; null for a cell off the map.
    UserGrid* GetUserGridByID(int32_t cell);
    // Relation of the city that holds the cell: 1 nobody's, 2 own, 3 enemy, 4 group or ally, 5 neutral.
    int32_t GetGridBelong(int32_t cell);
    // Whether the player holds the cell: 1 nobody does, 2 yes, 6 no.
    int32_t GetGridBelong(int32_t cell, int64_t playerId);

    // When the cells of a 20 x 20 block were last fetched (server milliseconds), 0 for never.
    int64_t GetUserSquareByIndex(int32_t block) const;
    void InsertUserSquareByIndex(int32_t block, int64_t time);
    // Forgets when each block was fetched.
    void ResetSquare();
    // The 3 x 3 blocks that a window of the map with this top left cell is about, none beyond the map's edge.
    static std::array<int32_t, 9> SquaresOfWindow(int32_t cell);

    // Appends to a ranking list. Dropped: an id that the list holds already, and any second entry that is of
    // neither ranking (types 1 and 8).
    void AddTopInfo(int32_t kind, std::unique_ptr<TopInfo>&& entry);
    void ClearTopInfo(int32_t kind);
    TopList getTopInfo(int32_t kind) const;
    // One page of 20, from 1.
    TopList getTopInfo(int32_t kind, int32_t page) const;

private:
    QV7UserDataSys();
    ~QV7UserDataSys();

    template<class Record> static Record* find(const Records<Record>& records, int64_t id) {
        auto found = records.find(id);
        return found == records.end() ? nullptr : found->second.get();
    }

    static QV7UserDataSys* instance;

    std::unique_ptr<UserSelfInfo> self;
    Records<UserCity> cities;
    Records<UserTroop> troops;
    Records<UserOfficer> officers;
    Records<UserPlayerInfo> players;
    Records<UserIntelligence> intels;
    Records<UserGrid> grids;
    Records<UserMail> mails;
    Records<UserTrade> trades;
    Records<UserTrade> sales;
    Records<UserVote> votes;
    Records<UserVote> selfVotes;
    Records<InviteInfo> invites;
    Records<NpcCityInfo> npcCities;
    Records<UserDesignation> designations;
    Records<UserTask> tasks;
    std::list<SocialChatMsgInfo> offlineChat;
    Records<UserSquare> squares;
    std::map<int32_t, TopList> tops;
    std::unique_ptr<UserGoldShop> goldShop;
    std::unique_ptr<UserGroupShop> groupShop;
};
