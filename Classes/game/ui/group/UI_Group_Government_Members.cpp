/*
 * Fills the members page of the hall: the list of members with one tick at a time, the panel that
 * changes a post, and the list of applicants with as many ticks as wanted. Fresh data comes in
 * through onRefreshClub, which redraws both lists from groups::own(). The ticks are kept as ids in
 * chosenMember and chosenApplications, not as rows, so they outlast a redraw. The buttons are
 * worked out from those two fields by showDeeds, so code that changes a tick must call it
 * afterwards. The buttons themselves only send requests through hub().
 */
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/colors.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/groups.h"
#include "game/ui/group/mail/newMail.h"
#include "game/ui/kit/kit.h"

// The members of the group, their posts, and those who ask to join.

enum { List = 120, Row = 88, Name = 111, Tick = 117 };
enum { MailToAll = 121, ChangePost = 4255, Expel = 83, Accept = 41, Refuse = 42, TickAll = 4954 };
enum { PostButton = 22, PostList = 21, FirstPost = 4200 };

// Looked up afresh at each call, so a change of the player's post counts from the next redraw.
static bool leads() { return groups::getMembPositionByID(self().getPlayerID()) == groups::Leader; }

void UI_Group_Government::showMemberDetailByTag(int64_t playerId) {
    if (playerId != self().getPlayerID()) UI_Playerinfo::getInstance()->showmenu(playerId, 0);
}

static void showName(View row, const std::string& name, int64_t id) {
    row[Name].text(name).onTap([=] { UI_Group_Government::showMemberDetailByTag(id); });
}

void UI_Group_Government::initmembers() {
    // The fields outlive the layout, so ticks of an earlier showing are dropped before the new
    // rows are wired.
    chosenMember = 0;
    chosenApplications.clear();
    roll = ui[Hall][MembersPage][123];
    members = Rows(roll[List], roll[List][Row], 400);
    roll[MailToAll].onTap(mailtomember);
    roll[ChangePost].onTap([this] { changeMembJobs(); });
    roll[Expel].onTap([this] { kickOffMembers(); });

    approval = ui[Hall][MembersPage][43];
    applicants = Rows(approval[List], approval[List][Row], 500);
    approval[TickAll].onToggle([this](bool ticked) { tickAll(ticked); });
    approval[Accept].onTap([this] { passinvite(); });
    approval[Refuse].onTap([this] { dispassinvite(); });

    jobPanel = ui[Hall][19];
    jobPanel[17].onTap([this] { jobPanel.hide(); });
    jobPanel[18].onTap([this] { changeMembJobsSure(); });
    jobPanel[PostButton].onTap([this] { jobPanel[PostList].show(!jobPanel[PostList].shown()); });
    posts = Rows(jobPanel[PostList], jobPanel[PostList][FirstPost]);
    posts.fill(std::array{groups::Leader, groups::Member}, [this](View row, int post) {
        // Tags count up from FirstPost, one per post number: post 1 gets 4200 and post 4 would get
        // 4203.
        row->setTag(FirstPost + post - 1);
        row[20].text(postText(post)).color(post == groups::Leader ? WarningColor : TextColor);
        row.onTap([=, this] { ChangeShowJobInfo(post); });
    });
}

// The order of the last two matters: nextmembers calls showDeeds while old applications may still
// be ticked, and nextinvite drops those and calls it again, so the buttons end up right.
void UI_Group_Government::onRefreshClub() {
    followPost();
    juntuanxinxi_show();
    nextmembers();
    nextinvite();
}

// A button that needs somebody ticked waits for it.
void UI_Group_Government::showDeeds() {
    // Mail needs no tick, only the leader's post. The id itself serves as the condition below: 0
    // means nobody is ticked and greys the buttons out.
    roll[MailToAll].show(leads());
    for (int button : {ChangePost, Expel}) roll[button].show(leads()).usable(chosenMember);
    for (int button : {Accept, Refuse})
        approval[button].show(groups::may(&GameGuildPost::approve)).usable(!chosenApplications.empty());
}

// -- Members

// News of the group may come at any time: the tick stays with its member.
void UI_Group_Government::nextmembers() {
    // The tick goes when its member has left the group or the player no longer leads, so that no
    // button acts on him.
    if (!leads() || !groups::member(chosenMember)) chosenMember = 0;
    showDeeds();
    if (!groups::own()) return members.clear();
    members.fill(groups::own()->members, [this](View row, const _clubmenber& member) {
        showName(row, member.name, member.id);
        row[118].text(postText(member.post));
        row[112].text(playerTitleText(member.designation));
        row[110].text(member.contribution);
        row[113].text(member.honour);
        // The leader's row shows no box, so he can't be ticked for another post or for expulsion.
        // The handler copies the id because the record may be replaced by later news.
        row[Tick]
            .show(leads() && member.post != groups::Leader)
            .lit(member.id == chosenMember)
            .onToggle([this, row, id = member.id](bool ticked) {
                chosenMember = ticked ? id : 0;
                // Only one member can be ticked: if A is lit and B gets ticked, this loop puts out
                // A and lights B. Unticking passes false and puts out all of them.
                for (const View& each : members) each[Tick].lit(ticked && each == row);
                showDeeds();
            });
    });
}

