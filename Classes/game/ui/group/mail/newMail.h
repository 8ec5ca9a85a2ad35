#pragma once

#include "game/ui/kit/PopUp.h"
#include "game/ui/kit/TextBox.h"

using UI_NewMail_Delegate = BlankEraser;

// Writing one mail to all members of the group.
class newMail : public PopUp<newMail> {
public:
    void sendMailToGroupMenbers();
    void sendBatlogToOthers(const std::string& battleLog); // the same form, with the log as its words
    void closeNewMail() { unload(); }

private:
    friend class Single<newMail>;
    newMail() : PopUp(&newMail::closeNewMail, "ui_sendmail.json", 10000) {}
    void initcontrols() override;
    void showNewMail();
    void sendmail();

    TextBox title, body;
};
