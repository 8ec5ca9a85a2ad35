/*
 * Plays the life of a group in three areas: founding makes one from nothing, brigade uses a full
 * one as a member of it would, and leading runs the full one and calls handlers directly. Ada
 * works the client's panels, while each Fellow sends commands to the server and so plays the other
 * side or checks what really arrived there. The helpers of an area share one session and the
 * group's state, and often start in the panel that the previous helper left open, so their order
 * matters. Texts are checked in the client, and important results on the server too.
 */
#include "game/data/UserGoldShop.h"
#include "game/ui/group/UI_Capital.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/kit/order.h"
#include "support/GroupPlayer.h"
#include "support/brigade.h"

// A group from its founding on: members, diplomacy, research, shop, land and battles.

namespace {

// Beginnings of widget paths, to which the last part is added: Roll + "83" is
// "ui_zhengfudalou:307/143/123/83". Hall must stand before Facts, Roll and Approval, as they are
// built from it when the program starts.
const std::string Hub = "ui_guild_new:", Hall = "ui_zhengfudalou:", Card = "ui_gdinfo:166/";
const std::string Facts = Hall + "307/288/274/", Roll = Hall + "307/143/123/",
                  Approval = Hall + "307/143/43/";

// Sends the founding form twice with the same button: first without a name, which must be refused,
// then with one. It ends in the hub, where takeMembers goes on.
void found(Tour& tour, GroupPlayer& ada) {
    ada.openGroup();
    tour.hears(msg::ChooseAGroup);
    ada.look("no-groups");
    tour.tap("ui_guildpanel:90001");
    tour.tap("ui_guildpanel:90002/90005");
    tour.hears(msg::BadGroupName);
    tour.type("ui_guildpanel:90002/90011/90010", "Eagles");
    ada.look("founding");
    tour.tap("ui_guildpanel:90002/90005");
    ada.reads(Hub + "1/70/100", "Eagles");
    ada.look("new-hub");

    tour.tap(Hub + "1/30");
    tour.type(Facts + "246/245", "We fly first");
    tour.type(Facts + "251/249", "Muster at the bridge on Sunday. Bring oil.");
    tour.tap(Facts + "250");
    tour.hears(msg::BoardSaved);
    ada.look("hall");
    tour.closeFrame();
    // The text was typed in the hall, so finding it in the hub shows that the saved board has
    // reached the other panel.
    ada.reads(Hub + "1/70/600", "Muster at the bridge on Sunday. Bring oil.");
}

// Takes in two applicants and removes one, which leaves Ada and Penrow. The rows depend on the
// order of applying: Marlow comes second, so he is row 501 among the applicants and, behind Ada
// and Penrow, row 402 on the roll.
void takeMembers(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    Fellow marlow(tour.server, "Marlow");
    for (Fellow* guest : {&penrow, &marlow})
        guest->get(cmd::InviteClub,
                   object({{"itargetid", Json::Int64(self().getPlayerClubID())}, {"itype", 1}}));
    tour.tap(Hub + "1/30");
    tour.tap(Hall + "289");
    tour.tap(Hall + "5606/44");
    ada.reads(Approval + "120/501/111", "Marlow");
    tour.tap(Approval + "4954");
    ada.look("applicants");
    tour.tap(Approval + "41");
    tour.hears(msg::Done);
    tour.tap(Hall + "5606/125");
    tour.tap(Roll + "120/402/117");
    ada.look("members");
    tour.tap(Roll + "83");
    tour.hears(msg::Done);
    // Asks through Marlow's own client, so the server's view counts and not just Ada's roll. A
    // clubid of 0 means that he is in no group.
    if (marlow.get(cmd::RefreshClubInfo)["clubid"] != 0) tour.fail("Marlow is still a member");

    tour.tap(Roll + "121");
    tour.type("ui_sendmail:64/55", "Sunday");
    tour.type("ui_sendmail:64/70", "Be at the bridge by nine, and bring all the oil that you can spare.");
    ada.look("mail-to-all");
    tour.tap("ui_sendmail:64/54");
    // Gives the mail time to reach the server before Penrow asks for his list. The new mail is
    // expected at the end of it.
    tour.run(0.3);
    const Json::Value mails = penrow.get(cmd::RefreshMaillist)["maillist"];
    if (mails[mails.size() - 1]["mtitle"] != "Sunday") tour.fail("the mail to all didn't arrive");
    tour.closeFrame();
    tour.closeFrame();
}

// The leader reads a question, deletes it and answers to all.
void answerMail(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    // question names the entry in the list and not the opened mail, so closes(question) below
    // proves that the deletion took the entry away.
    const std::string mail = "ui_mail:4441/4621/", question = mail + "#group/102/100/60003";
    penrow.get(
        cmd::SendMail,
        object({{"mrecver", "Ada"}, {"mtitle", "Re: Sunday"}, {"mcontent", "Which bridge?"}, {"mtype", 5}}));
    tour.tap("ui_chat:5368");
    tour.tap("ui_mail:4596/2212");
    tour.tap(question);
    ada.reads(mail + "132/4951/5247/5248", "Which bridge?");
    ada.look("question");
    tour.tap(mail + "132/123");
    tour.closes(question);
    tour.closeFrame();

    ada.openGroup();
    for (const std::string& step : {Hub + "1/30", Hall + "289", Roll + "121"}) tour.tap(step);
    tour.type("ui_sendmail:64/55", "The bridge");
    tour.type("ui_sendmail:64/70", "The old one, Penrow.");
    tour.tap("ui_sendmail:64/54");
    tour.run(0.3);
    const Json::Value mails = penrow.get(cmd::RefreshMaillist)["maillist"];
    // The list is used here for the mail's mid; the text itself takes a second request with that
    // mid.
    const Json::Value answer =
        penrow.get(cmd::RefreshMailContent, object({{"mid", mails[mails.size() - 1]["mid"]}}));
    if (answer["mcontent"] != "The old one, Penrow.") tour.fail("the answer didn't arrive");
    tour.closeFrame();
    tour.closeFrame();
}

// The rankings are expected to show Owls, Wolves and Eagles in rows 500, 501 and 502. Ada accepts
// the first group's offer, declares war on the second and finds her own group third; then mail,
// hub and hall must all agree with that.
void makeFriendsAndFoes(Tour& tour, GroupPlayer& ada) {
    Fellow otto(tour.server, "Otto");
    GroupPlayer::makeGroup(tour.server, "Owls", {"Otto"}, 900);
    GroupPlayer::makeGroup(tour.server, "Wolves", {"Ulf"}, 800);
    // Otto's offer has to be made before Ada opens the card of the Owls, because the control
    // 163/200 is waited for there.
    otto.get(cmd::ClubDiplomacy, object({{"dipop", 6}, {"dipcid", Json::Int64(self().getPlayerClubID())}}));
    tour.tap(tour.at("ui_hud")->find<eng::Widget>(HUD::Ranking), "the rankings");
    tour.tap("ui_guildpanel:167/84/500");
    tour.opens(Card + "163/200");
    ada.look("alliance-offered");
    tour.tap(Card + "163/200");
    tour.tap("ui_guildpanel:167/84/501");
    // The Wolves have offered nothing, so their card is expected to show 163/156 instead. That one
    // asks before it acts, and the box is answered with yes.
    tour.opens(Card + "163/156");
    ada.look("neutral");
    tour.tap(Card + "163/156");
    ada.look("war-on-a-group");
    tour.answerBox(true);
    tour.tap("ui_guildpanel:167/84/502");
    ada.reads(Card + "155/139", "Eagles");
    tour.tap(Card + "4063");
    tour.closeFrame();

    tour.tap("ui_chat:5368");
    tour.tap("ui_mail:4596/2212");
    ada.look("group-mail");
    tour.tap("ui_mail:4441/4621/#group/102/100/60006");
    ada.reads("ui_mail:4441/4621/132/4951/5247/5248", "We are at war with Wolves.");
    tour.tap("ui_mail:4441/4621/132/125");
    tour.closeFrame();

    ada.openGroup();
    ada.reads(Hub + "1/60/100/0/20000", "Owls");
    ada.reads(Hub + "1/60/100/1/20000", "Wolves");
    tour.tap(Hub + "1/30");
    tour.tap(Hall + "217");
    ada.reads(Hall + "307/216/214/164/600/163", "Owls");
    tour.tap(Hall + "5606/173");
    ada.look("enemies");
}

// Starts in the hall, which makeFriendsAndFoes leaves open. Penrow is ticked in row 401 and given
// the leader's post; afterwards he must stand in row 400, so the roll has been sorted anew by
// post.
void stepDown(Tour& tour, GroupPlayer& ada) {
    tour.tap(Hall + "289");
    tour.tap(Roll + "120/401/117");
    tour.tap(Roll + "4255");
    tour.tap(Hall + "307/19/22");
    ada.look("post");
    tour.tap(Hall + "307/19/21/4200");
    tour.tap(Hall + "307/19/18");
    tour.hears(msg::PostChanged);
    ada.reads(Roll + "120/400/111", "Penrow");
    ada.reads(Roll + "120/400/118", "Leader");
}

// Penrow is created here and not in a helper because he is needed from his application until he
// becomes leader.
const Area founding(
    "founding", 43,
    [](Tour& tour) {
        GroupPlayer ada(tour);
        Fellow penrow(tour.server, "Penrow");
        found(tour, ada);
        takeMembers(tour, ada, penrow);
        answerMail(tour, ada, penrow);
        makeFriendsAndFoes(tour, ada);
        stepDown(tour, ada);
    },
    true, false);

// -- A full group

constexpr int TradeAgreement = 6;

// Pays for a research and then buys in the shop, in this order, because the expected price already
// counts the research in. It begins and ends in the hub.
void researchAndBuy(Tour& tour, GroupPlayer& ada) {
    const std::string detail = "ui_guildtec:30000/";
    tour.tap(Hub + "4/4000");
    ada.look("technologies");
    ada.pullUp();
    tour.tap("ui_guildtec:10000/" + std::to_string(TradeAgreement) + "/800");
    tour.tap(detail + "3000/800");
    ada.reads(detail + "1001", "50/100");
    ada.look("research");
    tour.tap(detail + "4000/800");
    tour.tap("ui_diamondsure:10000/5000");
    // The payment fills the bar from 50/100, so it starts again at 0 with 300 as its next goal.
    ada.reads(detail + "1001", "0/300");
    tour.tap(detail + "2000");
    tour.closeFrame();

    // The price that the shop shows is lowered by that research, and is the one that the server takes.
    tour.server.with("Ada", [](auto&, server::Player& player) { player.contribution = 1000; });
    tour.tap(Hub + "2/30");
    tour.closeFrame();
    ada.reads(Hub + "4/1000", "1000");
    tour.tap(Hub + "4/2000");
    tour.tap("ui_guildshop:60000/1000/30000");
    ada.look("sale");
    // The offer is read from the client's store, so the check doesn't depend on which item the
    // shop happens to hold first.
    const int item = store().GetUserGroupShop()->itemIds[0], count = store().GetUserGroupShop()->counts[0];
    // The price of one piece is cut to a whole number before it is multiplied. With a sellpr of
    // 1000 and a count of 5, 100 / 1.05 gives 95 and the price is 475; cutting after the
    // multiplication would give 476.
    const int price = int(tables().GetGameItemByID(item)->sellpr / 10 / 1.05f) * count;
    ada.reads("ui_guildshop:10000/2", std::to_string(price));
    tour.tap("ui_guildshop:10000/5");
    tour.hears(msg::PurchaseComplete);
    ada.reads("ui_guildshop:30000", std::to_string(1000 - price));
    tour.server.with("Ada", [&](auto&, server::Player& player) {
        // The contribution must match exactly, but the items need only reach count, since Ada may
        // have owned some before.
        if (player.contribution != 1000 - price || player.items[item] < count)
            tour.fail("the server sold otherwise");
    });
    ada.look("shop");
    // The same offer is tapped a second time, and must now be refused.
    tour.tap("ui_guildshop:60000/1000/30000");
    tour.hears(msg::SoldOut);
    tour.closeFrame();
}

// Opens one entry among the group's own logs, where Penrow must be named, and then one among the
// shared logs.
void readLogs(Tour& tour, GroupPlayer& ada) {
    const std::string logs = "ui_zhihuibu_0:229/117/";
    tour.tap(Hub + "2/30");
    tour.tap(logs + "4659/60/400001");
    ada.reads(logs + "4659/4661/400001/99/4328", "Penrow");
    tour.tap(logs + "4659/4661/400001");
    ada.look("logs");
    tour.tap(logs + "104");
    tour.tap(logs + "4951/160/500000");
    ada.look("shared-logs");
    tour.closeFrame();
}

void giveToTheGroup(Tour& tour, GroupPlayer& ada) {
    const std::string stores = "ui_houqin:80000/", officer = "ui_houqin:90000/";
    tour.closeFrame();
    // The officers are fetched before the panel opens, since one of them is to be lent from it.
    refreshCity(section::CityOfficers);
    UI_Logistics::getInstance()->showLogistics();
    tour.tap(stores + "2000/100/60"); // half way
    ada.reads(stores + "1000", "4");
    ada.look("warehouse");
    // The label must hold plain digits: stoll stops at the first other character, so "1,234" would
    // count as 1, and it throws if there is no number at all.
    const int64_t before = std::stoll(tour.text(stores + "1002"));
    tour.tap(stores + "6000");
    // A slider value of 4 is worth 200 in the warehouse, so 30 before would have to become 230.
    ada.reads(stores + "1002", std::to_string(before + 200));
    tour.tap("ui_houqin:70000");
    tour.tap(officer + "2000/400");
    tour.tap("march_jumpout:50003/1/0");
    tour.tap("march_jumpout:50003/9");
    // While an officer is lent his place shows 1000, and once he is called back it shows 2000
    // again. Waiting for these two proves both the lending and the recall.
    tour.opens(officer + "1000");
    ada.look("lent-officer");
    tour.tap(officer + "1000/9020");
    tour.opens(officer + "2000");
    tour.closeFrame();
}

void visitLand(Tour& tour, GroupPlayer& ada) {
    tour.tap(Hub + "1/30");
    tour.tap(Hall + "289");
    ada.look("roll");
    tour.tap(Hall + "144");
    ada.reads(Facts + "2300/2301", "50/50");
    tour.tap(Hall + "5606/2899");
    tour.tap("ui_guildland:10000/3000/1");
    ada.look("land");
    tour.tap("ui_guildland:50000");
    // The tap on the land leaves the panels for the map, which takes a while, so the flag is
    // polled before the tour runs on.
    tour.until([] { return HUD::getInstance()->showsMap; }, "the map is shown");
    tour.run(3);
}

const Area brigade(
    "brigade", 44,
    [](Tour& tour) {
        constexpr int TransferOrder = 300206; // to Europe, where the famous cities are
        // A second client enters as Ada and uses the order before the tour itself enters the game,
        // so the tour's client finds her already moved.
        Client traveller(tour.server);
        traveller.enter("Ada");
        traveller.get(cmd::UseItem, object({{"iindex", TransferOrder}, {"uiindex", 0}}));
        tour.enterGame();
        GroupPlayer ada(tour);
        setUpBrigade(tour.server);
        ada.openGroup();
        ada.reads(Hub + "1/70/400", "No.1 Brigade");
        tour.opens(Hub + "2/50/100/8");
        ada.look("hub");
        researchAndBuy(tour, ada);
        readLogs(tour, ada);
        giveToTheGroup(tour, ada);
        visitLand(tour, ada);
    },
    false, false);

// -- The leader of the full group among others

void leadTheFullGroup(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    Fellow marlow(tour.server, "Marlow"); // who applies while a place is free
    // Col49 is taken out of the group for a moment, which leaves 49 members, so that Marlow's
    // application is accepted. Putting Col49 back makes it 50 again, and approving Marlow must
    // then fail.
    tour.server.with("Marlow",
                     [](server::Game& game, server::Player&) { game.playerNamed("Col49")->clubid = 0; });
    marlow.get(cmd::InviteClub, object({{"itargetid", Json::Int64(self().getPlayerClubID())}, {"itype", 1}}));
    tour.server.with("Col49", [](auto&, server::Player& last) { last.clubid = self().getPlayerClubID(); });
    tour.tap(Hub + "1/30");
    tour.tap(Hall + "217");
    ada.reads(Hall + "307/216/214/164/600/163", "Owls");
    tour.tap(Hall + "289");
    tour.tap(Hall + "5606/44");
    tour.tap(Approval + "4954");
    // Stands before the tap because the refusal, an answer with "cjec":-2, comes as soon as the
    // approval is sent.
    tour.expect(R"("cjec":-2)");
    tour.tap(Approval + "41");
    tour.hears(msg::GroupFull);

    tour.tap(Hall + "5606/125");
    tour.tap(Roll + "120/401/111");
    ada.reads("ui_plinfo:4943/22/5269", "Member");
    ada.look("fellow");
    // Both handlers act on the card that the tap on row 401 opened. Button 19 makes the member a
    // deputy and label 16 undoes it, so the roll is as before and later steps still find Penrow in
    // row 401.
    UI_Playerinfo::getInstance()->touchbutton(19);
    tour.hears(msg::PostChanged);
    ada.reads(Roll + "120/401/118", "Deputy");
    UI_Playerinfo::getInstance()->touchlabel(16);
    tour.hears(msg::PostChanged);
    ada.reads(Roll + "120/401/118", "Member");

    tour.tap(Roll + "121");
    tour.type("ui_sendmail:64/55", "All fifty");
    tour.tap("ui_sendmail:64/54");
    tour.run(1);
    const Json::Value mails = penrow.get(cmd::RefreshMaillist)["maillist"];
    if (mails[mails.size() - 1]["mtitle"] != "All fifty") tour.fail("the mail to all didn't arrive");
    tour.closeFrame();
    tour.closeFrame();
}

void meetOthers(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    penrow.say(SocialChatMsgInfo::Group, "All present.");
    tour.tap("ui_chat:4566");
    // This broadcast is made up here and handed straight to the panel, without the server.
    // Penrow's line, by contrast, is sent by his own client.
    SocialChatMsgInfo news;
    news.sender.nick = "Otto";
    news.text = "The Owls hold the bridge.";
    UI_SocialInfo::getInstance()->onRefreshWorldBroadcast(news);
    ada.look("broadcast");
    tour.tap("ui_mail:4596/67");
    ada.reads("ui_mail:4441/4620/4669/4668/1121/100000/4514", "All present.");
    tour.closeFrame();

    tour.tap(tour.at("ui_hud")->find<eng::Widget>(HUD::Ranking), "the rankings");
    // With fifty members the Eagles are expected in the first row, where the small group of the
    // founding area came third.
    ada.reads("ui_guildpanel:167/84/500/78", "Eagles");
    tour.tap("ui_guildpanel:167/84/500");
    ada.reads(Card + "155/146", "50");
    ada.look("own-card");
    tour.tap(Card + "4063");
    tour.closeFrame();
}

// Drives the donation, purchase and officer panels of the logistics through their methods, and
// checks the warehouse's figures after each step.
void useOlderPanels(Tour& tour, GroupPlayer& ada) {
    // enterNumber fills the field, and the check on its child 1 makes sure that the number is
    // shown before anything is sent.
    const auto typeTenThousand = [&](const std::string& field) {
        tour.enterNumber(field, 10000);
        ada.reads(field + "/1", "10000");
        tour.run(0.5);
    };
    refreshCity(section::CityOfficers);
    UI_Logistics* logistics = UI_Logistics::getInstance();
    logistics->showLogistics();
    logistics->showDonation(0);
    // No amount has been entered yet, so the first tap must be refused. The same button is used
    // again below, after 10000 has been typed.
    tour.tap("ui_houqin:#donation/18");
    tour.hears(msg::AmountTooSmall);
    typeTenThousand("ui_houqin:#donation/1000");
    ada.look("donation");
    tour.tap("ui_houqin:#donation/18");
    tour.tap("ui_houqin:80000/6000");
    ada.reads("ui_houqin:80000/1002", "50");
    tour.enterNumber("ui_houqin:80000/2000/500/10", 3);
    ada.reads("ui_houqin:80000/1000", "3");
    tour.run(0.5);
    // The handler for fresh group data is called directly. It must put the chosen amount back from
    // 3 to 0.
    logistics->onRefresheClub();
    ada.reads("ui_houqin:80000/1000", "0");
    logistics->showPurchase(0);
    typeTenThousand("ui_houqin:#purchase/1001");
    ada.look("purchase");
    tour.tap("ui_houqin:#purchase/28");
    // The purchase uses up what the donation brought in: the figure was 50 above and must be 0
    // now.
    ada.reads("ui_houqin:80000/1002", "0");
    // Takes the city's first officer, so the city must have at least one; front() on an empty list
    // is undefined. refreshCity above brings the list up to date.
    logistics->showpaiqiandetail(*store().GetUserOfficerByID(currentCity()->officerIdList.front()));
    ada.look("candidate");
    tour.tap("ui_houqin:#candidate/90013");
    tour.opens("ui_houqin:90000/1000");
    tour.closeFrame();
}

// What the hall and the hub can do without a control that leads to it.
void useUnwiredHandlers(Tour& tour, GroupPlayer& ada, Fellow& penrow) {
    UI_Capital::touchmember(penrow.player);
    ada.reads("ui_plinfo:4943/43", "Penrow");
    tour.tap("ui_plinfo:4943/165");
    tour.tap(Hub + "1/30");
    auto* hall = UI_Group_Government::getInstance();
    // Puts the typing into field 245, the motto. The key pressed next is added to the text already
    // there, so "We fly first" becomes "We fly first!".
    hall->touchAnounceLabel(245);
    tour.rig->type("!");
    tour.tap(Facts + "250");
    tour.hears(msg::BoardSaved);
    // Penrow's client asks the server, so this covers both the typing and the saving.
    if (penrow.get(cmd::RefreshClubInfo)["cdesc"] != "We fly first!")
        tour.fail("the keys didn't reach the motto");
    tour.tap(Hall + "289");
    tour.tap(Roll + "120/401/117");
    if (hall->getChoosedMemberID() != penrow.player) tour.fail("the tick isn't Penrow's");
    // Replaces the roll with another view, which is why the roll's list 120 must go. The tab 125
    // brings it back.
    hall->showFenpei();
    tour.closes(Roll + "120");
    tour.tap(Hall + "5606/125");
    tour.opens(Roll + "120");
}

// The unwired handlers come last and rely on the steps before: the hub must be open again and
// Penrow must still be in row 401.
const Area leading(
    "leading", 54,
    [](Tour& tour) {
        GroupPlayer ada(tour);
        Fellow penrow(tour.server, "Penrow");
        setUpBrigade(tour.server);
        ada.openGroup();
        ada.reads(Hub + "1/70/100", "Eagles");
        leadTheFullGroup(tour, ada, penrow);
        meetOthers(tour, ada, penrow);
        useOlderPanels(tour, ada);
        useUnwiredHandlers(tour, ada, penrow);
    },
    true, false);

} // namespace
