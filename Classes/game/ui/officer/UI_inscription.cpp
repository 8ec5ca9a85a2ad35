/*
 * Fills three pages from the game tables and a player's records: deeds with their progress, medals
 * and titles. A show call goes through turnTo, which loads the layout, brings one page to the
 * front and tells whether it still has to be built; only then are data ordered or, for a given
 * player, cards made at once. createMingke and ShowPage fill the pages when the data are there,
 * and do nothing if the screen has been closed meanwhile. `built` remembers filled pages until
 * closemenu, so turning back to one costs no new request.
 */
#include "game/ui/officer/UI_inscription.h"

#include "engine/core/clock.h"
#include "game/ui/HUD.h"
#include "game/ui/kit/kit.h"

using namespace eng::act;

namespace {

enum { Wear = 5575 };

const std::string& mottoOf(const GameInscription& deed, const UserPlayerInfo& player) {
    return player.getPlayerFaction() == 1 ? deed.inst_al : deed.inst_ax;
}

std::string pictureOf(const GameInscription& deed, const UserPlayerInfo& player) {
    return "inscriptionicon/" + (player.getPlayerFaction() == 1 ? deed.img_al : deed.img_ax);
}

// Null while the server has told nothing of its kind.
const int64_t* progressOf(const GameInscription& deed) {
    const auto record = self().userRecords.find(deed.funcid);
    if (record == self().userRecords.end()) return nullptr;
    // Deeds with pvp 1 are counted in the record's second value. The pointer leads into the record
    // itself, so use it at once and don't keep it.
    return deed.pvp == 1 ? &record->second.secondValue : &record->second.value;
}

// Reaching insreq exactly is enough: with 100 required, 99 is not done and 100 is. A null deed is
// not done, so a deed whose forerunner has no table row stays closed.
bool isDone(const GameInscription* deed) {
    return deed && progressOf(*deed) && *progressOf(*deed) >= deed->insreq;
}

// Each after the one before it is done.
std::vector<const GameInscription*> openDeeds() {
    // Deeds without a record are left out, which lets createMingke dereference progressOf without
    // a test.
    std::vector<const GameInscription*> open;
    for (const auto& [id, deed] : tables().All<GameInscription>())
        if (progressOf(deed) && (!deed.preins || isDone(tables().GetGameInscriptionByID(deed.preins))))
            open.push_back(&deed);
    return open;
}

std::string dayText(int64_t milliseconds) {
    // tm counts years from 1900 and months from 0, so 115, 2 and 7 give "2015-3-7", without
    // leading zeros.
    const tm day = eng::clk::local(milliseconds / 1000);
    return std::to_string(day.tm_year + 1900) + "-" + std::to_string(day.tm_mon + 1) + "-" +
           std::to_string(day.tm_mday);
}

// A card for each medal or each title of a player, tagged with its id.
void fillCards(Rows& cards, int64_t playerId, bool medals) {
    const UserPlayerInfo* player = playerId ? store().GetUserPlayerInfoByID(playerId) : &self();
    std::map<int32_t, int64_t> earned;
    // This is a copy, so the filter below leaves the player's own achievements alone. For an
    // unknown player it stays empty, no card is made and the null `player` is not dereferenced.
    if (player) earned = player->achievements;
    std::erase_if(earned, [&](const auto& each) {
        const GameInscription* deed = tables().GetGameInscriptionByID(each.first);
        // Ids without a table row go here, because the card code below dereferences the row
        // untested.
        return !deed || (deed->isshow == 1) != medals;
    });
    cards.fill(earned, [&](View card, const auto& each) {
        const GameInscription& deed = *tables().GetGameInscriptionByID(each.first);
        card->setTag(deed.insid);
        if (medals) card[4478].picture(pictureOf(deed, *player));
        card["#name"].text(deed.name);
        card[4604].text(mottoOf(deed, *player));
        card[4606].text(deed.des + std::to_string(deed.insreq));
        card[4607].text(text("quest", "achdate") + dayText(each.second));
    });
}

} // namespace

