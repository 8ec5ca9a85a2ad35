// What a page shows stays true while it is open, and what the player has done there stays his.
#include "engine/engine.h"
#include "game/data/vocabulary.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/PopUp.h"
#include "game/ui/kit/order.h"
#include "game/ui/march/UI_BuildCity.h"
#include "support/CityPlayer.h"
#include "support/Governor.h"

#include <gtest/gtest.h>

using namespace server;

namespace {

// A test opens a page or menu, changes the city at the server or lets time pass, and reads the
// same widgets again without opening them anew. What the player chose, typed or scrolled to has to
// outlive the change.
class Meanwhile : public testing::Test {
protected:
    void TearDown() override {
        tour.shot("end");
        EXPECT_EQ(tour.faults(), 0);
    }
    eng::ScrollView& list(const std::string& place) {
        return dynamic_cast<eng::ScrollView&>(*tour.at(place));
    }
    // The page asks for nothing: this is the answer to another question.
    void give(Governor& ada, double steel) {
        // The steel changes at the server alone, so the page can learn of it only through the
        // refresh; the time run afterwards lets the answer arrive.
        ada.atServer([=](Game&, Player&, City& city) { city.stock.steel = steel; });
        refreshCity(section::CityState);
        tour.run(1.5);
    }

    Tour tour{{.home = "", .pictures = "", .speed = 1}};
};

} // namespace

TEST_F(Meanwhile, TheStoresFillUntilAUnitCanBePaidFor) {
    struct Case {
        HUD::Control button;
        std::string page, unit;
    };
    Governor ada(tour);
    for (const auto& [button, page, unit] :
         {Case{HUD::ArmyFactory, "ui_armsfactory:31000/", "30401"}, {HUD::Wall, "ui_wall:31000/", "31601"}}) {
        SCOPED_TRACE(page);
        const std::string train = page + "8", count = page + "20000/1", most = page + "20000/4",
                          slider = page + "20000/5";
        // The half unit on top keeps the stock away from the edge between two counts: steelFor(10)
        // pays for ten and not eleven, even if a little steel is made meanwhile, and steelFor(0)
        // is too little for one.
        const auto steelFor = [&](int units) {
            return tables().GetGameArmyByID(std::stoi(unit))->bcsteel * (units + 0.5);
        };
        give(ada, steelFor(0));
        ada.enter(button);
        ada.tap(page + "2000/" + unit + "/1");
        EXPECT_FALSE(tour.shows(train));
        EXPECT_EQ(tour.text(count) + tour.text(most), "0/0");
        EXPECT_EQ(tour.at(page + "20000/100/3")->color(), TextColor) << "the steel that is missing";
        // The city's own output makes up the missing half, so the count goes from 0 to 1 and the
        // button to train appears without a touch.
        ada.wait(900);
        EXPECT_TRUE(tour.shows(train));
        EXPECT_EQ(tour.text(count), "1");

        // Seven of ten are typed. Steel for four cuts the count to 4, and steel for twenty brings
        // back 7, so the page must keep the typed number apart from the one it can show.
        give(ada, steelFor(10));
        tour.enterNumber(page + "20000/6", 7);
        give(ada, steelFor(4));
        EXPECT_EQ(tour.text(count) + tour.text(most), "4/4");
        give(ada, steelFor(20));
        EXPECT_EQ(tour.text(count) + tour.text(most), "7/20") << "as he typed";

        const eng::Widget* bar = tour.at(slider);
        // The middle of the bar stands for 10 of 20. If the end of the scale moved to 40 under the
        // finger, the same place would mean 20, so the new maximum has to wait until the finger is
        // lifted.
        tour.rig->down(0, eng::inView(bar->toWorld({bar->size().w / 2, bar->size().h / 2})));
        give(ada, steelFor(40));
        EXPECT_EQ(tour.text(count) + tour.text(most), "10/20") << "his finger is on it";
        tour.rig->up(0);
        tour.run(1.5);
        EXPECT_EQ(tour.text(count) + tour.text(most), "10/40");
        ada.leave();
    }
}

