/*
 * Drives the group screens with hand-made clubs, requests and mails, and reads back the labels,
 * buttons and rows that come out. The fixture loads the game data and makes the player number 1
 * before each test; the tests then change the shared player data or open a screen, and look at
 * widgets by their path. The last test calls plain functions for titles, ages and the shop's
 * clock.
 */
#include "game/ui/group/UI_GroupShop.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/group/mail/mails.h"
#include "game/ui/group/old/UI_Draft.h"
#include "support/GroupPlayer.h"
#include "support/Shell.h"

#include <gtest/gtest.h>

namespace {

struct GroupScreens : testing::Test, Shell {
    GroupScreens() {
        QV7GameDataSys::GetInstance()->InitGameData();
        self().setPlayerID(1);
    }
};

} // namespace

// A request counts only beside the relation it fits: kind 4 turns a neutral card into an offer of
// alliance, while kind 3 changes nothing there but asks for peace in a war. The last two rows
// differ in the post alone: 7 keeps the words and loses the buttons.
TEST_F(GroupScreens, TheCardOffersWhatTheRelationAndThePostAllow) {
    constexpr int64_t Own = 5, Other = 6;
    const struct {
        int post;
        bool allied, atWar;
        int request;
        const char *relation, *buttons;
    } cases[] = {
        {1, false, false, 0, "Neutral", "156 157 "},
        {1, false, false, 3, "Neutral", "156 157 "},
        {1, false, false, 4, "Offers an alliance", "200 201 "},
        {1, true, false, 0, "Ally", "202 "},
        {1, false, true, 0, "Enemy", "158 "},
        {1, false, true, 3, "Asks for peace", "200 201 "},
        {7, false, true, 3, "Asks for peace", ""},
    };
    self().setPlayerClubID(Own);
    UserClub other;
    other.id = Other;
    for (const auto& each : cases) {
        // A new club for each case, or the allies and wars of the case before would still count.
        UserClub& own = *(self().heldClub = std::make_unique<UserClub>());
        own.members = {{.id = 1, .post = each.post}};
        if (each.allied) own.allyList = {Other};
        if (each.atWar) own.warList = {Other};
        own.invites = {{.id = 9, .inviterId = Other, .targetId = Own, .kind = each.request}};
        UI_Groupinfo::getInstance()->showgroupmenubyid(Other); // over the one before
        UI_Groupinfo::getInstance()->loadgroupmenu(other);
        std::string buttons;
        for (const char* tag : {"156", "157", "158", "200", "201", "202"})
            if (shows(std::string("ui_gdinfo:166/163/") + tag)) buttons += tag + std::string(" ");
        EXPECT_EQ(text("ui_gdinfo:166/163/1"), each.relation);
        EXPECT_EQ(buttons, each.buttons) << each.relation;
    }
    self().heldClub->invites.push_back({.id = 10, .inviterId = Own, .targetId = Other, .kind = 4});
    // The answer is the id of the own club's request to the other one. A request of kind 3 is on
    // the list too, but it runs the other way, so it gives 0.
    EXPECT_EQ(UI_Groupinfo::getInstance()->isInInvite(4), 10);
    EXPECT_EQ(UI_Groupinfo::getInstance()->isInInvite(3), 0) << "that request is theirs";
    tap("ui_gdinfo:166/4063");
    EXPECT_FALSE(shows("ui_gdinfo"));
}

TEST_F(GroupScreens, TwentyRowsShowAListOfAnyLengthWhereverItIsScrolledTo) {
    constexpr float Pitch = 80;
    UI_Draft* draft = UI_Draft::getInstance();
    draft->initdata();
    draft->showDraft();
    auto* list = dynamic_cast<eng::ScrollView*>(at("ui_xinxiu:108/59/58"));
    const size_t widgets = list->children().size();
    // Answers the name on the row at this distance below the list's upper edge. y runs upwards and
    // the content moves inside the view, hence the height and the scroll offset. A row covers 80,
    // from 8 below its position to 72 above, without the upper end, so a point on a border belongs
    // to one row.
    const auto nameAt = [&](float belowTheTop) -> std::string {
        const float y = list->size().h - belowTheTop - list->innerPos().y;
        for (int slot = 200; slot < 220; ++slot)
            if (const View row = View(list)[slot];
                row.shown() && row->pos().y - 8 <= y && y < row->pos().y + 72)
                return row[52].as<eng::Label>()->text();
        return "a gap";
    };
    list->grab();
    int topmost = 0;
    // These steps lead to rows 0, 12, 13, 22, 40, 29, 28, 0, 40 and 0; the leaps of 28 and 40 are
    // longer than all twenty slots together.
    for (int rows : {0, 12, 1, 9, 18, -11, -1, -28, 40, -40}) {
        list->drag({0, Pitch * float(rows)});
        topmost += rows;
        for (int row = 0; row < 7; ++row)
            EXPECT_EQ(nameAt(Pitch * (float(row) + 0.5f)), "Name_" + std::to_string(topmost + row));
    }
    EXPECT_EQ(list->children().size(), widgets);
}

// A notice needs a number as type and a string as target; other content is shown as it stands. The
// %s%n must come out letter for letter, which it would not if the target were used as a format.
TEST_F(GroupScreens, ANoticeIsPutIntoWordsOnlyWhenItIsOne) {
    const std::pair<const char*, const char*> notices[] = {
        {R"({"type":1,"target":"%s%n"})", "We are at war with %s%n."},
        {R"({"type":4,"target":"Owls"})", "Owls"},
        {R"({"type":"1","target":"Owls"})", nullptr},
        {R"({"type":1,"target":[]})", nullptr},
        {"[1]", nullptr},
        {"7", nullptr},
        {"plain words", nullptr},
    };
    UI_SocialInfo::getInstance()->showSocialInfo(UI_SocialInfo::MailTab, 1);
    const std::string letter = "ui_mail:4441/4621/132";
    for (const auto& [content, shown] : notices) {
        UserMail mail;
        mail.kind = mails::GroupNotice;
        mail.content = content;
        mails::show(at(letter), mail, mails::PlainPaper);
        EXPECT_EQ(text(letter + "/4951/5247/5248"), shown ? shown : content);
    }
}

// The 3 in front of 2203 becomes the number before the title. An age changes its unit only past
// the full hour: 3600 seconds are still 60 minutes, 3601 are 1h.
TEST_F(GroupScreens, TitlesAgesAndTheShopsClockReadRight) {
    EXPECT_EQ(groupTitleText(32203), "No.3 Brigade");
    EXPECT_EQ(groupTitleText(2203), "Brigade");
    EXPECT_EQ(groupTitleText(-7), "-");
    for (const auto& [seconds, words] :
         {std::pair(-5, "1 min ago"), {3600, "60 min ago"}, {3601, "1h ago"}, {86401, "1d ago"}})
        EXPECT_EQ(ageText(seconds), words);
    // The count runs to 20:59:59, so that second gives 0 and the next one 24 * 3600 - 1 = 86399.
    const auto left = [](int hour, int minute, int second) {
        tm now{};
        std::tie(now.tm_hour, now.tm_min, now.tm_sec) = std::tie(hour, minute, second);
        return UI_GroupShop::secondsToRefresh(now);
    };
    EXPECT_EQ(left(20, 59, 59), 0);
    EXPECT_EQ(left(21, 0, 0), 86399);
    EXPECT_EQ(left(8, 30, 0), 12 * 3600 + 29 * 60 + 59);
}
