/*
 * Expands the rows of ALL_TABLES into a map, a loader, a lookup and an insert for each table.
 * Lookups pass through find, which first adjusts the key with storedKey and turns a miss into
 * absent, so a table with rules of its own needs only a specialisation of these two. The Init
 * calls run the loaders group by group, and the soldiers on unowned land are kept apart as plain
 * numbers.
 */
#include "game/data/QV7GameDataSys.h"

#include "game/data/TableReader.h"

struct QV7GameDataSys::Tables {
#define HOLD(file, Record, load, get, insert) std::map<int32_t, Record> file;
    ALL_TABLES(HOLD)
    std::map<int32_t, int32_t> grid_army;
};

namespace {

// The land armies have no record of their own in the store.
struct GridArmy {
    // Serves only as a stepping stone: LoadGridPopulation reads the file into these and keeps popu
    // by level.
    int32_t level{}, popu{};
};

// The key under which a table holds what a caller asks for.
template<class Record> int32_t storedKey(int32_t key) { return key; }
// A post of 9 is looked up as 7. The insert calls don't adjust their key, so records must be
// stored under the adjusted one.
template<> int32_t storedKey<GameGuildPost>(int32_t post) { return std::min(post, 7); }
// Asking for 1205 finds the record of 2205, as 1205 % 100 is 5; ids outside 1200 to 1299 stay as
// they are.
template<> int32_t storedKey<GameGroupDesignation>(int32_t id) {
    return id >= 1200 && id <= 1299 ? 2200 + id % 100 : id;
}

template<class Record> const Record* absent() { return nullptr; }
// Callers can read a ground's fields without testing for null. The one shared record is made at
// the first miss and outlives cleanGameData.
template<> const GameGridInfo* absent() {
    static const GameGridInfo* nowhere = [] {
        auto* record = new GameGridInfo;
        record->grname = " ";
        return record;
    }();
    return nowhere;
}

template<class Record> const Record* find(const std::map<int32_t, Record>& records, int32_t key) {
    const auto found = records.find(storedKey<Record>(key));
    // The pointer leads into the map's own node, which later inserts don't move.
    return found == records.end() ? absent<Record>() : &found->second;
}

} // namespace

KEYS(GridArmy, level, K(popu))

QV7GameDataSys* QV7GameDataSys::GetInstance() {
    static QV7GameDataSys* store = new QV7GameDataSys;
    return store;
}

// The tables start empty, so lookups before the Init calls answer as for unknown keys.
QV7GameDataSys::QV7GameDataSys() : tables(std::make_unique<Tables>()) {}
QV7GameDataSys::~QV7GameDataSys() = default;

void QV7GameDataSys::cleanGameData() { *tables = {}; }

// try_emplace leaves a record that is already there alone, and the new one is then dropped.
#define DEFINE_TABLE(file, Record, load, get, insert)                                                        \
    int QV7GameDataSys::load(const char* path) {                                                             \
        loadRecords(path, tables->file);                                                                     \
        return 1;                                                                                            \
    }                                                                                                        \
    const Record* QV7GameDataSys::get(int32_t key) const { return find(tables->file, key); }                 \
    void QV7GameDataSys::insert(int32_t key, Record record) {                                                \
        tables->file.try_emplace(key, std::move(record));                                                    \
    }                                                                                                        \
    template<> const std::map<int32_t, Record>& QV7GameDataSys::All() const { return tables->file; }
ALL_TABLES(DEFINE_TABLE)

#define LOAD_TABLE(file, Record, load, get, insert) load("table/" #file ".bct");

int QV7GameDataSys::InitServerData() {
    SERVER_TABLES(LOAD_TABLE)
    return 1;
}

int QV7GameDataSys::InitArmyData() {
    ARMY_TABLES(LOAD_TABLE)
    return 1;
}

int QV7GameDataSys::InitNotice() {
    NOTICE_TABLES(LOAD_TABLE)
    return 1;
}

int QV7GameDataSys::InitGameData() {
    // grid_army has no row in the table lists, so its loader must be called by hand.
    GAME_TABLES(LOAD_TABLE)
    return LoadGridPopulation("table/grid_army.bct");
}

int QV7GameDataSys::GetGameClubWaiterTalkCount() const {
    return static_cast<int>(tables->clubwaitertalk.size());
}

int QV7GameDataSys::LoadGridPopulation(const char* path) {
    std::map<int32_t, GridArmy> armies;
    loadRecords(path, armies);
    for (const auto& [level, army] : armies) InsertGameGridPopulation(level, army.popu);
    return 1;
}

// The row belongs to the class that deals the damage and the entry in it to the class that takes
// it, so swapping the arguments asks a different question.
int32_t QV7GameDataSys::GetArmyBuffPercent(int32_t fromClass, int32_t toClass) const {
    const GameArmyBuff* row = GetGameArmyBuffByID(fromClass);
    if (!row) return 100;
    const auto percent = row->buff.find(toClass);
    return percent == row->buff.end() ? 100 : percent->second;
}

int32_t QV7GameDataSys::GetGameGridPopulation(int32_t level) const {
    const auto found = tables->grid_army.find(level);
    return found == tables->grid_army.end() ? 0 : found->second;
}

void QV7GameDataSys::InsertGameGridPopulation(int32_t level, int32_t population) {
    tables->grid_army.emplace(level, population);
}
