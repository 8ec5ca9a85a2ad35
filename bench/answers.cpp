/*
 * Times how long the game needs to take in a large answer with player data, against jsoncpp
 * parsing the same text alone. The text is made up once, as large as the line limit allows, after
 * the tour has entered the game and the player's city is known. Each turn then reads it into a
 * fresh answer and hands that to the game, so parsing, storing and refreshing are all in the time.
 */
#include "Bench.h"

#include "base/JsonView.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/BaseResponse.h"
#include "game/net/CMainLoop.h"
#include "game/net/Encryptor.h"
#include "game/net/LoginPresenter.h"
#include "game/presenter/Answers.h"
#include "support/Tour.h"

#include <json/reader.h>
#include <memory>
#include <random>

namespace {

// Holds for the line that the Encryptor makes of the data, not for the plain text that is parsed.
constexpr size_t longestLine = 204'800;

// All that can be asked about a player and his city, which is full: 30 buildings beside the government and
// the wall. The other lists have this many entries.
std::string playerData(int64_t city, int size) {
    // The fixed seed gives the same data on every run, so results can be compared.
    std::mt19937 random(1);
    // From 0 to most - 1: a "star" of 5 gives 0 to 4.
    const auto some = [&](int most) { return Json::Int64(random() % most); };
    // The fields draw from the one generator in the order they are listed, so adding or moving one
    // changes all values after it.
    const auto row = [&](std::initializer_list<std::pair<const char*, int>> fields) {
        Json::Value out;
        for (const auto& [name, most] : fields) out[name] = some(most);
        return out;
    };
    Json::Value data =
        row({{"crop", 90000}, {"steel", 90000}, {"oil", 90000}, {"metal", 90000}, {"gold", 90000}});
    for (int i = 0; i < 32; ++i) {
        Json::Value& building = data["blist"].append(row({{"bpx", 2000}, {"bpy", 1500}, {"buid", 1 << 30}}));
        // The first two entries get kinds of their own, 10101 and 11302; the rest go round the
        // kinds 102 to 112, with 1 to 10 added. So i = 12 gives 103 * 100 + 1 + 2 = 10303.
        building["bid"] = (i == 0 ? 101 : i == 1 ? 113 : 102 + i % 11) * 100 + 1 + i % 10;
    }
    for (int i = 0; i < size; ++i) {
        Json::Value officer = row({{"offiid", 1 << 30},
                                   {"ofname", 900},
                                   {"osname", 900},
                                   {"olname", 900},
                                   {"oimage", 90},
                                   {"lv", 99},
                                   {"oexp", 9999},
                                   {"state", 9},
                                   {"rankid", 9},
                                   {"star", 5},
                                   {"skid", 900},
                                   {"rear", 99},
                                   {"milit", 99},
                                   {"wisdom", 99},
                                   {"loyal", 100},
                                   {"point", 9}});
        // One item for each officer, so the items grow with the list as well.
        officer["items"].append(row({{"ipart", 6}, {"iid", 300900}}));
        data["offilist"].append(officer);
        Json::Value timer = row({{"timerid", 1 << 30},
                                 {"tbtime", 1 << 30},
                                 {"tftime", 1 << 30},
                                 {"ttype", 4},
                                 {"tpara2", 900},
                                 {"tpara3", 1 << 30}});
        timer["tpara1"] = 10501 + i % 10; // a building that there is
        data["tlist"].append(timer);
        // The same timer goes into both lists, with the same id.
        data["ptlist"].append(timer);
        Json::Value troop = row({{"tid", 1 << 30},
                                 {"off1", 1 << 30},
                                 {"posx", 600},
                                 {"posy", 600},
                                 {"oposx", 600},
                                 {"oposy", 600},
                                 {"ts", 6},
                                 {"tg", 9999},
                                 {"tc", 9999},
                                 {"tst", 9999},
                                 {"cid", 1 << 30}});
        for (int unit = 0; unit < 5; ++unit) troop["alist"].append(row({{"aid", 31300}, {"anum", 9999}}));
        data["trooplist"].append(troop);
        data["armylist"].append(row({{"id", 31300}, {"num", 9999}}));
        data["wildlist"].append(some(360000));
        data["techlist"].append(some(22000));
    }
    Json::Value message;
    Json::Value& body = message["CMD_BODY"];
    body["rdtype"] = 0x7ff;
    // Must be the player's current city, which is why main() asks for it after entering the game.
    body["rcid"] = Json::Int64(city);
    body["uiindex"] = 40; // all of the head-up display
    body["rdbody"] = data;
    message["CMD_ID"] = 49;
    message["CMD_STATUS"] = 1;
    return writeJson(message);
}

std::string largestPlayerData(int64_t city) {
    // A binary search: size grows by 4096, 2048 and so on down to 1, wherever the line still fits,
    // and so reaches 8192 at most. Size 1 is taken to fit without a test, and longer lists are
    // taken to give longer lines.
    int size = 1, step = 1 << 12;
    for (; step; step /= 2)
        if (Encryptor::GetInstance().AnswerLine(playerData(city, size + step)).size() <= longestLine)
            size += step;
    return playerData(city, size);
}

} // namespace

int main() {
    // The rows of the measurement go to stdout and stay visible.
    std::freopen("/dev/null", "w", stderr); // the log
    Tour tour({});
    tour.enterGame();
    CMainLoop& hub = *CMainLoop::CreateInstace();
    const int64_t city = QV7UserDataSys::GetInstance()->GetSelfInfo()->currentCityId;
    // Without a game, a head-up display and a city the answer would have nothing to refresh, so
    // the run fails instead of measuring too little.
    if (!hub.game || !hub.hud || !city) return 1;

    const std::string text = largestPlayerData(city);
    // The answer is new each time, so no turn finds the text already parsed.
    const auto takeIn = [&] {
        BaseResponse answer;
        answer.Read(text);
        handleAnswer(*hub.game, answer);
    };
    // The peer builds the whole tree of values too, but does nothing with it. The limit of 2.0
    // thus leaves the game as much time again as the parsing takes.
    const auto parse = [&] {
        Json::Value message;
        const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
        reader->parse(text.data(), text.data() + text.size(), &message, nullptr);
    };
    // Taken in once before the timing, to see that it arrives: if the player has no troops
    // afterwards, the times would mean nothing.
    takeIn();
    if (QV7UserDataSys::GetInstance()->GetSelfInfo()->troopIdList.empty()) return 1;
    return bench::run({{"player data of " + std::to_string(text.size() / 1024) + " KB, from text to screens",
                        2.0, takeIn, parse}});
}