TEST_F(Meanwhile, WhatANewBuildingNeedsIsMet) {
    // Whatever has an id from 10300 to 10399 is removed, so that 10301 can be built anew and is a
    // need still unmet when the menu opens.
    Governor ada(tour, [](Game&, Player&, City& city) {
        std::erase_if(city.blist, [](const Building& building) { return building.bid / 100 == 103; });
    });
    CityPlayer builder(tour);
    const std::string menu = "ui_buildmenu:1000", factory = menu + "/10501";
    const auto colors = [&] { // of what it needs and costs
        std::vector<eng::Color> all;
        // Hidden cells are skipped, so the colours can be compared as a plain list in the order of
        // the children.
        for (eng::Node* cell : tour.at(factory + "/100")->children())
            if (cell->visible()) all.push_back(cell->child(1)->color());
        return all;
    };
    const eng::Color red = ShortColor, green = EnoughColor;
    builder.build(2, 10301, CityPlayer::lot(13));
    give(ada, 0);
    tour.tap("ui_hud:2100");
    tour.tap("ui_buildmenu:2");
    tour.run(1);
    // Scrolled to its end, the list also has a position to lose: the x read below must be the same
    // after the update.
    list(menu).toRight();
    tour.run(0.1);
    EXPECT_EQ(colors(), (std::vector{red, green, red, green, green}));
    const View seen = tour.at(factory);
    const eng::Point place = seen->worldPos();
    tour.until([&] { return builder.stands(10301); }, "the headquarters stand", 60);
    give(ada, 5000);
    EXPECT_EQ(colors(), (std::vector(5, green)));
    // The handle must still hold the same widget, which shows that the cells were coloured anew in
    // place and not built again.
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->worldPos().x, place.x);
}

TEST_F(Meanwhile, APriceCanBePaid) {
    Governor ada(tour);
    CityPlayer builder(tour);
    const auto upgrade = [&] {
        builder.tap(CityPlayer::lot(3));
        builder.useTool(HUD::UpgradeTool);
    };
    const auto found = [] { UI_BuildCity::getInstance()->showmenu(city::Town, currentCity()->cell() + 5); };
    // Both pages are opened with no steel in store, so the price starts out short and has to
    // change colour while the page stands open.
    for (const auto& [open, steel] :
         {std::pair<std::function<void()>, std::string>{upgrade, "ui_accelerator:10000/1000/100/4/101"},
          {found, "ui_Buildcity:40000/30000/200/10"}}) {
        SCOPED_TRACE(steel);
        give(ada, 0);
        open();
        tour.run(1);
        EXPECT_EQ(tour.at(steel)->color(), ShortColor);
        give(ada, 180'000);
        EXPECT_EQ(tour.at(steel)->color(), EnoughColor);
        OpenPopUps::closeAll();
    }
}

TEST_F(Meanwhile, AFactoryGrowsAndAnotherIsReady) {
    Governor ada(tour);
    CityPlayer builder(tour);
    const std::string page = "ui_armsfactory:31000/", others = page + "3000/";
    // Two works run side by side: a factory grows from level 2 to 3, and another is built that has
    // no row yet. Both must reach the open list.
    builder.upgrade(CityPlayer::lot(1));
    builder.build(2, 10501, CityPlayer::lot(13));
    ada.enter(HUD::ArmyFactory);
    tour.tap(page + "3");
    EXPECT_EQ(tour.text(others + "1/4"), "Lv.2");
    ada.wait(7200);
    EXPECT_EQ(tour.text(others + "1/4"), "Lv.3");
    EXPECT_EQ(tour.text(others + "3/4"), "Lv.1");
}

TEST_F(Meanwhile, TheTechnologyCentreGrowsAndOpensAColumn) {
    Governor ada(tour);
    CityPlayer builder(tour);
    const std::string panel = "TechCenter_1:10000/", list = panel + "1000", order = panel + "3000/400";
    builder.upgrade(CityPlayer::lot(3));
    tour.run(1);
    ada.enter(HUD::TechCenter);
    // The local string hides the method of the same name, hence this->.
    this->list(list).toPercent(20);
    tour.run(0.1);
    tour.tap(list + "/10000/2030305");
    // Taken after the technology is chosen, so that what is compared at the end is the effect of
    // the new level alone.
    const float place = this->list(list).innerPos().x;
    EXPECT_FALSE(tour.shows(order));
    EXPECT_EQ(tour.text(list + "/40000/5"), "Lv.5 locked");
    UI_Info::getInstance()->showinfo(UI_Info::Production);
    ada.wait(7200);
    EXPECT_TRUE(tour.shows("ui_info")) << "a pop-up stays open";
    EXPECT_EQ(tour.text(panel + "1"), "Lv.5");
    EXPECT_EQ(tour.text(list + "/40000/5"), "Lv.5 open");
    EXPECT_TRUE(tour.shows(order)) << "for what he had chosen";
    EXPECT_EQ(this->list(list).innerPos().x, place);
}
