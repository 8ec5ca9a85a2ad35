/*
 * Plays both ends of the chat and the mail: the game is tapped as Ada, while each Fellow is a bare
 * client that speaks, writes and reports what it heard. Expected texts are looked up by row, so a
 * message added or dropped early in a talk shifts the rows checked later. The chat steps share one
 * session and hand on their state, such as an open card, a private talk or a newly made group, and
 * have to run in the order given at the end. The mail steps likewise go on from one another.
 */
#include "game/net/CMainLoop.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/kit/View.h"
#include "support/GroupPlayer.h"
#include "support/OfficerPlayer.h"

// The chat bar, the three channels, and mail, with a second player on the other end.

namespace {

// Group is 3 and Private 4, counted on from World.
enum Channel { World = 2, Group, Private };
// Pages is built from Chat, so Chat has to stay in front of it in this declaration.
const std::string Chat = "ui_mail:4441/4620/", Pages = Chat + "4669/", Mail = "ui_mail:4441/4621/";

// Sends without waiting for an answer. The caller checks what became of the words, with
// expectHeard or tour.hears.
void write(Tour& tour, const std::string& words) {
    tour.type(Chat + "4511/4513/4514", words);
    tour.tap(Chat + "4511/3");
}

void expectHeard(Tour& tour, Fellow& fellow, const std::string& words) {
    tour.run(0.3);
    if (!fellow.heard(words)) tour.fail(fellow.nick + " didn't hear " + words);
}

void talkToTheWorld(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    // Two more speakers bring in Chinese and Arabic, the latter written from right to left, so
    // that nicks and lines in other scripts get into the picture.
    Fellow li(tour.server, "李明"), samir(tour.server, "سمير");
    tour.tap("ui_chat:4566");
    ada.look("silence");
    // The refusal can be had only while Ada has no group, hence before comeBack makes one.
    tour.tap("ui_mail:4596/67");
    tour.hears(msg::NoGroup);
    penrow.say(World, "Convoy leaves Plymouth at nine, who rides along?");
    // The short waits keep the three speakers in order. Rows count from 100000: Penrow is 100000,
    // Li 100001 and Samir 100002, which is the row read below.
    tour.run(0.3);
    li.say(World, "我们九点从普利茅斯出发，谁一起来？");
    tour.run(0.3);
    samir.say(World, "القافلة تغادر في التاسعة، من يأتي معنا؟");
    ada.reads(Pages + "4672/1219/100002/4513", "سمير");
    write(tour, "I do, with forty trucks.");
    expectHeard(tour, penrow, "I do, with forty trucks.");
    // Sent right after the line before, so it is refused and takes up no row. Ada's first line is
    // 100003.
    write(tour, "And again");
    tour.hears(msg::SpeakLater);
    // Placeholders, a line break that imitates another speaker, and 250 wide letters, to show how
    // the list copes with them. This becomes row 100004.
    penrow.say(World, "%s %n\nAda: I surrender " + std::string(250, 'W'));
    // Words that start with [SHR] carry a record, and row 100005 has to show its description
    // instead of the raw text.
    penrow.say(World, R"([SHR]{"id":0,"type":1,"description":"Penrow VS Marlow"})");
    ada.reads(Pages + "4672/1219/100005/4514", "Penrow VS Marlow");
    ada.look("world");
    tour.tap(Pages + "4672/1219/100005/4514"); // leads nowhere
    tour.tap(Pages + "4672/1219/100000");
    ada.reads("ui_plinfo:4943/43", "Penrow");
    ada.look("player");
}

void talkInPrivate(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    // Goes on from Penrow's card, which talkToTheWorld left open.
    tour.tap("ui_plinfo:4943/25");
    write(tour, "Which road?");
    expectHeard(tour, penrow, "Which road?");
    penrow.say(Private, "The coast road.", "Ada");
    ada.reads(Pages + "4874/4518/100001/4514", "The coast road.");
    Fellow marlow(tour.server, "Marlow");
    marlow.say(Private, "Need any oil?", "Ada");
    // Marlow writes while Penrow's talk is open, so the news has to be marked on the other talk in
    // the list.
    tour.until([&] { return tour.shows(Pages + "4874/4875/100001/4877"); }, "the other talk has news");
    ada.look("private");
    tour.type(Pages + "4874/4513/4514", "Nobody");
    tour.expect(R"("CMD_ID":28)");
    // Nobody has that nick, so the server refuses. The box is looked at after the refusal has been
    // heard, as that is when the words have to be back in it for another try.
    write(tour, "Is anybody there?");
    ada.look("unknown-nick");
    tour.hears(msg::Failed);
    if (View(tour.at(Chat + "4511/4513/4514")).as<eng::EditBox>()->text() != "Is anybody there?")
        tour.fail("the refused words didn't come back");
    tour.tap(Pages + "4874/4875/100001");
    tour.tap(Pages + "4874/4518/100000/4513"); // his nick empties the box
    tour.tap(Chat + "4511/3");
    tour.hears(msg::WriteSomething);
    // Closes Marlow's talk and leaves Penrow's as the one at 100000, which comeBack taps.
    tour.tap(Pages + "4874/8");
    tour.closes(Pages + "4874/4875/100001");
    tour.closeFrame();

    penrow.say(World, "Convoy leaves Plymouth at nine, who rides along?");
    penrow.say(Private, "Are you coming?", "Ada");
    tour.run(3);
    tour.tap("ui_chat:5367");
    tour.opens("ui_mapmove");
    tour.tap("ui_mapmove:10000/4");
    ada.look("bar");
}

void comeBack(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    // While the connection rests, a private line arrives and a group is made. After resume the
    // client has to catch up on both.
    hub().pause();
    tour.run(0.5);
    penrow.say(Private, "Where are you?", "Ada");
    GroupPlayer::makeGroup(tour.server, "Anvils", {"Penrow", "Ada"});
    tour.run(0.5);
    hub().resume();
    tour.run(3);
    tour.tap("ui_chat:5366");
    tour.tap(Pages + "4874/4875/100000");
    // The talk held "Which road?", "The coast road." and "Are you coming?" at 100000 to 100002.
    // The missed line must follow at 100003; a forgotten history would give it a lower number.
    ada.reads(Pages + "4874/4518/100003/4514", "Where are you?"); // after what she knew
    tour.closeFrame();
}

void talkInTheGroup(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    // The notice is set before Ada opens the group, where ui_guild_new is then expected.
    penrow.get(cmd::ClubOP,
               object({{"cop", 6}, {"copd", "We hold"}, {"copb", "Muster at the bridge on Sunday."}}));
    ada.openGroup();
    tour.opens("ui_guild_new");
    tour.closeFrame();
    tour.tap("ui_chat:4566");
    tour.tap("ui_mail:4596/67");
    write(tour, "Reporting for duty.");
    expectHeard(tour, penrow, "Reporting for duty.");
    penrow.say(Group, "Welcome aboard.");
    ada.reads(Pages + "4668/1121/100001/4514", "Welcome aboard.");
    ada.look("group");
    // Empties the group's page; the first row has to go.
    tour.tap(Pages + "4668/1128");
    tour.closes(Pages + "4668/1121/100000");
    tour.closeFrame();
}

// A round of wine in the club is told to everybody.
void raiseAGlass(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    OfficerPlayer guest(tour);
    guest.build(3, 5);
    // The money is given on the server before the club opens, so that the round can be paid for.
    guest.change([](server::Game&, server::Player& player) { player.bmoney = 30000; });
    guest.openClub();
    guest.tap(OfficerPlayer::Bar + "3959");
    guest.tap(OfficerPlayer::Drinks + "500/222");
    guest.payDiamonds();
    tour.opens("ui_chat:6809");
    const UI_Chat::Lines& heard = UI_Chat::getInstance()->getInfoListClub();
    // The list is tested for being empty first, because back() needs at least one line. The words
    // are then taken from Ada's list and must have reached Penrow as they are.
    if (heard.empty() || heard.back().channel != SocialChatMsgInfo::Cheer)
        return tour.fail("no cheer came back");
    expectHeard(tour, penrow, heard.back().text);
    tour.run(7);
    ada.look("cheer");
}

const Area chat(
    "chat", 40,
    [](Tour& tour) {
        GroupPlayer ada(tour);
        Fellow penrow(tour.server, "Penrow");
        talkToTheWorld(tour, ada, penrow);
        talkInPrivate(tour, ada, penrow);
        comeBack(tour, ada, penrow);
        talkInTheGroup(tour, ada, penrow);
        raiseAGlass(tour, ada, penrow);
    },
    true, false);

// -- Mail

void takeGifts(Tour& tour, GroupPlayer& ada) {
    tour.server.with("Ada", [](server::Game& game, server::Player& player) {
        // Item 300501 is enclosed twice. The mail has to gather both into one row marked x2 and
        // put it first, although 300502 leads the list.
        game.mail(player, {.msender = "Quartermaster",
                           .mtitle = "Supplies",
                           .mcontent = "With the compliments of the depot.",
                           .items = {300502, 300501, 300501}});
    });
    tour.tap("ui_chat:5368");
    tour.tap(Mail + "#system/30/30001");
    ada.reads(Mail + "132/5251/5252/100000/5243", "x2");
    ada.look("gifts");
    tour.tap(Mail + "132/130");
    tour.hears(msg::GiftsTaken);
    tour.server.with("Ada", [&](auto&, server::Player& player) {
        if (player.items[300501] != 2) tour.fail("the gifts didn't arrive");
    });
    ada.look("system-mail");
}

void refuseInvitation(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    // The invitation names Ada by her player id, and reaches her both as a mail and as an open
    // entry in Penrow's group.
    penrow.get(cmd::InviteClub, object({{"itargetid", Json::Int64(self().getPlayerID())}, {"itype", 2}}));
    tour.tap("ui_mail:40");
    tour.tap("ui_mail:4596/2212");
    tour.tap(Mail + "#group/102/100/60000");
    tour.until([&] { return tour.shows(Mail + "132/4951/5466"); }, "the invitation is read");
    ada.look("invitation");
    tour.tap(Mail + "132/4951/5466");
    tour.until([&] { return tour.shows("ui_gdinfo:166/136/90000"); }, "the card knows of the invitation");
    ada.look("invited");
    tour.tap("ui_gdinfo:166/4063");
    tour.tap(Mail + "#group/102/100/60000");
    tour.tap(Mail + "132/123");
    tour.until([&] { return !tour.shows(Mail + "#group/102/100/60000"); }, "the mail is gone");
    tour.run(1);
    // Penrow's client is asked, since an empty list on Ada's screen wouldn't prove that the server
    // has dropped the invitation.
    if (!penrow.get(cmd::RefreshClubInfo)["invitelist"].empty()) tour.fail("the invitation is still open");
    tour.closeFrame();
}

void correspond(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    const std::string box = "ui_mail:#box/", first = Mail + "#inbox/102/100/10000";
    penrow.get(cmd::SendMail, object({{"mrecver", "Ada"},
                                      {"mtitle", "The bridge at dawn"},
                                      {"mcontent", "Can you spare twenty tanks?\n\nPenrow"}}));
    mailMenu::getInstance()->showMailMenu();
    // The list cuts the title after nine characters, the space included, and adds three dots.
    ada.reads(first + "/93", "The bridg...");
    tour.run(0.5);
    ada.look("mail-box");
    tour.tap(first);
    tour.tap(Mail + "132/126");
    tour.type(Mail + "#form/5001/1", "Tanks");
    tour.type(Mail + "#form/5002/1", "Thirty, if you like.");
    ada.look("reply");
    tour.tap(Mail + "#form/54");
    tour.closes(Mail + "#form");
    // The newest mail is the last in the list, so that is where Penrow must find the reply.
    const Json::Value mails = penrow.get(cmd::RefreshMaillist)["maillist"];
    if (mails[mails.size() - 1]["mtitle"] != "Tanks") tour.fail("the reply didn't arrive");
    tour.tap(box + "7");
    tour.tap(box + "1");
    tour.closes(first);
    tour.tap(box + "67");
    ada.reads(Mail + "#outbox/102/100/20000/94", "Penrow");
    tour.tap(Mail + "#outbox/102/100/20000");
    tour.opens(Mail + "#form");
    // A sent mail opens in the same form as a reply, but without the button that sent the reply
    // above.
    if (tour.shows(Mail + "#form/54")) tour.fail("a sent mail can be sent again");
    ada.look("sent");
    tour.tap(Mail + "#form/61");
    // A second invitation, possible now that the first is settled, comes in while the mail box is
    // open.
    penrow.get(cmd::InviteClub, object({{"itargetid", Json::Int64(self().getPlayerID())}, {"itype", 2}}));
    tour.tap(box + "500");
    ada.reads(Mail + "#group/102/100/50000/94", "Anvils");
}

const Area mail(
    "mail", 41,
    [](Tour& tour) {
        GroupPlayer ada(tour);
        Fellow penrow(tour.server, "Penrow");
        GroupPlayer::makeGroup(tour.server, "Anvils", {"Penrow"});
        takeGifts(tour, ada);
        refuseInvitation(tour, ada, penrow);
        correspond(tour, ada, penrow);
    },
    true, false);

} // namespace
