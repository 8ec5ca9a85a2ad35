#pragma once

#include "game/ui/kit/PopUp.h"

// The resources that a march carries. The planner keeps the amounts.
class UI_March_Resouce : public PopUp<UI_March_Resouce> {
public:
    void showmenu(int);
    void closemenu();

private:
    friend class Single<UI_March_Resouce>;
    UI_March_Resouce() : PopUp("march_add_resource.json", 6000) {}
    void initcontrols() override;
    void touchcarryinput(size_t kind);
    void OnLabelChanged();

    View panel;
};
