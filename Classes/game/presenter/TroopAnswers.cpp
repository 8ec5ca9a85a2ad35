/*
 * Follows troops from their orders to the reports of their fights. march and troopRecalled start a
 * movement and ask for the intelligence list; intelligence stores what comes and asks for the
 * tracks of what moves; tracks draws these as arrows on the map. fightResults adds the ended
 * events page by page and sets the reminder for unread ones. troop stores a single troop, with the
 * officers of strangers where the answer brings them. The store is shared by these steps, and
 * several answers end in OnUICallbackbyIndex, which gets the uiindex they carry.
 */
#include "base/bounded.h"
#include "game/data/UserIntelligence.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/map/CMap.h"
#include "game/net/CommandId.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/lesson.h"
#include "game/ui/kit/say.h"
#include "game/ui/tutorial/steps.h"

// Troops on their way, and what comes of it.

namespace answers {

using namespace section;

static void marchRefused(int reason) {
    UI_Warning::getInstance()->showMessageBoxbyErrorList(reason);
    hideMask();
}

static void marchBegins(LoginPresenter& game, int sections) {
    refreshCity(game, sections, then::CityAndTroops);
    refreshIntelligence();
    say(msg::MarchBegun);
    UI_Setting::getInstance()->PlaySE("effect/se_march.wav");
}

void march(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) return marchRefused(body["tmec"].integer());
    // Setting out changes the city, its officers, armies and troops, so all four sections are
    // asked for; a recall asks only for officers and troops.
    marchBegins(game, CityState | CityOfficers | Armies | Troops);
    // The reminder hangs on a button of the reports panel, so it is left out when there is no
    // IntelligenceSystem.
    if (auto* intelligence = IntelligenceSystem::GetInstance())
        UI_Remind::getInstance()->showremindbytype(badge::ReportsSwitch,
                                                   intelligence->panel.switchButton.widget());
    hideMask();
    UI_Commonbg::getInstance()->closemenu(false);
    refreshMap(game, game.actionGrid, 1);
    lesson::show(step::TroopSetsOut);
    game.ready = true;
}

void troopRecalled(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) return marchRefused(body["tmec"].integer());
    marchBegins(game, CityOfficers | Troops);
}

void warDeclared(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    // The hold is released before the outcome is looked at, so a refusal frees the game as well.
    release(game);
    if (failed(answer)) return say(msg::WarNotDeclared);
    say(msg::WarDeclared);
    refreshCity(game, PlayerTimers, then::Nothing);
}

void woundedHealed(LoginPresenter& game, const BaseResponse&, JsonView) {
    refreshCity(game, Armies, then::AskRecovery);
    release(game);
}

// Officers of others' troops come as lists beside each other.
static void meetOfficers(const UserTroop& troop, JsonView body) {
    const int64_t ids[] = {troop.officer1, troop.officer2, troop.officer3};
    // The length of tol bounds the loop for all the lists, and a troop has three places at most.
    // Without an array there is nothing to meet.
    const int count = body["tol"].isArray() ? std::min(body["tol"].size(), 3) : 0;
    for (int i = 0; i < count; ++i) {
        // Empty places and officers already in the store are skipped, but i still counts them,
        // because the lists go by place: with ids 71, 0 and 73, officer 73 is read at index 2. A
        // known officer keeps the record in the store.
        if (!ids[i] || store().GetUserOfficerByID(ids[i])) continue;
        auto officer = std::make_unique<UserOfficer>();
        officer->id = ids[i];
        officer->lastName = body["tol"][i].integer();
        officer->picture = body["toi"][i].integer();
        officer->skill = body["tosk"][i].integer();
        officer->rear = body["tor"][i].integer();
        officer->military = body["tom"][i].integer();
        officer->wisdom = body["tow"][i].integer();
        officer->star = body["tos"][i].integer();
        store().InsertUserOfficerByID(ids[i], std::move(officer));
    }
}

