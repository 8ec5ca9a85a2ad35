#pragma once

#include "game/ui/kit/Screen.h"

class LoginReport;

// What happened while the player was away.
class UI_LoginReport : public Single<UI_LoginReport>, public Screen {
public:
    void showLoginReport();
    void closeLoginReport(); // by the frame, as it closes

private:
    friend class Single<UI_LoginReport>;
    UI_LoginReport() : Screen("ui_denglubaogao.json", 50000) {}
    void initcontrols() override;
    void showDetail();
    void showGoods(const LoginReport& report) const;
    void showTechnologies(const LoginReport& report);
    void showArmies(const LoginReport& report);
    static void showWoundedArmyByID(int armyId, View label);

    View panel;
    Rows technologies, armies;
};
