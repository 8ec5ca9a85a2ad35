/*
 * Plays the item window by touches and compares what the server holds afterwards with what the
 * client shows. hold() swaps the player's goods for a single kind and opens the window on it; a
 * test then uses or sells and looks at the copy from onServer() and at self() and currentCity(),
 * which are the client's. A touch needs its answer awaited before the reading, through a message,
 * a reward or a pause.
 */
#include "Shopping.h"

#include "game/data/UserGrid.h"
#include "game/data/kinds.h"

using namespace testing;

namespace {

constexpr char Use[] = "ui_item:28/24/18/15/14", Sell[] = "ui_item:28/24/18/15/50",
               First[] = "ui_item:28/24/22/600";

int64_t piecesOf(const Player& player) {
    int64_t pieces = 0;
    for (const auto& [item, count] : player.items) pieces += count;
    return pieces;
}

struct Items : Shopping {
    // The only goods that the player has.
    void hold(int item, int count) {
        // An open window is closed first, since opening it anew is what shows the changed goods.
        if (tour.shows("ui_item")) ada.close();
        ada.arrange([=](Game&, Player& player, City&) { player.items = {{item, count}}; });
        ada.open(HUD::Items, "ui_item");
        tour.tap("ui_item:4079");
    }
};

} // namespace

TEST_F(Items, EachKindThatIsUsedHereHasItsEffect) {
    // One field serves three ways of waiting: these two, or else the number of the message to
    // come.
    enum { Silence = -1, RewardShows };
    const struct {
        const char* kind;
        int item, pieces, message;
        std::function<int64_t(const Player&)> measure;
        // What measure grows by: the box is 1 piece before and leaves 2, so 1. Oil is counted in
        // hundreds, so that the little the city makes meanwhile hardly shows, and of 130 pieces
        // used by the hundred 30 stay.
        int gain;
    } cases[] = {
        {"box", 300603, 1, RewardShows, piecesOf, 2 - 1},
        {"used up", 300601, 1, msg::ItemUsed, &Player::ofriend, 10},
        {"crate", 300503, 2, RewardShows, [](auto&) { return currentCity()->oil / 100; }, 20},
        {"letter", 300477, 1, Silence, [](auto& player) { return player.mails.size(); }, 1},
        {"by the hundred", 300602, 130, msg::Done, &Player::money, 100},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.kind);
        hold(each.item, each.pieces);
        const int64_t before = each.measure(onServer());
        tour.tap(Use);
        each.message == Silence       ? tour.run(0.6)
        : each.message == RewardShows ? ada.takeReward()
                                      : tour.hears(each.message);
        const Player after = onServer();
        EXPECT_EQ(each.measure(after) - before, each.gain);
        EXPECT_EQ(self().itemCounts, (std::map<int, int>(after.items.begin(), after.items.end())));
    }
    EXPECT_EQ(tour.text("ui_item:28/24/18/17"), "* 30");
    EXPECT_FALSE(dynamic_cast<eng::Button*>(tour.at(Use))->usable()) << "fewer than a hundred";

    for (int usedElsewhere : {300128, 300300, 300401}) {
        hold(usedElsewhere, 1);
        EXPECT_TRUE(tour.shows(Sell) && !tour.shows(Use)) << usedElsewhere;
    }
}

TEST_F(Items, AreSoldForGoldUpToTheLast) {
    hold(300402, 3);
    const int64_t gold = currentCity()->gold;
    ada.tapAndWait(Sell);
    // The amount ends at 3, as many as he has, for 500 each.
    for (const char* key : {"3000", "4000", "4000", "4000"}) tour.tap(std::string("ui_item:10000/") + key);
    EXPECT_EQ(tour.text("ui_item:10000/1000") + " " + tour.text("ui_item:10000/2000"), "3 1500");
    ada.tapAndWait("ui_item:10000/55", 1);
    EXPECT_FALSE(tour.rig->at(First) || tour.shows(Sell));
    ada.close();
    // The city's gold may change a little meanwhile, hence the leeway of 2.
    EXPECT_NEAR(currentCity()->gold, gold + 1500, 2);
}

