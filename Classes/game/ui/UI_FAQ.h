#pragma once

#include "game/ui/Single.h"

#include <cstdint>

// Topics that players discuss and vote on.
class UI_FAQ : public Single<UI_FAQ> {
public:
    void showFAQ();
    void closeFAQ();
    void OnRefreshVoteList();
    void OnRefreshVoteDetail();
    void OnRefreshMyVoteList();
    void HideNewVote();

    int64_t selectedTopic = 0;
};
