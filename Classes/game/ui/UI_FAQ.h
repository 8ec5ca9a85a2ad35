#pragma once

#include "game/ui/Single.h"

// Topics that players discuss and vote on.
class UI_FAQ : public Single<UI_FAQ> {
public:
    void showFAQ();
    void OnRefreshVoteList();
    void OnRefreshVoteDetail();
    void OnRefreshMyVoteList();
    void HideNewVote();
};
