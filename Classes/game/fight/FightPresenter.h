#pragma once

#include "game/net/BasePresenter.h"

#include <cstdint>
#include <vector>

// The client of the fight server. It connects with the first request. A request answers 0 when nothing was
// sent; nothing waits and nothing is tried again.
class FightPresenter : public BasePresenter<FightPresenter> {
public:
    // Who has asked for a report: the answer names it again.
    enum Asker {
        ForReportPage = 67,
        ForSharedReport = 68,
        ForCache = 89,
        ForResult = 102,
        ForPracticePage = 139,
    };

    void Initialize() override { connection.reset(); }
    int Connect2Fight();
    int Reconnect(bool);
    int Disconnect();
    void OnConnected() {}
    void OnSignalReconnectedFail() {}
    void OnSignalLogin(boost::shared_ptr<BaseResponse>) {}
    void Run(float) { HandleAnswers(); }
    void ProcessCommand(boost::shared_ptr<BaseResponse> answer);

    int FightOpen(int64_t fightId);
    int FightCampaignOpen(int campaign);
    // Slots by their order; a list ends at its first negative.
    int FinishFightStep(int64_t fightId, const std::vector<int>& stay, const std::vector<int>& attack,
                        const std::vector<int>& retreat, const std::vector<int>& launch, bool early);
    int FinishFightStep(int64_t fightId, const std::vector<int>& stay, const std::vector<int>& attack,
                        const std::vector<int>& retreat);
    int FightDiamondEnd(int64_t fightId, int64_t payer, int cost);
    int FightEnd(int64_t fightId);

    // `entryId`: of the intelligence list, or 0.
    int DownloadReport(int64_t reportId, int kind, int64_t entryId, int uiindex);
    int DownloadReplay(int64_t reportId, int kind, int64_t entryId, int uiindex);
    int DownloadFightResult(int64_t reportId, int kind, int uiindex);
    int DownloadFightReport(int64_t reportId, int kind, int uiindex);

private:
    int open(int server);
    template<class Command> int Request(const char* logLine, const auto&... arguments);
    static bool isOpen(int64_t fightId); // on the battle screen

    int64_t reopened = 0; // the open fight, while the battle screen waits to be told of it anew
};