std::string UI_Group_Government::getMembNameByID(int64_t id) {
    return groups::member(id) ? groups::member(id)->name : "";
}

void UI_Group_Government::mailtomember() { newMail::getInstance()->sendMailToGroupMenbers(); }

void UI_Group_Government::changeMembJobs() {
    // The member may have left between the tick and the tap.
    if (!groups::member(chosenMember)) return;
    const int post = groups::getMembPositionByID(chosenMember);
    // A smaller number is a higher post. Someone with post 2 may change a member with post 3, but
    // not another with post 2.
    if (!leads() && groups::getMembPositionByID(self().getPlayerID()) >= post)
        return say(msg::PostDoesNotAllow, Information);
    jobPanel[16].text(getMembNameByID(chosenMember));
    UI_Commonbg::popUp(jobPanel);
    // Starts the panel at the present post, so chosenPost always belongs to the member shown, even
    // if nothing is picked from the list.
    ChangeShowJobInfo(post);
}

// Remembers the post and describes it, but sends nothing; that waits for changeMembJobsSure. A
// post without a record in the tables gets a blank description.
void UI_Group_Government::ChangeShowJobInfo(int post) {
    const GameGuildPost* record = tables().GetGameGuildPost(post);
    chosenPost = post;
    jobPanel[PostList].hide();
    jobPanel[PostButton].text(postText(post));
    jobPanel[4656][4676].text(record ? record->changedes : " ");
}

void UI_Group_Government::changeMembJobsSure() {
    constexpr int LastHighType = 3;
    jobPanel.hide();
    // The type of the post decides the kind of request: type 3 still goes as GiveHighPost, type 4
    // as GiveLowPost. Without a record nothing is sent, though the panel is closed already.
    if (const GameGuildPost* post = tables().GetGameGuildPost(chosenPost))
        hub().DoClubOP(groups::ownId(),
                       post->type > LastHighType ? groups::GiveLowPost : groups::GiveHighPost, chosenMember,
                       "", "", chosenPost, 0, then::PostGiven);
}

void UI_Group_Government::kickOffMembers() {
    // The exchange hands over the id and clears the tick in one step. The redraw below then greys
    // the button out at once, so a second tap can't send the request again.
    hub().DoClubOP(groups::ownId(), groups::Expel, std::exchange(chosenMember, 0), "", "",
                   groups::getMembPositionByID(self().getPlayerID()), 0, then::MemberExpelled);
    nextmembers();
}

// -- Applicants

static std::vector<_invite> applications() {
    // The invites of the group hold other kinds of request too, so only applications are copied
    // out. Without a group the result is empty.
    std::vector<_invite> open;
    if (groups::own())
        std::ranges::copy_if(groups::own()->invites, std::back_inserter(open),
                             [](const _invite& each) { return each.kind == groups::Application; });
    return open;
}

void UI_Group_Government::nextinvite() {
    const std::vector<_invite> listed = applications();
    // Forgets ticks whose application is gone: with 7 and 9 ticked and a new list of 9 and 12,
    // only 9 stays. Otherwise passinvite would still answer 7.
    std::erase_if(chosenApplications,
                  [&](int64_t id) { return !std::ranges::count(listed, id, &_invite::id); });
    applicants.fill(listed, [this](View row, const _invite& application) {
        // Two ids are in play: the name opens the applicant by inviterId, while the tick and the
        // answer go by the id of the application.
        showName(row, application.inviterName, application.inviterId);
        row[Tick]
            .lit(chosenApplications.contains(application.id))
            .onToggle([this, id = application.id](bool ticked) {
                // Insert and erase return different types; the casts to void let both stand in one
                // conditional.
                ticked ? void(chosenApplications.insert(id)) : void(chosenApplications.erase(id));
                showDeeds();
            });
    });
    // The ticked ids are all in the list by now, so equal sizes mean that each one is ticked. An
    // empty list would also compare equal, 0 to 0, hence the first test.
    approval[TickAll].lit(!listed.empty() && chosenApplications.size() == listed.size());
    showDeeds();
}

void UI_Group_Government::tickAll(bool ticked) {
    chosenApplications.clear();
    if (ticked)
        for (const _invite& application : applications()) chosenApplications.insert(application.id);
    for (const View& row : applicants) row[Tick].lit(ticked);
    // Set here as well because passinvite calls this without a tap on the box.
    approval[TickAll].lit(ticked);
    showDeeds();
}

void UI_Group_Government::passinvite() {
    for (int64_t id : chosenApplications) hub().DoJoinClub(id, groups::Accept, then::ApplicantAccepted);
    // Comes after the loop, since it empties the very set that the loop walks through.
    tickAll(false);
}

void UI_Group_Government::dispassinvite() {
    for (int64_t id : chosenApplications) hub().DoJoinClub(id, groups::Withdraw, then::InvitationRefused);
    // The ticks stay for now; nextinvite removes them once the refreshed group no longer lists the
    // applications.
    hub().DoRefreshClubInfo(groups::ownId(), then::NextApplicant);
}
