#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/TextBox.h"

// Carries what is typed on the garrison page into its note.
class UI_Garrison_Delegate : public eng::EditBoxDelegate {
public:
    void editBoxEditingDidBegin(eng::EditBox* box) override;
    void editBoxEditingDidEnd(eng::EditBox*) override {}
    void editBoxTextChanged(eng::EditBox*, const std::string& typed) override;
    void editBoxReturn(eng::EditBox* box) override { box->setVisible(false); }

    View note;
};

// The soldiers of friends who stay in the city, and the room that its embassy has for them.
class UI_Garrison : public Single<UI_Garrison>, public Screen {
public:
    void showmanagemenu();
    void onrefresharmydata();
    void hidemenu() { ui.hide(); }
    void closemenu();
    void touchlabel() const; // the keyboard writes into the note

private:
    friend class Single<UI_Garrison>;
    UI_Garrison() : Screen("ui_garrison.json", 3001) {}
    void initcontrols() override;
    void showlistpage();

    View embassy;
    TextBox noteBox;
    Rows tiles;
    UI_Garrison_Delegate typist;
};
