#pragma once

#include "game/ui/kit/PopUp.h"

class UserPlayerInfo;

// The pop-up of another player, or of the player himself as others see him.
class UI_Playerinfo : public PopUp<UI_Playerinfo> {
public:
    void showmenu(int64_t id, int rankingPlace); // place 0: unknown
    void closemenu();
    void onRefreshPlayerData();
    void onNotInvited(int reason); // a refusal::Joining, or 0
    void onRefreshClubData();

    // These give a member the post for which the tag stands. The layout has no such controls.
    void touchbutton(int tag) const;
    void touchlabel(int tag); // and closes

private:
    friend class Single<UI_Playerinfo>;
    UI_Playerinfo() : PopUp("ui_plinfo.json", 16000) {}
    void initcontrols() override;
    UserPlayerInfo* player() const; // null until the server has told of him
    bool isSelf() const;
    bool isPersonalEnemy() const;
    void ShowPersonalScore(UserPlayerInfo& shown);
    void showChart(bool compared);
    void showRelation(const UserPlayerInfo& shown);
    void showButtons(bool mayDeclareWar) const;
    void leaveFor(const std::function<void(const UserPlayerInfo&)>& next);
    void invite();
    void givePost(int post) const;

    int64_t playerId = 0;
};
