/*
 * Keeps the player's state in memory, mostly as maps from an id to a record that the store owns.
 * Insert calls take a record over and put it in place of the one with the same id, while the
 * delete and clear calls drop records, so a pointer from a lookup should not be kept across them.
 * Map cells differ: a missing one is made from the map's ground when it is first asked for, and
 * the questions about who holds a cell build on that. Destroy throws the whole state away, and the
 * next GetInstance starts an empty one.
 */
#include "game/data/QV7UserDataSys.h"

#include "game/data/DataCalls.h"
#include "game/data/InviteInfo.h"
#include "game/data/NpcCityInfo.h"
#include "game/data/SocialChatMsgInfo.h"
#include "game/data/UserGoldShop.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserMail.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/UserSquare.h"
#include "game/data/UserTask.h"
#include "game/data/UserTrade.h"
#include "game/data/UserTroop.h"
#include "game/data/UserVote.h"
#include "game/data/cells.h"
#include "game/data/formulas/groups.h"
#include "game/data/kinds.h"

#include <algorithm>

// Valid cells run from 0 to mapCells - 1, numbered row by row.
static constexpr int32_t mapCells = MapWidth * MapWidth;

QV7UserDataSys* QV7UserDataSys::instance = nullptr;

// self exists from the start, so GetCurrentCity can read currentCityId before any data has come
// in.
QV7UserDataSys::QV7UserDataSys() : self(std::make_unique<UserSelfInfo>()) {}
QV7UserDataSys::~QV7UserDataSys() = default;

QV7UserDataSys* QV7UserDataSys::GetInstance() {
    if (!instance) instance = new QV7UserDataSys;
    return instance;
}

// The pointer must be cleared, or GetInstance would go on handing out the deleted store. Calling
// this without a store does no harm, as deleting null does nothing.
void QV7UserDataSys::Destroy() {
    delete instance;
    instance = nullptr;
}

UserCity* QV7UserDataSys::GetCurrentCity() const { return GetUserCityByID(self->currentCityId); }

// Unlike the shipped tables, where the first record stays, the newest one wins here and in the
// inserts below.
void QV7UserDataSys::InsertUserCityByID(int64_t id, std::unique_ptr<UserCity>&& city) {
    cities[id] = std::move(city);
}
void QV7UserDataSys::InsertUserDesignationByID(int64_t id, std::unique_ptr<UserDesignation>&& designation) {
    designations[id] = std::move(designation);
}
void QV7UserDataSys::InsertUserTaskByID(int32_t id, std::unique_ptr<UserTask>&& task) {
    tasks[id] = std::move(task);
}
void QV7UserDataSys::InsertUserTroopByID(int64_t id, std::unique_ptr<UserTroop>&& troop) {
    troops[id] = std::move(troop);
}
void QV7UserDataSys::InsertUserOfficerByID(int64_t id, std::unique_ptr<UserOfficer>&& officer) {
    officers[id] = std::move(officer);
}
void QV7UserDataSys::InsertUserPlayerInfoByID(int64_t id, std::unique_ptr<UserPlayerInfo>&& info) {
    players[id] = std::move(info);
}
void QV7UserDataSys::InsertUserIntelByID(int64_t id, std::unique_ptr<UserIntelligence>&& entry) {
    intels[id] = std::move(entry);
}
void QV7UserDataSys::InsertUserGridByID(int32_t cell, std::unique_ptr<UserGrid>&& grid) {
    grids[cell] = std::move(grid);
}
void QV7UserDataSys::InsertUserMailByID(int64_t id, std::unique_ptr<UserMail>&& mail) {
    mails[id] = std::move(mail);
}
void QV7UserDataSys::InsertUserTradeByID(int64_t id, std::unique_ptr<UserTrade>&& trade) {
    trades[id] = std::move(trade);
}
void QV7UserDataSys::InsertUserSaleByID(int64_t id, std::unique_ptr<UserTrade>&& trade) {
    sales[id] = std::move(trade);
}
void QV7UserDataSys::InsertGroupInviteByID(int64_t id, std::unique_ptr<InviteInfo>&& invite) {
    invites[id] = std::move(invite);
}
void QV7UserDataSys::InsertUserVoteByID(int64_t id, std::unique_ptr<UserVote>&& vote) {
    votes[id] = std::move(vote);
}
void QV7UserDataSys::InsertSelfVoteByID(int64_t id, std::unique_ptr<UserVote>&& vote) {
    selfVotes[id] = std::move(vote);
}
void QV7UserDataSys::InsertNpcCityInfoByID(int32_t id, std::unique_ptr<NpcCityInfo>&& info) {
    npcCities[id] = std::move(info);
}
void QV7UserDataSys::SetUserGoldShop(std::unique_ptr<UserGoldShop>&& shop) { goldShop = std::move(shop); }
void QV7UserDataSys::SetUserGroupShop(std::unique_ptr<UserGroupShop>&& shop) { groupShop = std::move(shop); }

void QV7UserDataSys::DeleteUserCityByID(int64_t id) { cities.erase(id); }
void QV7UserDataSys::DeleteUserOfficerByID(int64_t id) { officers.erase(id); }
void QV7UserDataSys::DelTradeByID(int64_t id) { trades.erase(id); }
void QV7UserDataSys::ClearUserIntel() { intels.clear(); }
// Only the reports go; other intelligence stays, and so does an entry without a record.
void QV7UserDataSys::ClearUserFightResult() {
    std::erase_if(intels, [](auto& entry) { return entry.second && entry.second->isReport(); });
}
void QV7UserDataSys::clearUserGrid() { grids.clear(); }
void QV7UserDataSys::ClearMaillist() { mails.clear(); }
void QV7UserDataSys::ClearTradeMap() { trades.clear(); }
void QV7UserDataSys::ClearSaleMap() { sales.clear(); }
void QV7UserDataSys::ClearGroupInvite() { invites.clear(); }

