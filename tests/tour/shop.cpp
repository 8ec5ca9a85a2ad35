/*
 * Takes a shopper through quests, events, shops and goods, to see the pages both bare and crowded.
 * arrange changes the player on the server, while multiply and the const_casts change the game's
 * tables in place, and nothing here restores those. The usual round is to close a page, change
 * what lies behind it and open it again. The areas for events and shops spoil their tables last,
 * since their earlier steps need them.
 */
#include "support/Shopper.h"

#include "game/net/CMainLoop.h"
#include "game/ui/shop/UI_GoldShop.h"
#include "game/ui/shop/UI_Pay.h"
#include "host/DesktopHost.h"

using server::City, server::Game, server::Player;

// More records than the tables have: copies of those that `like` names in turn, under the ids from `first`
// on.
template<class Record> static void multiply(void (QV7GameDataSys::*insert)(int32_t, Record),
                                            int32_t Record::*id, int first, int count,
                                            const std::vector<int>& like) {
    // With eight ids in `like`, i = 8 starts again at like[0], and a count of 60 gives the ids
    // first to first + 59. An empty `like` would divide by zero, and an id that isn't in the table
    // makes at() throw.
    for (int i = 0; i < count; ++i) {
        Record copy = tables().All<Record>().at(like[size_t(i) % like.size()]);
        // The record's own id has to match the key it is inserted under, so both are first + i.
        copy.*id = first + i;
        (QV7GameDataSys::GetInstance()->*insert)(first + i, copy);
    }
}

static const Area quests("quests", 45, [](Tour& tour) {
    Shopper ada(tour);
    ada.open(HUD::Quests, "ui_renwu");
    tour.shot("first-quest");
    ada.tapAndWait("ui_renwu:3");
    tour.shot("no-quests");
    ada.tapAndWait("ui_renwu:1", 1.3);
    tour.shot("every-day");
    ada.close();

    multiply(&QV7GameDataSys::InsertGameTaskByID, &GameTask::TaskID, 1000, 60, {137, 4, 1, 6, 9, 7, 8, 13});
    ada.arrange([](Game&, Player& player, City& city) {
        city.armies[30101] = 50;
        // The same 60 ids, 1000 to 1059, that multiply has just put into the table; one beyond
        // them would name a quest it didn't add.
        for (int i = 0; i < 60; ++i) player.tasks.push_back(1000 + i);
    });
    ada.open(HUD::Quests, "ui_renwu");
    tour.run(0.5);
    tour.shot("sixty-quests");
    ada.close();

    ada.open(HUD::Overlord, "ui_bawang");
    tour.run(1);
    tour.shot("no-mission-done");
    ada.close();
    ada.arrange([](Game&, Player& player, City&) {
        // Seven missions are done and six paid, so the seventh is the one whose reward waits, and
        // the one tapped as 10007 below.
        player.missionsDone = {1, 2, 3, 4, 5, 6, 7};
        player.missionsPaid = {1, 2, 3, 4, 5, 6};
    });
    ada.open(HUD::Overlord, "ui_bawang");
    tour.shot("a-mission-waits");
    ada.tapAndWait("ui_bawang:100000/10007");
    tour.shot("mission");
    ada.tapAndWait("ui_bawang:22222/4000/10", 1.2);
    tour.shot("mission-lights-up");
    ada.close();
});

