/*
 * Keeps what is known of one player, such as money, group, rank and scores, mostly behind getters
 * and setters. The score setters cut their value to an upper limit; the other setters store what
 * they are given, and no setter touches a second field. The total therefore does not follow a
 * changed score: getScoreTotal works it out anew from the limited scores at each call and stores
 * it, which is why it is not const. A few values are open as public fields.
 */
#pragma once

#include "game/data/QV7UserDataBase.h"

#include <algorithm>
#include <cstdint>
#include <map>
#include <string>
#include <utility>

// What everybody may know of a player.
class UserPlayerInfo : public QV7UserDataBase {
public:
    UserPlayerInfo() : QV7UserDataBase(5) {}

    // CheckHasGetMonthCard builds its store key from this id, so another id reads another date.
    int64_t getPlayerID() const { return id; }
    void setPlayerID(int64_t value) { id = value; }
    int64_t getPlayerMoney() const { return money; }
    // Does not follow the two setters below. Whoever changes bought or given diamonds must set
    // this sum as well if they are to agree.
    void setPlayerMoney(int64_t value) { money = value; }
    int64_t getPlayerUnbindingMoney() const { return unboundMoney; }
    void setPlayerUnbindingMoney(int64_t value) { unboundMoney = value; }
    int64_t getPlayerBindingMoney() const { return boundMoney; }
    void setPlayerBindingMoney(int64_t value) { boundMoney = value; }
    int64_t getPlayerAccPoint() const { return accPoint; }
    void setPlayerAccPoint(int64_t value) { accPoint = value; }
    int64_t getPlayerClubID() const { return clubId; }
    // Changes the id alone. Group name, flag name and post keep their old values until their own
    // setters are called, also when 0 is set for no group.
    void setPlayerClubID(int64_t value) { clubId = value; }
    // Refers to the stored string, as do the other string getters: a kept reference shows later
    // changes and must not outlive this object.
    const std::string& getPlayerNick() const { return nick; }
    void setPlayerNick(const std::string& value) { nick = value; }
    int32_t getPlayerGender() const { return gender; }
    void setPlayerGender(int32_t value) { gender = value; }
    int32_t getPlayerFaction() const { return faction; }
    void setPlayerFaction(int32_t value) { faction = value; }
    int32_t getPlayerHoner() const { return honour; }
    void setPlayerHoner(int32_t value) { honour = value; }
    int32_t getPlayerRecord() const { return record; }
    void setPlayerRecord(int32_t value) { record = value; }
    int64_t getPlayerDesignation() const { return designation; }
    // Expects the value already split from the rank: a "design" of 30012 is designation 12 and
    // rank 3. Nothing here takes it apart. Below 10,000 it also fits the 32 bits to which
    // landLimit narrows it.
    void setPlayerDesignation(int64_t value) { designation = value; }
    int32_t getPlayerDesignationRank() const { return designationRank; }
    void setPlayerDesignationRank(int32_t value) { designationRank = value; }
    int32_t getPlayerThumbnail() const { return thumbnail; }
    void setPlayerThumbnail(int32_t value) { thumbnail = value; }
    const std::string& getPlayerThumbnailURL() const { return thumbnailUrl; }
    void setPlayerThumbnailURL(const std::string& value) { thumbnailUrl = value; }
    int32_t getPlayerNuclear() const { return nuclear; }
    void setPlayerNuclear(int32_t value) { nuclear = value; }
    int32_t getPlayerInfomationDetail() const { return informationDetail; }
    void setPlayerInfomationDetail(int32_t value) { informationDetail = value; }
    int32_t getPlayerLoginTimes() const { return loginTimes; }
    void setPlayerLoginTimes(int32_t value) { loginTimes = value; }
    int32_t getClubPos() const { return clubPost; }
    void setClubPos(int32_t value) { clubPost = value; }
    int32_t getCityNum() const { return cityCount; }
    void setCityNum(int32_t value) { cityCount = value; }
    int32_t getTotalPopulation() const { return totalPopulation; }
    void setTotalPopulation(int32_t value) { totalPopulation = value; }
    int32_t getOfficerFriendShip() const { return officerFriendship; }
    void setOfficerFriendShip(int32_t value) { officerFriendship = value; }
    const std::string& getClubName() const { return clubName; }
    void setClubName(const std::string& value) { clubName = value; }
    const std::string& getFlagName() const { return flagName; }
    void setFlagName(const std::string& value) { flagName = value; }

