/*
 * Opening, closing and vote refreshes leave the screen as it was.
 */
#include "game/ui/UI_FAQ.h"

void UI_FAQ::showFAQ() {}
void UI_FAQ::closeFAQ() {}
void UI_FAQ::OnRefreshVoteList() {}
void UI_FAQ::OnRefreshVoteDetail() {}
void UI_FAQ::OnRefreshMyVoteList() {}
void UI_FAQ::HideNewVote() {}
