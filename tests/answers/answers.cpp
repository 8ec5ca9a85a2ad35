/*
 * Feeds server answers to a freshly set up game and compares what follows with the expected text.
 * readCases() parses the cases, and effectsOf() plays one: it builds a Game, applies the given
 * state, takes a snapshot with shapeOfGame(), hands over the answer and then lists calls, sent
 * requests and changed state, in that order. A second test feeds damaged variants of the same
 * answers and expects no particular outcome. The game lives in process-wide singletons and in the
 * watch containers, so one Game may exist at a time and its constructor has to reset what the last
 * one left.
 */
#include "game/presenter/Answers.h"
#include "MainScene.h"
#include "answers/Shape.h"
#include "answers/Watch.h"
#include "base/JsonView.h"
#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/map/UI_GroupMap.h"
#include "game/net/BaseResponse.h"
#include "game/net/CMainLoop.h"
#include "game/net/CommandId.h"
#include "game/net/LoginPresenter.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_FAQ.h"
#include "game/ui/city/MenuCityinfo.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/group/GroupLand.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_ChangeCapital.h"
#include "game/ui/march/UI_MoveCity.h"
#include "game/ui/march/UI_Zhushou.h"
#include "game/ui/officer/silingbuMenu.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/shop/quest/UI_Event.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/UI_Register.h"
#include "support/TestPeer.h"
#include "support/folders.h"

#include <filesystem>
#include <fstream>
#include <functional>

// answers.txt tells of each answer what it changes, what the game asks for because of it, and what becomes of
// the screens. The game is that of player 1, in city 2001 with a second one at hand.

