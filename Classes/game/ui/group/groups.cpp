/*
 * Answers what the screens ask about the player's group and sends the related requests. The
 * lookups build on one another, from ownId through own and member to the post and its rights, so
 * without a group they fall back to null, zero or Member. The checks before founding tell the
 * player themselves why they fail.
 */
#include "game/ui/group/groups.h"

#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"

namespace groups {

int64_t ownId() { return std::max<int64_t>(self().getPlayerClubID(), 0); }

// A club still held after the id is gone is not handed out.
UserClub* own() { return ownId() ? self().heldClub.get() : nullptr; }

_clubmenber* member(int64_t id) {
    if (!own()) return nullptr;
    const auto found = std::ranges::find(own()->members, id, &_clubmenber::id);
    return found == own()->members.end() ? nullptr : &*found;
}

int getMembPositionByID(int64_t memberId) {
    // Post numbers beyond Member are cut down to it, so they get its rights.
    return member(memberId) ? std::min<int>(member(memberId)->post, Member) : Member;
}

bool may(bool GameGuildPost::*right) {
    const GameGuildPost* post = tables().GetGameGuildPost(getMembPositionByID(self().getPlayerID()));
    return post && post->*right;
}

int64_t contribution() {
    const _clubmenber* me = member(self().getPlayerID());
    return me ? me->contribution : 0;
}

const GameGroupDesignation* ownTitle() {
    return own() ? tables().GetGameGroupDesignationByID(own()->designation % 10000) : nullptr;
}

bool hasEmbassy() {
    if (self().checkHelpInfo(function::Groups)) return true;
    say(msg::EmbassyFirst, Information);
    return false;
}

bool hasWaited() {
    for (const _timer& timer : self().timerList) {
        // The timer begins in milliseconds, the rest is in seconds. Three hours after leaving,
        // 86400 - 10800 = 75600 are left.
        const int64_t left = timer.begin / 1000 + 86400 - rules().serverTime();
        if (timer.kind != TimerState || timer.para1 != StateGroupCooldown || timer.para3 || left <= 0)
            continue;
        say(msg::GroupWaitTime, Notice,
            UI_Warning::getInstance()->getWarningText(msg::GroupWaitTime) + durationText(left));
        return false;
    }
    return true;
}

bool found(const std::string& typedName, Payment payment, int x, int y) {
    constexpr int Longest = 6;
    const std::string name = CommmonOp::Trim(typedName);
    if (!CommmonOp::checkInputValidity(name, CommmonOp::NickOrGroupName, Longest)) {
        say(msg::BadGroupName, Information);
        return false;
    }
    // The city is read now and carried along, so a later change of city does not alter the order.
    order([=, city = currentCityId()] { return hub().DoCreateClub(name, 0, x, y, city, payment); });
    return true;
}

int apply(int64_t groupId) { return hub().DoInviteClub(self().getPlayerID(), groupId, Application, "", ""); }

// The mask stands until the answer, so no page is asked for twice.
void askNextPage(Ranking kind, int held, int screen) {
    // With 40 entries held, page 3 is asked for; with 45, nothing, as the last page was not full.
    // With none held it is page 1.
    if (held % RankingPage == 0)
        order([=] { return hub().DoRefreshClub(held / RankingPage + 1, screen, kind); });
}

bool askAbout(const std::list<int64_t>& ids, int screen) {
    std::vector<int64_t> unknown;
    std::ranges::copy_if(ids, std::back_inserter(unknown),
                         [](int64_t id) { return !self().getClubInfo(id); });
    // When nothing is unknown, no request goes out.
    return !unknown.empty() && hub().DoRefreshClubList(unknown, screen);
}

// Keeps the order of the ids and leaves out groups without an entry, so the result can be shorter
// than the list.
std::vector<const TopInfo*> known(const std::list<int64_t>& ids) {
    std::vector<const TopInfo*> entries;
    for (int64_t id : ids)
        if (const TopInfo* entry = self().getClubInfo(id)) entries.push_back(entry);
    return entries;
}

} // namespace groups
