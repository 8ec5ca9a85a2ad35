/*
 * Writes one mail and sends it to the members of the player's group one by one. Both ways in go
 * through showNewMail, which builds the form afresh.
 */
#include "game/ui/group/mail/newMail.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/groups.h"
#include "game/ui/group/mail/mails.h"
#include "game/ui/kit/kit.h"

enum { Form = 64 };

void newMail::initcontrols() {
    const View form = ui[Form];
    title = TextBox(form[55], UI_NewMail_Delegate::getInstance());
    body = TextBox(form[70], UI_NewMail_Delegate::getInstance());
    form[71].onTap([this] { title.openKeyboard(); });
    form[77].onTap([this] { body.openKeyboard(); });
    form[54].onTap([this] { sendmail(); });
    form[61].onTap([this] { closeNewMail(); });
}

void newMail::showNewMail() {
    // Unloading first makes show build the form anew, without words from the last time.
    unload();
    show();
    UI_Commonbg::popUp(ui[Form]);
}

void newMail::sendMailToGroupMenbers() { showNewMail(); }

void newMail::sendBatlogToOthers(const std::string& battleLog) {
    showNewMail();
    ui[Form][62].show();
    // Filled in after showNewMail, which would otherwise discard the text along with the old form.
    body.text(battleLog);
}

void newMail::sendmail() {
    constexpr int LongestTitle = 20;
    if (!CommmonOp::checkInputValidity(title.typedOrBlank(), CommmonOp::NotEmpty, LongestTitle))
        return say(msg::BadTitle, Information);
    // The first send that fails ends the loop and leaves the form open with its words.
    if (const UserClub* group = groups::own())
        for (const _clubmenber& member : group->members)
            if (!hub().DoSendMail(member.name, title.typedOrBlank(), body.typedOrBlank(), mails::Group, 0))
                return; // he has heard it, and may try again
    closeNewMail();
}
