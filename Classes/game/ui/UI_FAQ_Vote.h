#pragma once

#include "game/ui/kit/PopUp.h"

#include <cstdint>

class CMainLoop;

// One topic of the board, and the player's vote on it.
class UI_FAQ_Vote : public PopUp<UI_FAQ_Vote> {
public:
    void ShowTopic(int64_t id);
    void closemenu() { unload(); }

private:
    friend class Single<UI_FAQ_Vote>;
    UI_FAQ_Vote() : PopUp("ui_FAQ_vote.json", 6000) {}
    void initcontrols() override;
    bool CheckIsVoted() const;
    void vote(int (CMainLoop::*request)(int64_t)) const;

    int64_t topicId = 0;
};
