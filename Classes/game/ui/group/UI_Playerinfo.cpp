/*
 * Shows a card with one player's scores, group and standing towards the user, and the buttons for
 * dealing with him. showmenu() keeps the id, opens the card and asks the server;
 * onRefreshPlayerData() then fills in the personal part. The part on groups follows in
 * onRefreshClubData(), at once for a player without a group and otherwise after his group has been
 * asked for. playerId outlives the closed card, which leaveFor() relies on.
 */
#include "game/ui/group/UI_Playerinfo.h"

#include "game/data/refusals.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/groups.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UI_March_Declare.h"

enum { Captions = 4944, Profile = 4943, Scores = 7115, Compare = 8000 };
enum { Talk = 25, DeclareWar = 121, Invite = 4927, Invited = 4929, ViewGroup = 5463 };

// The chart, the eight score labels and the comparison all depend on this order.
static std::list<float> scoresOf(const UserPlayerInfo& player) {
    return {player.getScoreBuild(),      player.getScoreOfficer(), player.getScoreResource(),
            player.getScoreTechnology(), player.getScoreSafe(),    player.getScoreArmy(),
            player.getScoreWar(),        player.getScoreEconomic()};
}

void UI_Playerinfo::initcontrols() {
    const View profile = ui[Profile];
    const auto leadsTo = [&](int button, auto next) { profile[button].onTap([=, this] { leaveFor(next); }); };
    leadsTo(Talk, [](auto& shown) { UI_SocialInfo::getInstance()->privateChat(shown.getPlayerNick()); });
    leadsTo(DeclareWar, [](auto& shown) { UI_March_Declare::getInstance()->showmenu(shown.getPlayerID()); });
    leadsTo(ViewGroup,
            [](auto& shown) { UI_Groupinfo::getInstance()->showgroupmenubyid(shown.getPlayerClubID()); });
    profile[Invite].onTap([this] { invite(); });
    profile[165].onTap([this] { closemenu(); });
    ui[Compare].onToggle([this](bool compared) { showChart(compared); });
    UI_Commonbg::show3rdmenubg(ui);
}

void UI_Playerinfo::showmenu(int64_t id, int rankingPlace) {
    if (id <= 0 || isLoaded()) return;
    playerId = id;
    show();
    ui[Profile][46].text(rankingPlace < 1 ? "-" : std::to_string(rankingPlace));
    // Its answer doesn't say whose it is, so no other card opens before.
    order([=] { return hub().DoRefreshData(0, 0, then::PlayerCard, id); });
    UI_SocialInfo::getInstance()->HideEditBoxs();
}

void UI_Playerinfo::closemenu() {
    // Asked before unload(), while the answer still tells whether a card was open; a second call
    // doesn't bring the edit boxes back again.
    if (isLoaded()) UI_SocialInfo::getInstance()->ShowEditBoxs();
    unload();
}

void UI_Playerinfo::leaveFor(const std::function<void(const UserPlayerInfo&)>& next) {
    closemenu();
    // If no data of the player has come, the card just closes.
    if (player()) next(*player());
}

bool UI_Playerinfo::isSelf() const { return playerId == self().getPlayerID(); }

UserPlayerInfo* UI_Playerinfo::player() const {
    return isSelf() ? &self() : store().GetUserPlayerInfoByID(playerId);
}

bool UI_Playerinfo::isPersonalEnemy() const { return std::ranges::count(self().warList, playerId); }

// -- Who he is

void UI_Playerinfo::onRefreshPlayerData() {
    UserPlayerInfo* shown = player();
    // An answer that comes after closing ends here too, and closemenu() then leaves the edit boxes
    // alone.
    if (!isLoaded() || !shown) return closemenu();
    const View profile = ui[Profile];
    profile[43].text(shown->getPlayerNick());
    profile[50].text(shown->getPlayerHoner());
    // Rank and the last four digits of the designation make one title number: rank 3 with
    // designation 20045 gives 3 * 10000 + 45 = 30045.
    profile[41].text(playerTitleText(shown->getPlayerDesignationRank() * int64_t(10000) +
                                     shown->getPlayerDesignation() % 10000));
    ui[Compare].show(!isSelf()).lit(false);
    showChart(false);
    ShowPersonalScore(*shown);
    // For a player without a group there is nothing to ask the server, so that part is drawn now.
    if (shown->getPlayerClubID() > 0)
        hub().DoRefreshClubInfo(shown->getPlayerClubID(), then::PlayersGroup);
    else
        onRefreshClubData();
}

void UI_Playerinfo::showChart(bool compared) {
    if (!player()) return;
    auto* chart = ui[Scores][9].as<eng::ImageView>();
    if (!compared) return CommmonOp::AddPlayerAbilityMap(scoresOf(*player()), chart);
    std::list<float> own;
    // The user's own scores are gathered from AbilityBuild to AbilityEconomy, to pair off with the
    // order of scoresOf().
    for (int ability = AbilityBuild; ability <= AbilityEconomy; ++ability)
        own.push_back(rules().getPlayerAbilityByType(Player_Ability_type(ability)));
    CommmonOp::AddPlayerAbilityMapAndSelf(scoresOf(*player()), own, chart);
}

