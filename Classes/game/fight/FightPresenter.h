#pragma once

#include "game/net/BasePresenter.h"

#include <cstdint>
#include <vector>

// The client of the fight server.
class FightPresenter : public BasePresenter<FightPresenter> {
public:
    void Run(float dt);
    int Disconnect();
    int Reconnect(bool flag);
    int FightOpen(int64_t fightId);
    int FightCampaignOpen(int campaign);
    int FightDiamondEnd(int64_t fightId, int64_t otherId, int value);
    int FightEnd(int64_t fightId);
    int FinishFightStep(int64_t fightId, const std::vector<int>& stay, const std::vector<int>& attack,
                        const std::vector<int>& retreat);
    int FinishFightStep(int64_t fightId, const std::vector<int>& stay, const std::vector<int>& attack,
                        const std::vector<int>& retreat, const std::vector<int>& launch, bool early);
    int DownloadReport(int64_t reportId, int kind, int64_t entryId, int uiindex);
    int DownloadReplay(int64_t reportId, int kind, int64_t entryId, int uiindex);
    int DownloadFightResult(int64_t fightId, int kind, int uiindex);
    int DownloadFightReport(int64_t fightId, int kind, int uiindex);
};
