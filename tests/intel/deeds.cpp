/*
 * Sends out a spying, a plunder, a transport and a practice, then opens the reports in the list
 * and checks one value in each. Front, OfficerPlayer and IntelPlayer share one tour, so they act
 * on the same game one after the other.
 */
#include "game/data/vocabulary.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "support/Front.h"
#include "support/IntelPlayer.h"
#include "support/OfficerPlayer.h"

#include <gmock/gmock.h>

TEST(Deeds, DoneByTouchesComeBackAsReports) {
    Tour tour({.home = "", .pictures = "", .peopled = false});
    Front ada(tour);
    ada.send(ada.strangers, tool::Spy, {{Scouts, 3}});
    ada.send(ada.enemys, tool::Rob, {{Tanks, 50}});

    ada.use(ada.friends, tool::Transport);
    ada.choose(Rifles, 300);
    tour.tap("march_menu:50002/12");
    tour.enterNumber("march_add_resource:10000/4/50/4", 5000);
    tour.tap("march_add_resource:10000/200");
    ada.confirm();
    tour.closes("march_menu");

    OfficerPlayer staff(tour);
    ada.use(ada.site, tool::Practice);
    staff.tap(OfficerPlayer::Practice + "3000/200");
    staff.pick(0);
    const int64_t diamonds = self().getPlayerMoney();
    // Without diamonds the first tap on 8000 leads to a warning with a way to the mall. The true
    // sum is put back before the second tap, which goes on to the payment.
    self().setPlayerMoney(0);
    staff.tap(OfficerPlayer::Practice + "8000");
    tour.tap("ui_questwarning:4111/5218/12/4816/82"); // the mall would help
    self().setPlayerMoney(diamonds);
    staff.tap(OfficerPlayer::Practice + "8000");
    staff.payDiamonds();
    tour.closes("ui_practice");
    tour.leave(500);
    UI_Warning::getInstance()->closemenu();

    IntelPlayer reader(tour);
    // By report title: the label to read, and a pattern that its whole text must match. 5000 is
    // the load entered above; the practice's number only has to be above zero.
    const std::map<std::string, std::pair<std::string, std::string>> pages = {
        {"Spying", {"ui_fightreport:3000/3005/100001/20000/1", "Cy"}},
        {"Plunder report", {"ui_fightreport:3000/3005/100001/10000/1000/0/2", "50"}},
        {"Transport report", {"ui_transportreport:5000/3005/100002/10000/5", "5000"}},
        {"Practice report", {"UI_PraticeReport:5000/3005/100001/5", "[1-9][0-9]*"}}};
    reader.openMenu(IntelPlayer::Reports);
    std::set<std::string> read;
    for (int row = 0; row < reader.rowCount(); ++row) {
        const auto page = pages.find(tour.text(IntelPlayer::row(row) + "/6"));
        ASSERT_NE(page, pages.end());
        reader.openRow(row);
        EXPECT_THAT(tour.text(page->second.first), testing::MatchesRegex(page->second.second)) << page->first;
        reader.back();
        read.insert(page->first);
    }
    // A set counts two reports of one title once, so equal sizes mean that each of the four titles
    // has come.
    EXPECT_EQ(read.size(), pages.size());
}
