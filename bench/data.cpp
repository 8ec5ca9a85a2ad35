/*
 * Times the loading of all game tables against the bare reading, inflating and parsing of the
 * table files. Each run of the loader first calls the store's clean-up and then its four init
 * steps, so that a run does the whole work anew.
 */
#include "bench/Bench.h"

#include "engine/core/files.h"
#include "game/data/QV7GameDataSys.h"
#include "support/folders.h"

#include <cstring>
#include <fstream>
#include <iterator>
#include <json/reader.h>
#include <memory>
#include <zlib.h>

namespace {

void loadAllTables() {
    QV7GameDataSys& store = *QV7GameDataSys::GetInstance();
    store.cleanGameData();
    store.InitServerData();
    store.InitArmyData();
    store.InitNotice();
    store.InitGameData();
}

// What nobody can do without: reading the file, unpacking it, parsing it.
void parseTable(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    // A file holds the packed length, the packed bytes and then the unpacked length. With 500
    // packed bytes the second length stands at byte 4 + 500 = 504. Both are copied with memcpy
    // because an offset like that need not be aligned for a uint32_t.
    uint32_t packed = 0, size = 0;
    memcpy(&packed, bytes.data(), 4);
    memcpy(&size, bytes.data() + 4 + packed, 4);
    const auto text = std::make_unique<char[]>(size);
    uLongf unpacked = size;
    uncompress(reinterpret_cast<Bytef*>(text.get()), &unpacked,
               reinterpret_cast<const Bytef*>(bytes.data() + 4), packed);

    Json::CharReaderBuilder settings;
    settings["collectComments"] = false;
    Json::Value root;
    const std::unique_ptr<Json::CharReader> reader(settings.newCharReader());
    reader->parse(text.get(), text.get() + size, &root, nullptr);
}

void parseAllTables() {
// ALL_TABLES calls the macro with five arguments for a table, of which only the file name matters
// here.
#define PARSE(file, Record, load, get, insert) parseTable(packageFolder() + "/table/" #file ".bct");
    ALL_TABLES(PARSE)
    parseTable(packageFolder() + "/table/grid_army.bct");
}

} // namespace

int main() {
    eng::files::setPackage(packageFolder());
    return bench::run(
        {{"load all game tables / zlib and jsoncpp alone", 1.3, loadAllTables, parseAllTables}});
}
