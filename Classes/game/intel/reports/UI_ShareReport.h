#pragma once

#include "game/ui/kit/PopUp.h"
#include "game/ui/kit/TextBox.h"

#include <memory>

class FightReport;
class ReportBase;

// Cuts a comment to the width of its box.
class UI_ShareReport_Delegate : public Single<UI_ShareReport_Delegate>, public eng::EditBoxDelegate {
public:
    void editBoxEditingDidBegin(eng::EditBox*) override {}
    void editBoxEditingDidEnd(eng::EditBox*) override {}
    void editBoxTextChanged(eng::EditBox*, const std::string&) override {}
    void editBoxReturn(eng::EditBox* box) override;
    static std::string utf8_substr(const std::string& text, size_t start,
                                   size_t count); // "" when it is no UTF-8
};

// Passes a battle or spy report on: to the chats, or with a comment to the group's list.
class UI_ShareReport : public PopUp<UI_ShareReport> {
public:
    enum Channel { WorldChat = 1, GroupChat = 3 };

    void showmenu(int64_t reportId);
    void closemenu();
    static bool post(const ReportBase& report, Channel channel); // false when nothing could be sent

private:
    friend class Single<UI_ShareReport>;
    UI_ShareReport() : PopUp("ui_share.json", 1000000) {}
    void initcontrols() override;
    void showSummary() const;
    void send();

    View panel, comment;
    std::shared_ptr<FightReport> report;
};