static const Area events("events", 46, [](Tour& tour) {
    Shopper ada(tour);
    ada.arrange([](Game& game, Player& player, City&) {
        game.world.bulletins.clear();
        player.did(server::Deed::BattleWon, 4);
        player.did(server::Deed::LandConquered, 2);
    });
    hub().DoRefreshNotice();
    ada.open(HUD::Events, "ui_huodong");
    tour.shot("events");
    ada.tapAndWait("ui_huodong:60000/20", 2);
    tour.shot("tasks");
    tour.tap("ui_huodong:5757/20000/9001");
    ada.tapAndWait("ui_huodong:6");
    tour.shot("no-notices");
    ada.close();

    ada.arrange([](Game& game, Player&, City&) {
        std::string words;
        for (int i = 0; i < 9; ++i) {
            // The text grows with each round, so the notices run from one sentence to nine. Each
            // goes in at the front with an earlier time, which puts the oldest first: the ninth is
            // dated 8 * 3600000 before now.
            words += "The convoy from the coast is late again, and the rails to the east are under water. ";
            game.world.bulletins.insert(game.world.bulletins.begin(),
                                        {"Order of the day No. " + std::to_string(i + 1), words,
                                         "High Command", game.now() - i * 3600'000});
        }
    });
    hub().DoRefreshNotice();
    tour.run(1.5);
    ada.open(HUD::Notice, "ui_Notice");
    tour.shot("a-new-notice");
    for (int i = 0; i < 9; ++i) tour.tap("ui_Notice:30000/50");
    ada.open(HUD::Events, "ui_huodong");
    ada.tapAndWait("ui_huodong:6");
    tour.shot("notices");
    ada.close();

    // The dates are overwritten in the game's table and not put back, so no step that needs a
    // running event can follow in this area.
    for (const auto& [id, event] : tables().All<GameEvent>()) const_cast<GameEvent&>(event).enddate = 1;
    ada.open(HUD::Events, "ui_huodong");
    tour.shot("no-events");
    ada.close();
});

static const Area shops("shops", 47, [](Tour& tour) {
    Shopper ada(tour);
    offerDesktopHost();
    ada.open(HUD::Mall, "ui_shangcheng");
    tour.shot("diamonds");
    ada.tapAndWait("ui_shangcheng:10000/1000/30/5");
    tour.shot("a-pack");
    tour.tap("ui_shangcheng:30000/6");
    ada.tapAndWait("ui_shangcheng:3");
    tour.shot("goods");
    ada.tapAndWait("ui_shangcheng:10000/1000/80/5");
    tour.tap("ui_shangcheng:30000/4");
    tour.shot("ninety-nine");
    tour.tap("ui_shangcheng:30000/6");
    ada.close();

    ada.open(HUD::MonthCard, "ui_monthcard");
    tour.shot("month-card");
    tour.tap("ui_monthcard:10000/6000");
    tour.readBox();
    tour.run(0.6);
    tour.shot("month-card-runs");
    tour.tap("ui_monthcard:6000");

    UI_GoldShop::getInstance()->showmenu();
    tour.run(0.6);
    tour.shot("no-quartermaster");
    ada.close();
    ada.arrange([](Game& game, Player&, City& city) {
        city.blist.push_back({game.world.newId(), 10607, 760, 700});
    });
    UI_GoldShop::getInstance()->showmenu();
    tour.run(0.6);
    // The slot is changed on the server after the menu has had time to load, so the client has to
    // ask again through DoGetGoldShopInfo before the picture.
    tour.server.with("Ada", [](Game&, Player& player) { player.shop.sl[1].skn = 0; });
    hub().DoGetGoldShopInfo();
    tour.run(0.6);
    tour.shot("quartermaster");
    ada.tapAndWait("ui_junbeisuo:60000/1000/30001");
    tour.shot("a-slot");
    tour.tap("ui_junbeisuo:10000/6");
    ada.close();

    UI_Pay::getInstance()->showpaymenu();
    tour.run(0.3);
    tour.shot("recharge");
    ada.tapAndWait("ui_chongzhi:3");
    tour.shot("cards");
    ada.tapAndWait("ui_vip:90001/5");
    tour.shot("privileges");
    tour.tap("ui_vip:20000/1");
    tour.tap("ui_chongzhi:4");
    tour.opens("ui_shangcheng");
    ada.close();

    // Clearing this table is meant to bare the mall, the recharge page and the cards together, so
    // it waits until they have been seen full.
    const_cast<std::map<int32_t, GameEmall>&>(tables().All<GameEmall>()).clear();
    ada.open(HUD::Mall, "ui_shangcheng");
    tour.shot("no-diamonds");
    ada.tapAndWait("ui_shangcheng:3");
    tour.shot("no-offers");
    ada.close();
    UI_Pay::getInstance()->showpaymenu();
    tour.run(0.3);
    tour.shot("no-recharge");
    ada.tapAndWait("ui_chongzhi:3");
    tour.shot("no-cards");
    ada.close();
});

static const Area items("items", 48, [](Tour& tour) {
    Shopper ada(tour);
    ada.open(HUD::Items, "ui_item");
    tour.shot("no-equipment");
    ada.tapAndWait("ui_item:4079");
    tour.shot("first-goods");
    ada.close();
    ada.arrange([](Game&, Player& player, City&) { player.items.clear(); });
    ada.open(HUD::Items, "ui_item");
    ada.tapAndWait("ui_item:4079");
    tour.shot("no-goods");
    ada.close();

    std::vector<int> equipment, goods;
    // Both lists are gathered before multiply adds to this same table, so they hold none of the
    // copies and nothing is inserted during the loop.
    for (const auto& [id, item] : tables().All<GameItem>())
        (item.type == 2 ? equipment : goods).push_back(id);
    // Equipment takes 400000 to 400499 and goods 400500 to 400999: together the thousand ids
    // handed to the player below, in amounts of 1, 2, 3, 4 and then 1 again.
    multiply(&QV7GameDataSys::InsertGameItemByID, &GameItem::id, 400000, 500, equipment);
    multiply(&QV7GameDataSys::InsertGameItemByID, &GameItem::id, 400500, 500, goods);
    ada.arrange([](Game&, Player& player, City&) {
        player.items = {{300206, 1}, {300401, 5}};
        for (int i = 0; i < 1000; ++i) player.items[400000 + i] = 1 + i % 4;
    });
    ada.open(HUD::Items, "ui_item");
    ada.tapAndWait("ui_item:28/24/21/102");
    tour.shot("equipment");
    ada.tapAndWait("ui_item:4079");
    ada.tapAndWait("ui_item:28/24/22/617");
    tour.shot("goods");
    ada.tapAndWait("ui_item:28/24/18/15/50");
    tour.tap("ui_item:10000/4000");
    tour.shot("selling");
    tour.tap("ui_item:10000/56");

    // No item of the table is of the kind that opens this panel, and that kind's button is hidden.
    const_cast<GameItem*>(tables().GetGameItemByID(400500))->type = 8;
    // Goods rows start at 600: the transfer order, then 300401, then 400500, the first of the
    // copied goods, whose type was just changed.
    tour.tap("ui_item:28/24/22/602");
    tour.at("ui_item:28/24/18/15/14")->setVisible(true);
    // The panel gets an extra city to work with, which is added only in the client; it is taken
    // out again below before the real transfer.
    self().cityList.push_back({.id = 1, .x = 312, .y = 288});
    tour.tap("ui_item:28/24/18/15/14");
    tour.tap("ui_qiancheng:5000/5181");
    tour.shot("moving-a-city");
    self().cityList.pop_back();
    tour.tap("ui_qiancheng:5000/4835");

    tour.tap("ui_item:28/24/22/600"); // the transfer order
    ada.tapAndWait("ui_item:28/24/18/15/14");
    tour.shot("leaving");
    tour.tap("ui_transferorder:6124/7000");
    tour.readBox();
    tour.run(3);
    tour.until([] { return self().wildGridList.size() == 8; }, "the lands round the city are counted");
    tour.shot("europe");
});

// The lessons that lead from the first finished quest to the tasks of the day.
static const Area lessons("quest-lessons", 49, [](Tour& tour) {
    // These steps are erased from the player's record on the server before the restart and looked
    // up in the client at the end, so both loops must use the same list.
    constexpr int Steps[] = {4, 5, 54, 71, 55, 56};
    Shopper ada(tour);
    ada.arrange([&](Game& game, Player& player, City& city) {
        city.blist.push_back({game.world.newId(), 10201, 760, 700});
        for (int step : Steps) player.hinfo.erase(step);
    });
    // The client has to start again to learn of the erased steps and the new building.
    hub().restartGame(false);
    tour.takeUp();
    const auto readOn = [&] {
        tour.rig->tap({960, 880});
        tour.run(1);
    };
    readOn(); // he is sent to the quests again
    ada.open(HUD::Quests, "ui_renwu");
    tour.shot("a-reward-waits");
    readOn();
    readOn();
    tour.shot("collect-it");
    tour.tap("ui_renwu:4434/4446/4494");
    ada.takeReward();
    tour.shot("to-the-days-tasks");
    ada.tapAndWait("ui_renwu:1", 1);
    tour.shot("come-back-often");
    readOn();
    for (int step : Steps)
        if (!self().checkHelpInfo(step)) tour.fail("step " + std::to_string(step) + " isn't done");
});
