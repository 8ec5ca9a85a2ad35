/*
 * Shows the card of one group and offers what suits the player's standing towards it.
 * showgroupmenubyid stores the id and has the own group refreshed first, because the choice of
 * buttons depends on it; OnLoadMyGroupInfoOK then asks for the shown group, and loadgroupmenu
 * fills the card. A player without a group gets the joining block, one with another group gets the
 * diplomacy block, and his own group shows neither. Replies arrive later, so the methods that take
 * them first check that the card is still open. lastStep and groupName outlive the card, for the
 * message in onNegotiated.
 */
#include "game/ui/group/UI_Groupinfo.h"

#include "game/data/InviteInfo.h"
#include "game/data/formulas/groups.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/figures/colors.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/groups.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/kit/kit.h"

enum { Card = 166, Joining = 136, Diplomacy = 163 };
enum { Apply = 132, Applied = 133, AcceptInvitation = 90000, RefuseInvitation = 90005 };

// Of the buttons of diplomacy, in their block.
static constexpr float BtnPosiLeft169 = 400, BtnPosiCenter169 = 600, BtnPosiRight169 = 800, BtnPosiY169 = 73;

void UI_Groupinfo::initcontrols() {
    const View joining = ui[Card][Joining];
    ui[Card][4063].onTap([this] { closemenu(); });
    joining[Apply][131].onTap([this] {
        // If either check fails the card stays open. Once past them it closes, whether or not the
        // application went out; only the message depends on that.
        if (!groups::hasEmbassy() || !groups::hasWaited()) return;
        if (groups::apply(groupId)) say(msg::ApplicationsSent);
        closemenu();
    });
    joining[AcceptInvitation].onTap([this] {
        // Only accepting needs the embassy; an invitation can be refused without one.
        if (groups::hasEmbassy()) reply(groups::Accept, then::InvitationAccepted);
    });
    joining[RefuseInvitation].onTap([this] { reply(groups::Refuse, then::InvitationDeclined); });
    // Takes back the player's own application, whose id onrefreshinvitelist has put into
    // invitationId.
    joining[Applied][135].onTap([this] { reply(groups::Withdraw, then::ApplicantRefused); });
    UI_Commonbg::show3rdmenubg(ui);
}

void UI_Groupinfo::showgroupmenubyid(int64_t id) {
    // Drops a card that is still open, so the new one starts from a fresh layout.
    unload();
    groupId = id;
    show();
    UI_SocialInfo::getInstance()->HideEditBoxs();
    const int64_t own = groups::ownId();
    // An id of 0 means no group: there is nothing to wait for, so the second step runs at once.
    if (!own) return OnLoadMyGroupInfoOK();
    // If the shown group is the own one, this single request brings all that the card needs; the
    // other screen value tells the two cases apart.
    hub().DoRefreshClubInfo(own, own == id ? then::OwnGroupCard : then::OwnGroupForCard);
}

void UI_Groupinfo::closemenu() {
    // Tested before unload, as the edit boxes were hidden only for an open card. A second call
    // leaves them alone.
    if (isLoaded()) UI_SocialInfo::getInstance()->ShowEditBoxs();
    unload();
}

void UI_Groupinfo::OnLoadMyGroupInfoOK() {
    if (!isLoaded()) return;
    // Also true for a player without a group, whose own id is 0. For the own group the data has
    // just come, so no second request is made.
    if (groupId != groups::ownId())
        hub().DoRefreshClubInfo(groupId, then::GroupCard);
    else if (groups::own())
        loadgroupmenu(*groups::own());
}

void UI_Groupinfo::showFacts(View card, const UserClub& group) {
    const View facts = card[155];
    facts[139].text(group.name);
    // Ranks are stored from 0 and shown from 1, so rank 0 reads as 1. Widening before the addition
    // keeps it from overflowing in a narrower type.
    facts[141].text(int64_t(group.rank) + 1);
    facts[148].text(group.leaderName);
    facts[137].text(groupTitleText(group.designation));
    facts[150].text(group.honour);
    facts[146].text(group.memberCount);
    facts[152].text(oneLine(group.description));
    // A description of nothing but spaces counts as empty too.
    facts["#blank"].show(CommmonOp::Trim(group.description).empty());
}

void UI_Groupinfo::loadgroupmenu(const UserClub& group) {
    // A reply may be late: if the player opened group 5 and then group 8, the data of 5 is ignored
    // here.
    if (!isLoaded() || group.id != groupId) return;
    groupName = group.name;
    showFacts(ui[Card], group);
    // Both blocks start hidden. The joining block appears only when onrefreshinvitelist has the
    // invitations, so no button is offered before it is known which one fits.
    ui[Card][Joining].hide();
    ui[Card][Diplomacy].hide();
    if (!groups::ownId())
        refreshCity(section::Invitations, then::CardsInvitations);
    else if (groups::own() && groupId != groups::ownId())
        showDiplomacy(*groups::own());
}

// -- Without a group

