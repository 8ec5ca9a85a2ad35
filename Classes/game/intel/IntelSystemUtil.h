#pragma once

#include "game/intel/IntelKind.h"

#include <list>
#include <map>
#include <memory>
#include <string>
#include <vector>

class ReportBase;
class TransportResultReport;
class UserIntelligence;
class UserTroop;

// All that follows from an entry of the intelligence list alone, and the line that carries a report into
// chat or mail. An entry may be null: it then is of no kind, and its texts are blank.
class IntelSystemUtil {
public:
    using Entry = const UserIntelligence*;
    IntelSystemUtil() = delete;

    // -- Kinds
    static bool IsMarch(Entry entry);
    static bool IsFightMarch(Entry entry);
    static bool IsBack(Entry entry);
    static bool IsComingHere(Entry entry); // back to the current city
    static bool IsFight(Entry entry);
    static bool IsEvent(Entry entry); // has a winner
    static bool IsWarning(Entry entry);
    static bool IsInvestReport(Entry entry);
    static bool IsTransportReport(Entry entry);
    static bool IsPracticeReport(Entry entry);
    static bool IsGarrisonReport(Entry entry);
    static bool IsQuest(Entry) { return false; } // a campaign's battles are listed like any other
    static bool IsQuestReport(Entry) { return false; }
    static bool PlayerIsWinner(Entry entry);
    static int GetReportRequestType(Entry entry); // an intel::Request
    static int CalcDiamondEndCost(Entry entry) { return IsFight(entry) ? 1 : -1; }

    // -- Pictures and texts. `battleType`: the bits of a battle report.
    static std::string GetIconFile(Entry entry);
    static std::string GetIconFileReport(int battleType);
    static std::string GetTypeString(Entry entry);
    static std::string GetSubtypeString(Entry entry);
    static std::string GetSubtypeStringReport(int battleType);
    static std::string getReportTypeString(int reportKind);
    static std::string MarchTypeString(Entry) { return ""; }
    static std::string TargetGridString(Entry entry);
    static int TargetGround(const UserIntelligence& entry); // as the server says it, else as the map has it
    // False for a place of the training area once he has left it: its cell has another level in Europe.
    static bool IsOnThisMap(const UserIntelligence& entry);

    // -- Times. `offset`: seconds that the local clock is ahead of the server's.
    static std::string StartTimeString(Entry entry);
    static std::string StartTimeWithDateString(Entry entry);
    static int64_t RemainSeconds(const UserIntelligence& entry, int64_t offset); // negative when it is over
    static std::string RemainTimeString(Entry entry, int64_t offset);
    static bool IsTimeUp(Entry entry, int64_t offset, int slack);

    // -- The player's list. Each container is filled anew by the next call of its function.
    static bool HasIntel(int64_t id);
    static const std::list<Entry>& GetFights();        // the highest id first
    static const std::list<Entry>& GetNewestMarches(); // the next to arrive first
    static const std::vector<int64_t>& GetFightIDs();
    static Entry GetIntelByTroopID(int64_t troopId);
    static int GetIntelligenceTypeByTroopID(int64_t troopId); // 0 without an entry

    // -- Troops
    static int64_t CalcArmyCapacity(const std::map<int32_t, int32_t>& armies, int64_t cityId);
    static std::unique_ptr<TransportResultReport> ParseTransportResult(const UserTroop* troop);

    // -- What the tutorial pretends
    static std::unique_ptr<UserIntelligence> GetFakeMarchIntelligence();
    static std::unique_ptr<UserIntelligence> GetFakeFightIntelligence();
    static std::unique_ptr<UserIntelligence> GetFakeReportIntelligence();

    // -- Share lines: [SHR]{"id":5,"type":1,"description":"Ada VS Bob"}
    static constexpr const char* ShareTag = "SHR";
    static std::string buildReportDescription(const ReportBase* report);
    static std::string buildShareLine(const ReportBase& report);
    static std::string buildShareLine(int64_t reportId, int kind, const std::string& description);
    static bool isCommand(const std::string& text, const std::string& tag);
    // Anybody can write such a line: what is missing or of another type reads as 0 or "".
    static int64_t ParseShareCmdReportID(const std::string& text);
    static int ParseShareCmdType(const std::string& text);
    static std::string ParseShareCmdDescription(const std::string& text);
    // Battle and spy reports stand alone; the others are read with their owner's entry.
    static bool IsShareable(int kind) { return kind == intel::BattleRequest || kind == intel::SpyRequest; }
};