TEST_F(Items, TheListOpensWhereThereIsSomethingAndStaysWhereASaleFoundIt) {
    constexpr char Detail[] = "ui_item:28/24/18/13";
    const auto nameOf = [](int id) { return tables().GetGameItemByID(id)->name; };
    const auto sell = [&] {
        ada.tapAndWait(Sell);
        ada.tapAndWait("ui_item:10000/55", 1);
    };
    std::map<int, int> goods;
    // Two of each, so that the first sale leaves one and the second empties the row.
    for (const auto& [id, each] : tables().All<GameItem>())
        if (each.type > item::Equipment && each.type != item::TransferOrder) goods[id] = 2;
    ada.arrange([&](Game&, Player& player, City&) { player.items = {goods.begin(), goods.end()}; });
    ada.open(HUD::Items, "ui_item");
    ASSERT_TRUE(tour.shows(First)) << "only goods are there";

    auto* list = View(tour.at("ui_item:28/24/22")).as<eng::ScrollView>();
    list->toBottom();
    tour.run(0.5);
    const eng::Point place = list->innerPos();
    // Rows follow the ids, as the map does. The last but one is chosen so that one more is there
    // to move up into its place.
    const int last = int(goods.size()) - 1, chosen = std::prev(goods.end(), 2)->first;
    tour.tap("ui_item:28/24/22/" + std::to_string(600 + last - 1));
    ASSERT_EQ(tour.text(Detail), nameOf(chosen));
    sell();
    EXPECT_EQ(tour.text(Detail), nameOf(chosen));
    EXPECT_EQ(list->innerPos(), place);
    sell();
    EXPECT_EQ(tour.text(Detail), nameOf(goods.rbegin()->first))
        << "what comes into the place of the last piece";
    EXPECT_NEAR(list->innerPos().y, place.y, 200);
    ada.close();

    // An item of another sort at hand makes the window open on a different list.
    ada.arrange([](Game&, Player& player, City&) { player.items[200151] = 1; });
    ada.open(HUD::Items, "ui_item");
    EXPECT_TRUE(tour.shows("ui_item:28/24/21/100"));
}

TEST_F(Items, TheTransferOrderLeadsToEuropeAtOnce) {
    hold(300206, 1);
    EXPECT_FALSE(tour.shows(Sell));
    // Set in the client alone, so the refusal hangs on this list; left in, it would stop the
    // second try too.
    self().troopIdList = {7};
    tour.tap(Use);
    tour.hears(msg::TroopsStillOut);
    self().troopIdList.clear();

    ada.tapAndWait(Use);
    tour.tap("ui_transferorder:6124/7000");
    tour.readBox();
    // The change of map goes through the loading screen, so the map is looked at after that has
    // closed.
    tour.opens("ui_loading");
    tour.closes("ui_loading");
    tour.run(1);
    EXPECT_TRUE(HUD::getInstance()->showsMap && tour.shows("ui_hud") && !tour.shows("ui_item"));
    EXPECT_EQ(self().capitalRegion, 1);
    tour.server.with("Ada", [](Game& game, Player& player) {
        const int home = game.city(player, player.uccid)->cell;
        EXPECT_EQ(currentCity()->cell(), home);
        EXPECT_EQ(store().GetUserGridByID(home)->ownerId, player.id);
        // 3001 is five rows of 600 and one cell more, so the 120 samples move through the columns
        // as well as the rows.
        for (int cell = 7; cell < 600 * 600; cell += 3001) { // all over the map
            const UserGrid& grid = *store().GetUserGridByID(cell);
            const server::Terrain::Cell& ground = game.terrain(Game::Europe)[cell];
            ASSERT_TRUE(grid.level == ground.level && grid.areaId == ground.area) << cell;
        }
    });
    EXPECT_FALSE(self().itemCounts.contains(300206));
}