void UI_inscription::initcontrols() {
    const View deedList = ui[Deeds][4479], medalList = ui[Medals][100], titleList = ui[Titles][100];
    deeds = Rows(deedList, deedList[4475], 1000, ui[Deeds][2000]);
    medals = Rows(medalList, medalList[4605], -1, ui[Medals][2002]);
    titles = Rows(titleList, titleList[4605]);
    ui[Medals][Wear].onTap([this] { wear(); });
}

void UI_inscription::closemenu() {
    unload();
    built.clear();
    selected = 0;
}

bool UI_inscription::turnTo(Page page) {
    show();
    for (Page each : {Deeds, Medals, Titles}) ui[each].show(each == page);
    // Medals and titles share one answer, ShowPage, which picks its page by this. The page enters
    // `built` only when it is filled, so one that is left before its data came is asked for again.
    if (page != Deeds) awaited = page;
    return !built.contains(page);
}

// -- Deeds

void UI_inscription::showMingke() {
    if (!turnTo(Deeds)) return slideDeedsIn();
    order([] { return refreshCity(section::Records); });
}

void UI_inscription::createMingke() {
    if (!isLoaded()) return;
    deeds.fill(openDeeds(), [](View row, const GameInscription* deed) {
        row[4478]
            .picture(pictureOf(*deed, self()))
            .color(isDone(deed) ? eng::Color{255, 255, 255} : eng::Color{110, 110, 110});
        row[4481].text(deed->name);
        row[4484].text(deed->des);
        row[4485].text("(" + shareText(*progressOf(*deed), deed->insreq) + ")");
        row[4489].text(mottoOf(*deed, self()));
        row[4434].show(isDone(deed));
    });
    built.insert(Deeds);
    slideDeedsIn();
}

void UI_inscription::slideDeedsIn() const {
    constexpr float Way = 750;
    // Stop and arrange come before the shift, since the goal is reckoned from the row's present
    // position: a row caught halfway through an earlier slide would end beside its place.
    for (View row : deeds) row->stop();
    deeds.arrange();
    for (int i = 0; i < deeds.size(); ++i) {
        const View row = deeds[i];
        row->setOpacity(0);
        // A row at x 100 starts at -650 and travels 750 back to 100. Each row waits 0.05 seconds
        // longer than the one above it, so the fifth sets off after 0.2.
        row->setPos(row->pos() - eng::Point{Way, 0});
        row->play(seq({wait(0.05f * float(i)), both({fadeIn(0.8f), moveBy(0.4f, {Way, 0})})}));
    }
}

// -- Medals and titles

static void askForAchievements() {
    order([] { return refreshCity(section::Achievements); });
}

void UI_inscription::showHuizhang() {
    if (turnTo(Medals)) askForAchievements();
}

void UI_inscription::showChenghao() {
    if (turnTo(Titles)) askForAchievements();
}

void UI_inscription::showHuizhang(int64_t playerId) {
    if (turnTo(Medals)) createHuizhang(playerId);
}

void UI_inscription::showChenghao(int64_t playerId) {
    if (turnTo(Titles)) createChenghao(playerId);
}

void UI_inscription::ShowPage(int64_t playerId) {
    if (isLoaded()) awaited == Medals ? createHuizhang(playerId) : createChenghao(playerId);
}

void UI_inscription::createHuizhang(int64_t playerId) {
    fillCards(medals, playerId, true);
    for (View card : medals) card.onTap([this, medal = card->tag()] { select(medal); });
    // Comes after the filling, as select repaints the cards that exist. Without medals it selects
    // 0, which wear takes as no choice.
    select(medals.size() ? medals[0]->tag() : 0);
    ui[Medals][Wear].usable(!playerId);
    built.insert(Medals);
}

void UI_inscription::createChenghao(int64_t playerId) {
    fillCards(titles, playerId, false);
    built.insert(Titles);
}

void UI_inscription::select(int medal) {
    selected = medal;
    ui[Medals][Wear].ready(medal);
    for (View card : medals)
        card.picture(card->tag() == medal ? "inscription_bg2.png" : "inscription_bg.png");
}

void UI_inscription::wear() const {
    if (!selected) return say(msg::ChooseMedal);
    // The head in the HUD changes in the same step, without waiting for an answer.
    hub().DoShowMedal(selected);
    HUD::getInstance()->SetCommanderHead(selected);
}