void UI_Groupinfo::onrefreshinvitelist(const std::vector<InviteInfo>& invitations) {
    if (!isLoaded()) return;
    // The group may stand at either end: it is the inviter in an invitation and the target in an
    // application. The first match counts.
    const auto open = std::ranges::find_if(invitations, [this](const InviteInfo& each) {
        return each.inviterId == groupId || each.targetId == groupId;
    });
    // The test of pending comes first, so that the end of the list is never dereferenced.
    const bool pending = open != invitations.end(), invited = pending && open->kind == groups::Invitation;
    invitationId = pending ? open->id : 0;
    const View joining = ui[Card][Joining].show();
    // One of three states shows: nothing pending gives Apply, an own application gives Applied,
    // and an invitation gives the buttons to accept or refuse. Apply also needs the player to be
    // still without a group.
    joining[Apply].show(!pending && !groups::ownId());
    joining[Applied].show(pending && !invited);
    // The casts give the list a single type, which the loop needs to deduce it.
    for (int tag : {int(AcceptInvitation), int(RefuseInvitation), 90001}) joining[tag].show(invited);
    UI_Mask::getInstance()->hidemask(2);
}

void UI_Groupinfo::reply(int answer, int screen) {
    hub().DoJoinClub(invitationId, answer, screen);
    closemenu();
}

// -- Between groups

bool UI_Groupinfo::isEnemy() const {
    return groups::own() && std::ranges::count(groups::own()->warList, groupId);
}

// The direction counts: a request from the own group to the shown one isn't found when asked the
// other way round. Without the own group's data the answer is 0, as for no request.
static int64_t openRequest(int64_t from, int64_t to, int kind) {
    if (!groups::own()) return 0;
    for (const _invite& request : groups::own()->invites)
        if (request.inviterId == from && request.targetId == to && request.kind == kind) return request.id;
    return 0;
}

int64_t UI_Groupinfo::isInInvited(int kind) const { return openRequest(groupId, groups::ownId(), kind); }

int64_t UI_Groupinfo::isInInvite(int kind) const { return openRequest(groups::ownId(), groupId, kind); }

void UI_Groupinfo::showDiplomacy(const UserClub& own) {
    using namespace diplomacy;
    enum { ToWar = 156, ToAlliance = 157, ToPeace = 158, Yes = 200, No = 201, OutOfAlliance = 202 };
    const View block = ui[Card][Diplomacy].show(), relation = block[1];
    // All are hidden first; each case below then brings back just its own buttons.
    for (int button : {ToWar, ToAlliance, ToPeace, Yes, No, OutOfAlliance}) block[button].hide();
    // The last argument depends on the step: an answer carries the id of the request, a new step
    // the id of the group. The inner handler captures by value because it runs after this method
    // has returned.
    const auto offer = [&](int button, float x, Step step, int64_t with) {
        block[button]->setPos({x, BtnPosiY169});
        block[button].show(groups::may(&GameGuildPost::diplo)).onTap([=, this] { negotiate(step, with); });
    };

    // War goes first: a group found in both lists is treated as an enemy.
    const bool allied = !isEnemy() && std::ranges::count(own.allyList, groupId);
    // An open request comes before the plain relation, so an enemy who asks for peace gets Yes and
    // No instead of ToPeace. Without such a request he falls through to the next test.
    if (const int64_t request = isEnemy() ? isInInvited(groups::Peace) : 0) {
        relation.text(text("group", "askspeace"));
        offer(Yes, BtnPosiRight169, MakePeace, request);
        offer(No, BtnPosiLeft169, RefusePeace, request);
    } else if (const int64_t request = allied ? 0 : isInInvited(groups::Alliance)) {
        // Reached by an enemy too, if he has no request for peace open but one for an alliance;
        // only an ally skips that lookup.
        relation.text(text("group", "offersalliance"));
        offer(Yes, BtnPosiRight169, MakeAlliance, request);
        offer(No, BtnPosiLeft169, RefuseAlliance, request);
    } else if (isEnemy()) {
        relation.text(text("group", "enemy")).color(WarningColor);
        offer(ToPeace, BtnPosiCenter169, AskPeace, groupId);
    } else if (allied) {
        relation.text(text("group", "ally")).color(EnoughColor);
        offer(OutOfAlliance, BtnPosiCenter169, EndAlliance, groupId);
    } else {
        relation.text(text("group", "neutral"));
        offer(ToWar, BtnPosiRight169, War, groupId);
        offer(ToAlliance, BtnPosiLeft169, AskAlliance, groupId);
    }
}

// The other steps wait for the other group.
void UI_Groupinfo::negotiate(int step, int64_t with) {
    // Kept as a function because the question may run it later. lastStep changes only here, so a
    // declined question leaves it as it was.
    const auto take = [=, this] {
        lastStep = step;
        hub().DoClubDiplomacy(groups::ownId(), with, step, then::AskGroupForHub);
        closemenu();
    };
    if (step == diplomacy::War) return ask(msg::AskGroupWar, take);
    if (step == diplomacy::EndAlliance) return ask(msg::AskEndAlliance, take);
    take();
}

void UI_Groupinfo::onNegotiated() const {
    using namespace diplomacy;
    static const std::map<int, const char*> outcomes = {{War, "groupwar"},
                                                        {AskPeace, "groupaskedpeace"},
                                                        {MakePeace, "groupnetualfromwar"},
                                                        {RefusePeace, "grouprefused"},
                                                        {EndAlliance, "groupnetualfromally"},
                                                        {AskAlliance, "groupaskedally"},
                                                        {MakeAlliance, "groupally"},
                                                        {RefuseAlliance, "grouprefused"}};
    const auto outcome = outcomes.find(lastStep);
    // A step without an entry, such as when none was taken, says nothing.
    if (outcome == outcomes.end()) return;
    std::string words = text("officer", outcome->second);
    // The name was stored by loadgroupmenu, since the card is closed by the time the outcome is
    // told.
    CommmonOp::string_replace(words, "%s", groupName);
    say(msg::Done, Notice, words);
}
