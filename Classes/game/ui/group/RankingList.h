#pragma once

#include "game/ui/group/groups.h"
#include "game/ui/kit/Rows.h"

#include <climits>

class TopInfo;

// One of the server's rankings in a list that grows page by page.
class RankingList {
public:
    RankingList() = default;
    // Pulled past its end it asks for more; the answers come under `screen`.
    RankingList(Rows rows, groups::Ranking kind, int screen, int pages = INT_MAX);

    // The next page, unless the last one was the last.
    void askMore() const;
    // Adds a row for each entry that has come since. Places count from 1.
    void extend(const std::function<void(View row, const TopInfo& entry, int place)>& show);

    const Rows& rows() const { return state->rows; }

private:
    struct State {
        Rows rows;
        groups::Ranking kind = groups::OfGroups;
        int screen = 0, pages = 0;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

// In a row of "ui_guildpanel.json".
void showRanked(View row, const TopInfo& entry, int place, const std::string& title);
