#pragma once

#include "game/fight/model/FightReport.h"
#include "game/fight/model/Replay.h"

// The report of a battle that is over, which can be played back once its turns have come.
class ReplayReport : public FightReport, public Replay {
public:
    enum Result { DefenderWon, AttackerWon, Draw };

    ReplayReport() = default;

    // Builds the frames, once. False, and only the first frame, without turns or result slots.
    bool PrepareFrames();
    std::string reportText(const ReplayFrame* frame) const;
    Result getResult() const;

    ReportAmounts amounts;

protected:
    explicit ReplayReport(Kind kind) : FightReport(kind) {}
};

// Of a battle of the campaign.
class QuestReport : public ReplayReport {
public:
    QuestReport() : ReplayReport(Quest) {}
};