void UI_Playerinfo::ShowPersonalScore(UserPlayerInfo& shown) {
    constexpr int PowerDigits = 5;
    for (int label = 1; float score : scoresOf(shown)) {
        char digits[64];
        snprintf(digits, sizeof digits, "%.1f", double(score));
        ui[Scores][label++].text(digits);
    }
    const View total = ui[6761];
    // Each refresh adds a new number, so the old one has to go first or they would pile up.
    total->removeChildren();
    total->addChild(CommmonOp::GetArtNumbers(shown.getScoreTotal(), PowerDigits, 0, 0.5f));
}

// -- How he stands to the player

void UI_Playerinfo::onRefreshClubData() {
    const UserPlayerInfo* shown = player();
    if (!isLoaded() || !shown) return;
    const View profile = ui[Profile];
    const bool inGroup = shown->getPlayerClubID() > 0;
    const _clubmenber* fellow = groups::member(playerId);
    profile[48].text(inGroup ? shown->getClubName() : text("item", "null"));
    ui[Captions][40].show(inGroup);
    profile[22].show(inGroup)[5269].text(
        postText(fellow ? fellow->post : shown->getClubPos(), text("item", "unknown")));
    profile[ViewGroup].show(inGroup && !isSelf());

    const UserClub* own = groups::own();
    const bool invited = own && std::ranges::count(own->invites, playerId, &_invite::targetId);
    // At most one of the two shows: Invite needs an own group that hasn't invited him yet, Invited
    // one that has, and for both he must have no group.
    profile[Invite].show(own && !inGroup && !invited);
    profile[Invited].show(!inGroup && invited);
    showRelation(*shown);
}

// What holds between their groups holds between them.
void UI_Playerinfo::showRelation(const UserPlayerInfo& shown) {
    const View profile = ui[Profile];
    const int64_t group = shown.getPlayerClubID();
    const UserClub* own = groups::own();
    // Two players without a group share the id 0; the test for more than 0 keeps them from passing
    // for fellows.
    const bool fellow = isSelf() || (group > 0 && group == groups::ownId());
    const bool allied = own && std::ranges::count(own->allyList, group);
    const bool hostile = own && std::ranges::count(own->warList, group);
    const char* ofGroups = allied ? "partner" : hostile ? "enemy" : "newtral";
    const bool foreign = own && group > 0 && !fellow;
    ui[Captions][41].show(foreign);
    profile[70].show(foreign).text(text("item", ofGroups));
    // A personal enemy counts as one even when the groups are neutral, but an alliance between the
    // groups outweighs that.
    profile[34].text(text("item", fellow ? "null" : !allied && isPersonalEnemy() ? "enemy" : ofGroups));
    showButtons(!fellow && !allied && !hostile && !isPersonalEnemy());
}

// Talk stands in the middle when it stands alone.
void UI_Playerinfo::showButtons(bool mayDeclareWar) const {
    constexpr float tempPosiX = 460, tempPosiX1 = 660, tempPosiX2 = 260;
    const View talk = ui[Profile][Talk].show(!isSelf());
    const float tempPosiY = talk->pos().y;
    // 460 is halfway between 260 and 660, the places that the two buttons take as a pair.
    talk->setPos({mayDeclareWar ? tempPosiX1 : tempPosiX, tempPosiY});
    ui[Profile][DeclareWar].show(mayDeclareWar)->setPos({tempPosiX2, tempPosiY});
}

void UI_Playerinfo::invite() {
    UserClub* own = groups::own();
    if (!own || !hub().DoInviteClub(own->id, playerId, groups::Invitation, " ", "")) return;
    // Entered here without waiting for the group's data, so that the redraw below already swaps
    // Invite for Invited.
    own->invites.push_back({.inviterId = own->id, .targetId = playerId, .kind = groups::Invitation});
    onRefreshClubData();
}

// Also when the player has asked in vain to join a group.
void UI_Playerinfo::onNotInvited(int reason) {
    closemenu();
    if (!groups::own()) return say(msg::Failed);
    const bool allowed = groups::may(&GameGuildPost::invite);
    // That he has a group is told first; only otherwise does the user's own post decide between
    // the two other messages.
    say(reason == refusal::InGroup ? msg::PlayerHasGroup : allowed ? msg::Failed : msg::PostDoesNotAllow);
    hub().DoRefreshClubInfo(groups::ownId(), then::Nothing); // whose list of the invited names him
}

// -- His post

static const std::map<int, int> PostsByTag = {{14, groups::NoPost}, {15, 7}, {17, 5}, {19, 2}, {20, 4}};

void UI_Playerinfo::touchbutton(int tag) const {
    if (PostsByTag.contains(tag)) givePost(PostsByTag.at(tag));
}

void UI_Playerinfo::touchlabel(int tag) {
    // An unknown tag gives NoPost here, while touchbutton() ignores it: tag 17 gives post 5 from
    // both, tag 18 sends something only from here.
    givePost(PostsByTag.contains(tag) ? PostsByTag.at(tag) : groups::NoPost);
    closemenu();
}

void UI_Playerinfo::givePost(int post) const {
    hub().DoClubOP(groups::ownId(), groups::GiveHighPost, playerId, "", "", post, 0, then::PostGiven);
}
