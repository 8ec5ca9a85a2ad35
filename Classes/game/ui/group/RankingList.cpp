/*
 * Grows a list of ranked entries page by page: pulling past the end asks for more, and extend()
 * later adds rows for what the store has gained. Copies of a RankingList share one state.
 */
#include "game/ui/group/RankingList.h"

#include "game/ui/kit/kit.h"

RankingList::RankingList(Rows rows, groups::Ranking kind, int screen, int pages)
    : state(std::make_shared<State>(State{std::move(rows), kind, screen, pages})) {
    state->rows.onPulledEnd([*this] { askMore(); });
}

void RankingList::askMore() const {
    // Whole pages held are counted by integer division. With pages of 10 and a limit of 2, 19 rows
    // still ask for more and 20 don't.
    if (const int held = state->rows.size(); held / groups::RankingPage < state->pages)
        groups::askNextPage(state->kind, held, state->screen);
}

void RankingList::extend(const std::function<void(View, const TopInfo&, int)>& show) {
    Rows& rows = state->rows;
    if (!rows.list) return;
    for (int place = 0; const auto& entry : store().getTopInfo(state->kind))
        if (++place > rows.size()) show(rows.add(), *entry, place);
    rows.arrange();
}

void showRanked(View row, const TopInfo& entry, int place, const std::string& title) {
    constexpr int PlaceDigits = 4;
    eng::Widget* digits = CommmonOp::GetArtNumbers(place, PlaceDigits, 0, 0.5f);
    digits->setPos({73, 24});
    row[6760]->removeChildren();
    row[6760]->addChild(digits);
    row[78].text(entry.name);
    row[79].text(title);
    row[80].text(entry.secondName.empty() ? "-" : entry.secondName);
    row[81].text(entry.value);
}