void troop(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (succeeded(answer)) {
        auto troop = readTroop(body);
        // RefreshNoFightReport is handled here as well, but only RefreshTroop has its officers
        // read. This comes before the troop is moved into the store.
        if (answer.GetCommandId() == cmd::RefreshTroop) meetOfficers(*troop, body);
        store().InsertUserTroopByID(troop->id, std::move(troop));
    }
    // Runs after a failure too, so whatever waits for this uiindex goes on.
    OnUICallbackbyIndex(game, body["uiindex"].integer());
}

void tracks(LoginPresenter&, const BaseResponse&, JsonView body) {
    CMap* map = hub().map;
    if (!map || !body["ttlist"].isArray()) return;
    // Each answer with a list redraws the arrows from nothing, so troops that are no longer in it
    // lose theirs.
    map->ClearArrow();
    for (JsonView row : objects(body["ttlist"])) {
        if (!row["tglist"].isArray()) continue;
        // The start and end times come in milliseconds and are passed on in seconds: 90000 becomes
        // 90.
        map->AddArrow(row["tid"].big(), row["tttype"].integer(), cells<std::vector<int>>(row["tglist"]),
                      bounded(row["tbtime"]) / 1000, bounded(row["tftime"]) / 1000);
    }
}

static std::unique_ptr<UserIntelligence> readEntry(JsonView row) {
    auto entry = std::make_unique<UserIntelligence>();
    entry->id = row["uiid"].big();
    entry->sourceId = row["uisi"].big();
    entry->subjectId = row["uicid"].big();
    entry->secondId = row["uici"].big();
    entry->text = row["uic"].text();
    entry->kind = row["uitype"].integer();
    entry->time = bounded(row["uitime"]);
    entry->targetCell = readCell(row["uitar"]);
    entry->winnerId = row["uiwinner"].big();
    entry->conquestResult = row["emg"].integer();
    entry->hours = row["pc"].integer();
    for (JsonView officer : row["pol"]) entry->officers.push_back(officer.big());
    // The field is set only when it was sent, so an entry without ttype keeps its initial value.
    if (row.has("ttype")) entry->targetCellKind = row["ttype"].integer(); // else the map is asked
    return entry;
}

// What goes on now.
void intelligence(LoginPresenter& game, const BaseResponse&, JsonView body) {
    if (!body["uiList"].isArray()) return;
    store().ClearUserIntel();
    std::vector<int64_t> moving;
    for (JsonView row : objects(body["uiList"])) {
        auto entry = readEntry(row);
        // Kinds below FightWarning count as moving, and so does whatever isMarch accepts. This
        // must be read before the entry is handed to the store.
        if (entry->kind < intel::FightWarning || entry->isMarch()) moving.push_back(entry->subjectId);
        store().InsertUserIntelByID(entry->id, std::move(entry));
    }
    if (!moving.empty()) {
        game.RefreshTroopTrackInfo(moving);
    } else if (hub().map) {
        // With nothing moving no tracks are asked for, so no answer would come to clear the old
        // arrows; it is done here.
        hub().map->ClearArrow();
    }
    release(game);
    OnUICallbackbyIndex(game, body["uiindex"].integer());
}

// What has ended, page by page.
void fightResults(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (failed(answer) || !body["uiList"].isArray()) return hideMask();
    IntelligenceSystem* intelligence = IntelligenceSystem::GetInstance();
    for (JsonView row : objects(body["uiList"])) {
        auto entry = readEntry(row);
        entry->read = row["isr"].flag();
        // After the loop this holds the time of the last row on the page, not the latest time
        // found.
        if (intelligence) intelligence->pagingTime = entry->time;
        // The store isn't emptied first, so each page adds to those before it.
        store().InsertUserIntelByID(entry->id, std::move(entry));
    }
    release(game);
    if (intelligence) {
        const auto isUnread = [](const auto& entry) { return !entry.second->read; };
        // Looks through the whole store, not just this page, so an unread report from an earlier
        // page keeps the reminder on.
        intelligence->ShowReadRemind(std::ranges::any_of(store().GetIntelMap(), isUnread));
        intelligence->DoLoadEventHistoryDataShow();
    }
    OnUICallbackbyIndex(game, body["uiindex"].integer());
}

} // namespace answers
