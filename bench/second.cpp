/*
 * Measures the work that falls due once a second, the HUD's run and the judging of quests, against
 * a frame of the city. The player is made large on the server's side first, and a new log-in then
 * carries that state to the client. The added quests also get records in the client's tables.
 * Sizes are checked before anything is timed.
 */
#include "bench/Bench.h"
#include "game/data/UserIntelligence.h"
#include "game/net/CMainLoop.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "support/Shopper.h"

#include <GLES2/gl2.h>

namespace {

constexpr size_t Cities = 10, Quests = 200, Entries = 100;
constexpr int32_t FirstQuest = 1000;

void fill(server::Game& game, server::Player& player, server::City& city) {
    // Building 3 gets the type (105 + 3) * 100 + 9 = 10809 and stands at 740, 300.
    for (int i = 0; i < 30; ++i)
        city.blist.push_back(
            {game.world.newId(), (105 + i % 14) * 100 + 9, 260 + i % 10 * 160, 300 + i / 10 * 140});
    for (int unit = 301; unit <= 310; ++unit) city.armies[unit * 100 + player.faction] = 1000;
    for (int i = 0; i < 10; ++i) {
        player.officers.push_back(
            {.offiid = game.world.newId(), .cityid = city.cityid, .playerid = player.id});
        // Claims a block four cells wide that starts two cells to the right of the city. For i = 5
        // the offset is 2 + 1 + 600 = 603, one map row of 600 further on.
        game.claim(city.map, city.cell + 2 + i % 4 + i / 4 * 600, city);
    }
}

void makeVeteran(server::Game& game, server::Player& player, server::City&) {
    // The cities are counted anew in each round, so the loop ends once found has added enough.
    // Filling comes afterwards and so reaches the city the player already had as well.
    while (game.cities(player).size() < Cities)
        game.found(player, server::Game::Newcomers, game.freePlace(), 111, server::City::Town, "Town");
    for (server::City* city : game.cities(player)) fill(game, player, *city);
    player.tasks.clear();
    for (size_t i = 0; i < Quests; ++i) player.tasks.push_back(FirstQuest + int32_t(i));
    for (size_t i = 0; i < Entries; ++i)
        game.remember(
            player, {.uisi = player.id, .uicid = game.world.newId(), .uitype = server::Intel::PlunderReport});
}

} // namespace

int main() {
    Tour tour({});
    tour.enterGame();
    Shopper(tour).arrange(makeVeteran);
    hub().restartGame(false); // a log-in brings it all
    tour.takeUp();
    // The new ids borrow the records 0 to 32 in turn: quest 1000 copies record 1000 % 33 = 10.
    for (int32_t id = FirstQuest; id < FirstQuest + int(Quests); ++id) // copies, with all conditions
        QV7GameDataSys::GetInstance()->InsertGameTaskByID(id, *tables().GetGameTaskByID(id % 33));
    tour.goToCity();
    tour.run(21);
    UI_Quest& quests = *UI_Quest::getInstance();
    // A player who arrived only in part would make the work look cheaper than it is, so the
    // program stops with 1 instead of measuring.
    if (store().GetCityMap().size() < Cities || quests.currentTasks.size() < Quests ||
        store().GetIntelMap().size() < Entries)
        return std::puts("the player is smaller than he should be"), 1;

    tour.rig->drawAll();
    return bench::run({
        {"the work of a second that judges / a frame of the city", 0.1,
         [&] {
             HUD::getInstance()->Run(1);
             quests.questjudge();
         },
         [&] {
             tour.rig->step();
             glFinish();
         }},
    });
}