namespace {

// One block of answers.txt. The given state defaults to an empty object so that it still parses
// when a case has none; status is 1 for an answer and 2 for a refusal.
struct Case {
    std::string title, given = "{}", answer, effects;
    int command = 0, status = 1;
};

// A line that starts in the first column opens a case, and its leading number is the command.
// Indented lines belong to the case opened last, so a title has to come before them.
std::vector<Case> readCases() {
    std::ifstream file(testsFolder() + "/answers/answers.txt");
    std::vector<Case> cases;
    for (std::string line; std::getline(file, line);) {
        if (line.empty() || line[0] == '#') continue;
        if (line[0] != ' ') {
            cases.emplace_back().title = line;
            cases.back().command = std::stoi(line);
            continue;
        }
        Case& last = cases.back();
        // Skips two spaces and takes the word up to the next space: in "  given {}" the space is
        // found at 7, so the word is the 5 characters from 2 and the rest starts at 8.
        const std::string word = line.substr(2, line.find(' ', 2) - 2), rest = line.substr(3 + word.size());
        if (word == "given") {
            last.given = rest;
        } else if (word == "answer" || word == "refusal") {
            last.answer = rest;
            last.status = word == "answer" ? 1 : 2;
        } else {
            // Kept with its indentation, because effectsOf() starts its lines with the same two
            // spaces and the texts are compared whole.
            last.effects += line + "\n";
        }
    }
    return cases;
}

// Deletes the screens in the order listed; one that doesn't exist is null, and deleting null does
// nothing.
template<class... Screens> void forget() { (delete Screens::existing(), ...); }

class Game {
public:
    // Screens and user data of the previous case go first, then the hub, the presenter and the
    // player are filled anew. The singletons fetched after that are the ones this case works with.
    Game() : presenter(LoginPresenter::CreatePresenter()) {
        forget<HUD, IntelligenceSystem, UIMarch, UI_Accelerator, UI_ChangeCapital, UI_City, UI_Event, UI_FAQ,
               UI_GroupMap, UI_Item, UI_Login, UI_MoveCity, UI_NewUser, UI_Policy, UI_Quest, UI_Register,
               UI_Zhushou, silingbuMenu>();
        CMainLoop& hub = *CMainLoop::CreateInstace();
        QV7UserDataSys::Destroy();
        QV7GameDataSys& tables = *QV7GameDataSys::GetInstance();
        // Army 30101 stands for all tables: if it is found, the costly loading is skipped.
        const bool areLoaded = tables.GetGameArmyByID(30101); // until a case restarts the game
        EXPECT_TRUE(areLoaded || (tables.InitArmyData() && tables.InitGameData()));
        setenv("TZ", "UTC", 1);
        // With a fixed time and zone, times in the effects come out the same on every run and
        // machine.
        eng::clk::fake(1'700'000'005);
        hub.game = presenter;
        hub.hud = HUD::getInstance();
        if (!hub.hud->cityInfo) hub.hud->cityInfo = new MenuCityinfo;
        hub.hud->currentCity = 2001;
        hub.map = new CMap;
        hub.miniMap = &miniMap;
        hub.citiesToRefresh = {2002};
        // The other end of this connection is the peer, from which requests() reads what the game
        // sent.
        presenter->connection = peer.connect();
        presenter->account = presenter->password = presenter->token = "Tester";
        presenter->tokenReceived = presenter->loggedIn = true;
        presenter->firstRefresh = false;
        // A cell is x + y * 600, so this is 301, 300, the place of city 2001 below.
        presenter->actionGrid = 301 + 300 * 600;
        presenter->finishedTask = 6;
        // Assigned as a whole, which also drops the results that an earlier case had set.
        watch::results = {{"UI_NewGuide::getMGuideFlag", 1}, {"UI_Setting::loadserverid", 1}};
        UI_Login::getInstance()->gameLoaded = true;

        UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
        self.setPlayerID(1);
        self.setPlayerNick("Tester");
        self.currentCityId = self.capitalCityId = 2001;
        for (int id : {2001, 2002}) {
            auto city = std::make_unique<UserCity>();
            city->id = id;
            city->region = 1;
            // City 2001 lands at x 301 and 2002 at x 302, side by side in row 300.
            city->x = 300 + id % 2000;
            city->y = 300;
            // The list entry copies the position before the city is moved away in the next step;
            // afterwards the pointer is null.
            self.cityList.push_back({id, city->x, city->y, 0});
            QV7UserDataSys::GetInstance()->InsertUserCityByID(id, std::move(city));
        }
    }

    // The hub outlives the Game, so its presenter and map are released here. The scene is a
    // member, and g_pMainScene would dangle if it kept pointing to it.
    ~Game() {
        CMainLoop::CreateInstace()->game.reset();
        delete std::exchange(CMainLoop::CreateInstace()->map, nullptr);
        g_pMainScene = nullptr;
    }

    // Applies the given state key by key. A key is either a setting from the table, a command
    // number with the body of an earlier answer, or else the name of a watched function with the
    // result it shall return.
    void set(JsonView given) {
        UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
        // Set before the table is used, because the default has to apply when the case doesn't
        // mention it. The empty entry in the table keeps the key from being taken for a function
        // name.
        self.takeHelpInfo(given.has("helpInfo") ? answers::numbers<std::set<int>>(given["helpInfo"])
                                                : std::set{73, 78, 79});
        const std::map<std::string, std::function<void(JsonView)>> settings = {
            {"ready", [&](JsonView value) { presenter->ready = value.flag(); }},
            {"loggedIn", [&](JsonView value) { presenter->loggedIn = value.flag(); }},
            {"refusedLogins", [&](JsonView value) { presenter->refusedLogins = value.integer(); }},
            {"firstRefresh", [&](JsonView value) { presenter->firstRefresh = value.flag(); }},
            {"source", [](JsonView value) { UI_Accelerator::getInstance()->source = value.integer(); }},
            {"policy",
             [](JsonView value) {
                 // Chosen and current policy start out equal, so a case sees any later difference
                 // as a change.
                 UI_Policy::getInstance()->chosenPolicy = UI_Policy::getInstance()->currentPolicy =
                     value.integer();
             }},
            {"usesAfterBuy", [](JsonView value) { UI_Policy::getInstance()->usesAfterBuy = value.flag(); }},
            {"chosenCity",
             [](JsonView value) {
                 UI_MoveCity::getInstance()->chosenCity = UI_ChangeCapital::getInstance()->chosenCity =
                     value.big();
             }},
            {"abandonsCity", [](JsonView value) { UIMarch::getInstance()->abandonsCity = value.flag(); }},
            {"isRequesting", [](JsonView value) { UI_Register::getInstance()->isRequesting = value.flag(); }},
            {"gameLoaded", [](JsonView value) { UI_Login::getInstance()->gameLoaded = value.flag(); }},
            {"requestPending", [](JsonView value) { UI_City::getInstance()->requestPending = value.flag(); }},
            {"reloadsMap", [](JsonView value) { UI_Item::getInstance()->reloadsMap = value.flag(); }},
            {"scene", [&](JsonView) { g_pMainScene = &scene; }},
            {"isLoading", [&](JsonView) { (g_pMainScene = &scene)->isLoading = true; }},
            {"landPage", [](JsonView) { GroupLand::getInstance(); }},
            {"intelligence", [](JsonView) { IntelligenceSystem::getInstance(); }}, // without its panel
            {"helpInfo", [](JsonView) {}},
            {"dayTasks",
             [](JsonView tasks) {
                 for (int task : answers::numbers<std::vector<int>>(tasks))
                     UI_Quest::getInstance()->dayTaskProgress[task] = UI_Quest::Open;
             }},
            {"selectedTopic", [](JsonView value) { UI_FAQ::getInstance()->selectedTopic = value.big(); }},
            {"without",
             [](JsonView) {
                 // Leaves the hub without display and maps, for answers that arrive when none of
                 // them is there. The big map belongs to the Game and is deleted; the small one is
                 // a member and just gets unhooked.
                 CMainLoop& hub = *CMainLoop::CreateInstace();
                 hub.hud = nullptr;
                 delete std::exchange(hub.map, nullptr);
                 hub.miniMap = nullptr;
             }},
        };
        for (const std::string& name : given.keys()) {
            const auto setting = settings.find(name);
            if (setting != settings.end()) {
                setting->second(given[name]);
            } else if (std::isdigit(name[0])) { // an earlier answer
                take(std::stoi(name), 1, writeJson(given[name].raw()));
            } else {
                watch::results[name] = given[name].big();
            }
        }
    }

    // Wraps the body in the envelope and lets BaseResponse parse the text, so the handlers get it
    // as read from JSON. The body has to be valid JSON itself: {} for command 41 with status 1
    // becomes {"CMD_BODY":{},"CMD_ID":41,"CMD_STATUS":1}.
    void take(int command, int status, const std::string& body) {
        BaseResponse answer;
        EXPECT_TRUE(answer.Read("{\"CMD_BODY\":" + body + ",\"CMD_ID\":" + std::to_string(command) +
                                ",\"CMD_STATUS\":" + std::to_string(status) + "}"));
        handleAnswer(*presenter, answer);
    }

    // Returns what the game has sent since the last call, one line per request, and so empties the
    // connection. A notice request sent last serves as the end mark, since otherwise there'd be no
    // telling whether more is to come.
    std::string requests() {
        std::string sent;
        if (!presenter->connection) return sent;
        presenter->RefreshLoginNotice(); // marks their end
        for (;;) {
            Json::Value request = peer.request();
            const int command = request["CMD_ID"].asInt();
            // An empty JSON value reads as command 0 and ends the loop as well.
            if (command == cmd::RefreshLoginNotice || !command) return sent;
            Json::Value& body = request["CMD_BODY"];
            body.removeMember("PLAYER_ID");
            sent += "  sends " + std::to_string(command) + " " + writeJson(body) + "\n";
        }
    }

    const boost::shared_ptr<LoginPresenter> presenter;

private:
    // The hub and g_pMainScene hold pointers to these members, so a Game must stay in place while
    // a case runs.
    TestPeer peer;
    MainScene scene;
    CMiniMap miniMap;
};

// Gives the effects of one case in the form in which answers.txt lists them.
std::string effectsOf(const Case& each) {
    Game game;
    JsonView nothing;
    Json::Value given;
    EXPECT_TRUE(parseJson(each.given, given)) << each.given;
    game.set(given);
    // Earlier answers among the given state may have sent requests and made calls. Both are thrown
    // away here, so that just those of the tested answer count.
    game.requests();
    watch::calls.clear();
    const Json::Value before = shapeOfGame();

    // Cleared after the snapshot, so that a function asked while taking it doesn't pass for one
    // that the answer asked.
    watch::reached.clear();
    game.take(each.command, each.status, each.answer);
    // A result given for a function that the answer never reaches has no influence, and the case
    // would claim a dependence that isn't there.
    for (const std::string& name : JsonView(given).keys())
        EXPECT_TRUE(name.find("::") == name.npos || watch::reached.contains(name))
            << each.title << ": " << name << " is given but was never asked, or not through a stand-in";
    std::string effects;
    for (const std::string& call : watch::calls) effects += "  calls " + call + "\n";
    // Compared before requests() sends its end mark, so nothing that this sets off can show up as
    // a change.
    const Json::Value changes = difference(before, shapeOfGame());
    effects += game.requests();
    for (const std::string& name : changes.isNull() ? std::vector<std::string>() : changes.getMemberNames())
        effects += "  " + name + " " + writeJson(changes[name]) + "\n";
    return effects;
}

// The value with each of its parts in turn replaced by something that nobody expects there.
void spoil(Json::Value& part, const std::function<void()>& tell) {
    // Null, text, a negative number, one too large for any integer type, and both kinds of
    // container. The body {"a":1} has two parts, itself and a, which makes twelve variants.
    static const Json::Value wrong[] = {Json::Value(), "text",           -1,
                                        1e300,         Json::arrayValue, Json::objectValue};
    const Json::Value right = part;
    for (const Json::Value& value : wrong) part = value, tell();
    // Restored before going deeper, so one part at a time is wrong and the loop below sees the
    // original children. A plain value has none, which ends the recursion.
    part = right;
    for (Json::Value& inner : part) spoil(inner, tell);
}

} // namespace

class Answers : public testing::Test {
protected:
    void SetUp() override {
        eng::files::setPackage(packageFolder());
        eng::files::setWritable(folder);
    }
    ~Answers() override { std::filesystem::remove_all(folder); }

    // mkdtemp() replaces the six X in place, so the array must be writable. It is declared before
    // the member that makes the call, as members are initialised in that order.
    char folder[20] = "/tmp/answersXXXXXX";
    const char* const made = mkdtemp(folder);
};

TEST_F(Answers, SurviveWhateverTheyHold) {
    for (const Case& each : readCases()) {
        // All variants of a case go to the same Game, so whatever one of them leaves behind is
        // there for the next. The given state isn't applied.
        Game game;
        Json::Value body;
        ASSERT_TRUE(parseJson(each.answer, body));
        spoil(body, [&] {
            // A variant may cost the game its connection; the remaining ones of this case are then
            // skipped.
            if (!game.presenter->connection) return;
            game.take(each.command, each.status, writeJson(body));
            game.requests();
        });
    }
}

TEST_F(Answers, DoWhatIsToldBesideThem) {
    for (const Case& each : readCases()) EXPECT_EQ(effectsOf(each), each.effects) << each.title;
}