// Null means that the cell is off the map. Otherwise there is always a record, but one made here
// knows only the ground; its owner and colour keep their defaults until InsertUserGridByID brings
// a full record.
UserGrid* QV7UserDataSys::GetUserGridByID(int32_t cell) {
    if (cell < 0 || cell >= mapCells) return nullptr;
    // Creates an empty slot for an unknown cell, which the block below fills before anyone sees
    // it.
    auto& grid = grids[cell];
    if (!grid) {
        GridGround ground = dataCalls.mapCell(cell);
        grid = std::make_unique<UserGrid>();
        grid->id = cell;
        grid->level = ground.level;
        grid->areaId = ground.areaId;
        grid->flag = ground.flag;
        grid->type = ground.type;
    }
    return grid.get();
}

int32_t QV7UserDataSys::GetGridBelong(int32_t cell) {
    using enum belong::Belong;
    auto grid = GetUserGridByID(cell);
    // belong is the cell of the city that the land belongs to, so it must lie on the map itself.
    // This second lookup may add a record to grids, but grid stays valid because the records don't
    // move.
    if (!grid || grid->belong <= 0 || !GetUserGridByID(grid->belong)) return Nobody;
    constexpr int32_t relations[] = {Neutral, Own, Friendly, Enemy}; // by colour
    // A colour of 2 gives Friendly; a colour outside 0 to 3 counts as Nobody.
    return grid->colour >= 0 && grid->colour < 4 ? relations[grid->colour] : Nobody;
}

// Judges by owner ids instead of the colour, so it works for any player. The land is theirs when
// either the cell or the city it belongs to bears their id.
int32_t QV7UserDataSys::GetGridBelong(int32_t cell, int64_t playerId) {
    auto grid = GetUserGridByID(cell);
    if (!grid || grid->belong == 0) return belong::Nobody;
    auto city = GetUserGridByID(grid->belong);
    return grid->ownerId == playerId || (city && city->ownerId == playerId) ? belong::Own : belong::Others;
}

// 0 stands for a block that has no time noted, as after ResetSquare.
int64_t QV7UserDataSys::GetUserSquareByIndex(int32_t block) const {
    const UserSquare* square = find(squares, block);
    return square ? square->time : 0;
}

void QV7UserDataSys::InsertUserSquareByIndex(int32_t block, int64_t time) {
    squares[block] = std::make_unique<UserSquare>(block, time);
}

void QV7UserDataSys::ResetSquare() { squares.clear(); }

// Blocks are 20 cells wide and numbered row by row, so column 45 falls in block column 2. The
// cell's own block becomes the first of a 3 by 3 group; near the far edges the group is moved back
// to stay on the map, so that block column Row - 1 starts it at Row - 3.
std::array<int32_t, 9> QV7UserDataSys::SquaresOfWindow(int32_t cell) {
    constexpr int Size = 20, Row = MapWidth / Size;
    const int column = std::clamp(cell % MapWidth / Size, 0, Row - 3);
    const int first = std::clamp(cell / MapWidth / Size, 0, Row - 3) * Row + column;
    // Offsets from the first block: the corners, then the middles of the sides, and the centre
    // last.
    std::array<int32_t, 9> squares = {0, 2, 2 * Row, 2 * Row + 2, Row, Row + 2, 1, 2 * Row + 1, Row + 1};
    for (int32_t& square : squares) square += first;
    return squares;
}

// The entry must not be null, since its type is read at once.
void QV7UserDataSys::AddTopInfo(int32_t kind, std::unique_ptr<TopInfo>&& entry) {
    auto& list = tops[kind];
    bool ranked = entry->type == membership::OfGroups || entry->type == membership::OfPower;
    bool listed =
        std::any_of(list.begin(), list.end(), [&](auto& top) { return top->rankedId == entry->rankedId; });
    // The first entry of a list is taken whatever its type. Later ones must be of the two ranked
    // types and have a rankedId that isn't listed yet, so a repeated answer adds no doubles.
    if (list.empty() || (ranked && !listed)) list.push_back(std::move(entry));
}

void QV7UserDataSys::ClearTopInfo(int32_t kind) { tops.erase(kind); }

QV7UserDataSys::TopList QV7UserDataSys::getTopInfo(int32_t kind) const {
    auto found = tops.find(kind);
    return found == tops.end() ? TopList() : found->second;
}

// Pages count from 1: page 2 holds positions 20 to 39. A page past the end, or page 0, comes back
// empty.
QV7UserDataSys::TopList QV7UserDataSys::getTopInfo(int32_t kind, int32_t page) const {
    constexpr int32_t pageSize = 20;
    TopList result;
    int32_t position = 0;
    for (auto& entry : getTopInfo(kind))
        if (position++ / pageSize == page - 1) result.push_back(entry);
    return result;
}

// Replaces the earlier lines and doesn't append to them.
void QV7UserDataSys::SetOfflineChatMsgList(const std::list<SocialChatMsgInfo>& lines) { offlineChat = lines; }
void QV7UserDataSys::ClearOfflineChatMsgList() { offlineChat.clear(); }