    // Scores stop at a limit so that each adds at most 10,000 to the total.
    float getScoreBuild() const { return scoreBuild; }
    // Only the upper end is cut: 150 is kept as 100, while a negative score stays negative and
    // lowers the total. The field is private, so getScoreTotal can rely on the limit without
    // checking again.
    void setScoreBuild(float value) { scoreBuild = std::min(value, scoreLimit); }
    float getScoreEconomic() const { return scoreEconomic; }
    void setScoreEconomic(float value) { scoreEconomic = std::min(value, scoreLimit); }
    float getScoreWar() const { return scoreWar; }
    // War weighs 120 in the total, not 100, so it takes the lower limit: 90 is kept as 83.333.
    void setScoreWar(float value) { scoreWar = std::min(value, heavyScoreLimit); }
    float getScoreArmy() const { return scoreArmy; }
    void setScoreArmy(float value) { scoreArmy = std::min(value, scoreLimit); }
    float getScoreSafe() const { return scoreSafe; }
    // Weighs 120 as well. The limit chosen in a setter has to match the weight in getScoreTotal.
    void setScoreSafe(float value) { scoreSafe = std::min(value, heavyScoreLimit); }
    float getScoreTechnology() const { return scoreTechnology; }
    void setScoreTechnology(float value) { scoreTechnology = std::min(value, scoreLimit); }
    float getScoreResource() const { return scoreResource; }
    void setScoreResource(float value) { scoreResource = std::min(value, scoreLimit); }
    float getScoreOfficer() const { return scoreOfficer; }
    void setScoreOfficer(float value) { scoreOfficer = std::min(value, heavyScoreLimit); }
    // The weighted sum of the scores, cut to a whole number after every addition.
    int32_t getScoreTotal();

    // One date for each id; assigning to an id again replaces its date.
    std::map<int32_t, int64_t> achievements; // "pachiev": id ("paid") to date ("padate")
    int64_t capitalCityId = 0;               // "uccid"
    int32_t shownMedal = 0;                  // "aa": the commander's portrait
    int64_t groupContribution = 0;           // "cmembercon"
    int32_t ronum = 0;                       // "ronum"
    int32_t sid = 0;                         // "sid"
    int32_t uad = 0;                         // "uad"

private:
    // Follows from the weight: 10,000 / 100. A changed weight in getScoreTotal needs a changed
    // limit here.
    static constexpr float scoreLimit = 100.0F;
    // 10,000 / 120, rounded down so that the product, 9999.96, stays under 10,000. With all eight
    // scores at their limits the total is 79,997, as each of the three heavy ones loses its
    // fraction.
    static constexpr float heavyScoreLimit = 83.333F;

    int64_t id = 0;                // "PLAYER_ID"
    int64_t money = 0;             // diamonds, bought and given
    int64_t unboundMoney = 0;      // "umoney": bought
    int64_t boundMoney = 0;        // "bmoney": given by the game
    int64_t accPoint = 0;          // "uacp"
    int64_t clubId = 0;            // "clubid": group, 0 for none
    std::string nick;              // "unick"
    int32_t gender = 0;            // "gender"
    int32_t faction = 0;           // "faction": 1 Allies, 2 Axis
    int32_t honour = 0;            // "honer"
    int32_t record = 0;            // "record"
    int64_t designation = 0;       // "design" modulo 10000
    int32_t designationRank = 0;   // "design" / 10000
    int32_t thumbnail = 0;         // "uthum"
    std::string thumbnailUrl;      // "uthumu"
    int32_t nuclear = 0;           // "nuclear"
    int32_t informationDetail = 0; // "infodetail"
    int32_t loginTimes = 0;        // "lcount"
    int32_t clubPost = 0;          // "cpos": post in the group
    int32_t cityCount = 0;         // "citynum"
    int32_t totalPopulation = 0;   // "totalpop"
    int32_t officerFriendship = 0; // "ofriend"
    std::string clubName;          // "cname"
    std::string flagName;          // "fname"
    float scoreBuild = 0;          // "psb"
    float scoreEconomic = 0;       // "pse"
    float scoreWar = 0;            // "psw"
    float scoreArmy = 0;           // "psa"
    float scoreSafe = 0;           // "psd"
    float scoreTechnology = 0;     // "pst"
    float scoreResource = 0;       // "psr"
    float scoreOfficer = 0;        // "pso"
    int32_t scoreTotal = 0;
};
