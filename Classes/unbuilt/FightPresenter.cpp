/*
 * Fight requests that return 0 at once, with nothing sent, downloaded or stored. The result is the
 * same for any id, so it says nothing about whether a fight or report exists.
 */
#include "game/fight/FightPresenter.h"

void FightPresenter::Run(float) {}
int FightPresenter::Disconnect() { return 0; }
int FightPresenter::Reconnect(bool) { return 0; }
int FightPresenter::FightOpen(int64_t) { return 0; }
int FightPresenter::FightCampaignOpen(int) { return 0; }
int FightPresenter::FightDiamondEnd(int64_t, int64_t, int) { return 0; }
int FightPresenter::FightEnd(int64_t) { return 0; }
// Two overloads share this name: three lists pick this one, while a fourth list and a bool pick
// the next; both return 0.
int FightPresenter::FinishFightStep(int64_t, const std::vector<int>&, const std::vector<int>&,
                                    const std::vector<int>&) {
    return 0;
}
int FightPresenter::FinishFightStep(int64_t, const std::vector<int>&, const std::vector<int>&,
                                    const std::vector<int>&, const std::vector<int>&, bool) {
    return 0;
}
int FightPresenter::DownloadReport(int64_t, int, int64_t, int) { return 0; }
int FightPresenter::DownloadReplay(int64_t, int, int64_t, int) { return 0; }
int FightPresenter::DownloadFightResult(int64_t, int, int) { return 0; }
int FightPresenter::DownloadFightReport(int64_t, int, int) { return 0; }
