#include "base/bounded.h"
#include "engine/core/clock.h"
#include "game/data/kinds.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UI_GameOver.h"
#include "game/ui/start/UI_Login.h"

// What the server says unasked: news with the heartbeat, and relayed chat.

namespace answers {

using namespace section;

// With the capital the government goes to another city, which only the player's whole state tells. A city
// that fell while the game was off has no record any more, only the name that came with the news.
static void cityLost(LoginPresenter& game, int64_t id, const std::string& name) {
    const bool wasShown = id == currentCityId(), wasCapital = id == self().capitalCityId;
    const UserCity* city = store().GetUserCityByID(id);
    if (!city && name.empty()) return;
    if (wasCapital) {
        game.logoutTime = eng::clk::sec();
        game.RefreshPlayerInfo(wasShown ? then::CityLost : then::Nothing);
    } else {
        refreshCity(game, CityList | WildLands, then::FactoryAndCityInfo);
    }
    if (wasShown) return wasCapital ? void() : say(msg::CityLost, Information);
    say(msg::OtherCityLost, Information, text("tech", "citylost") + " " + (city ? city->name : name));
}

// Troops have come home or were robbed, or somebody has declared war: all of these may be others now.
static void reportsCame(LoginPresenter& game) {
    refreshIntelligence();
    refreshCity(game, CityState | CityOfficers | Armies | WildLands | Troops | CityList | PlayerTimers,
                then::CityAndTroops);
    for (const _citydata& own : self().cityList)
        if (own.id != currentCityId()) game.RefreshData(CityState | Armies, own.id, then::Nothing, 0);
}

// A restart takes map, screens and data away: the news after it do without them.
static void hear(LoginPresenter& game, JsonView item) {
    switch (item["mt"].integer()) {
    case news::Restart:
    case news::RestartToo:
        if (hub().hud) hub().restartGame(false);
        return;
    case news::NewMail:
        if (UI_Chat* chat = UI_Chat::existing()) chat->ShowMailRemind();
        return;
    case news::OtherMap:
        if (hub().map) say(msg::OtherMap, Information);
        return;
    case news::GameOver:
        return UI_GameOver::getInstance()->showGameOver(item["mp1"].big(), item["mp2"].text());
    case news::NewIntelligence: return reportsCame(game);
    case news::CityLost: return cityLost(game, item["mp1"].big(), nameOf(item["mp2"]));
    case news::Overlord: game.RefreshOverlord(then::OverlordNews); return;
    }
}

void heartbeat(LoginPresenter& game, const BaseResponse&, JsonView body) {
    game.ready = true;
    game.unansweredHeartbeats = 0;
    if (!UI_Login::getInstance()->gameLoaded) return;
    if (hub().hud && body.has("stime")) hub().hud->resetdeltatime(bounded(body["stime"]));
    freeCity();
    bool reported = false; // one look shows all that has come
    for (JsonView item : objects(body["ml"]))
        if (item["mt"].integer() != news::NewIntelligence || !std::exchange(reported, true)) hear(game, item);
}

void chatLine(LoginPresenter& game, const BaseResponse&, JsonView body) {
    SocialChatMsgInfo line;
    line.channel = body["cchan"].integer();
    line.text = body["cmsg"].text();
    line.sender.nick = nameOf(body["unick"]);
    line.sender.id = body["PLAYER_ID"].big();
    UI_Chat::getInstance()->ReceiveMsg(line);
    if (game.ready) return;
    game.ready = true;
    UI_Mask::getInstance()->hidemask(4);
}

} // namespace answers
