#pragma once

#include "game/net/BasePresenter.h"

#include <cstdint>
#include <json/forwards.h>
#include <string>
#include <utility>
#include <vector>

class BaseResponse;
struct GameServer;
class UserTroop;

// The client of the game server and, before the log-in, of the account server: logs in, keeps the connection
// alive and sends every request. A request function answers 0 when nothing was sent. Some requests change so
// much that only one may be under way: they clear the ready flag, which the next answer sets again.
class LoginPresenter : public BasePresenter<LoginPresenter> {
public:
    // Sends the log-in, on the open connection or on a new one to the chosen server.
    int Login(const std::string& account, const std::string& password, bool reconnect);
    void OnConnected();
    // Always on a new connection.
    int Reconnect(bool reconnect);
    int Disconnect();
    void Run(float dt);
    void ProcessCommand(const boost::shared_ptr<BaseResponse>& answer);
    static const GameServer* getserver();                                 // the account server
    bool isAnswered() const { return loggedIn && !unansweredHeartbeats; } // else the line may be dead

    std::string account;
    std::string password;
    std::string token; // from the account server
    bool tokenReceived = false;
    bool reconnects = false; // what Login or Reconnect was last told
    bool loggedIn = false;
    bool comingBack = false;  // the line broke: logs in again, at the heartbeat's pace
    bool firstLogin = true;   // the view has yet to go to the capital
    bool firstRefresh = true; // the next player information starts the loading
    bool reconnectedAfterAbsence = false;
    bool ready = true;
    int refusedLogins = 0; // one after the other
    int serverId = 0;
    int actionGrid = 0;   // the cell of the last request that changes the map
    int finishedTask = 0; // of the last request that a quest is done
    int unansweredHeartbeats = 0;
    int64_t logoutTime = 0; // seconds

    // account and player
    int RequestVerification(const std::string& mobile, int verifiedType);
    int RegisterNewuser(const std::string& uname, const std::string& upwd, const std::string& mvalid,
                        const Json::Value& from);
    int ResetPassword(const std::string& uname, const std::string& upwd, const std::string& mvalid);
    int NewVister();
    int RequestLoginToken(const std::string& uname, const std::string& upwd);
    int RefreshServerList();
    int RefreshLoginNotice();
    int CheckUsername(const std::string& uname);
    int NewUser(const std::string& unick, int faction, int image);
    int RegisterUser(const std::string& uname, const std::string& upwd, const std::string& nuname,
                     const std::string& nupwd);
    int RefreshPlayerInfo(int uiindex);
    int RefreshData(int rdtype, int64_t rcid, int uiindex, int64_t ropid);
    int RefreshDataDirectly(int rdtype, int64_t rcid, int uiindex); // logged in or not
    int ModifyProfile();
    int SetHelpInfo(const std::vector<int>& hinfo);
    int ShowMedal(int aa);
    int RefreshNotice();
    int Offline();

    // cities, buildings and armies
    int BuildBuilding(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy, bool ba);
    int DegradeBuilding(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy, bool btolv1);
    int MoveBuilding(int64_t cityid, int64_t buid, int btpx, int btpy);
    int BuildArmy(int64_t cityid, const std::vector<int64_t>& buid, int aid, int anum);
    int DismissArmy(int aid, int anum);
    int HealWounded(int64_t cityid, int healtype);
    int BuildTech(int64_t cityid, int bid);
    int TimerFinish(int64_t cityid, int64_t timerid);
    int CancleTime(int64_t timerid);
    int CancleWait(int64_t timerid);
    int AccelerateTimer(int64_t timerid, int, int64_t cityid, int ttype);
    int AccelerateTimerByItem(int64_t timerid, int64_t cityid, int ttype, int iindex, int inum);
    int SetCityTax(int64_t cityid, int tax);
    int IncreaseCitySupport(int64_t cityid, int psupport);
    int ChangeCityName(const std::string& cname, int64_t cityid);
    int ChangeCapital(int64_t cityid);
    int ChangeToCity(int64_t cityid);
    int UseNewPolicy(int pindex, int ptime);
    int CancelPolicy(int pindex);
    int BuyPolicy(int pindex, int ptime);
    int SetCityDefenceList(int64_t cityid, const std::vector<int>& adl);
    int GetCityDefenceList(int64_t cityid);
    int RefreshGarrison(int64_t cityid);
    int AutoTransport(int64_t cityid, int64_t fcid, int64_t crop, int64_t steel, int64_t metal, int64_t oil,
                      int64_t gold);

    // officers
    int RefreshClubOfficer(int64_t cityid, int uiindex);
    int Drink(int64_t cityid, int cdtype, int dkcost);
    int HireOfficer(int64_t cityid, int64_t coid, int otype, bool dismiss);
    int HireQuickOfficer(int64_t cityid, int64_t offiid);
    int AppointOfficer(int64_t cityid, int64_t appoffid, int appoffpos);
    int LearOfficerSkill(int64_t, int64_t offiid, int offlskill, bool flag);
    int ForgetOfficerSkill(int64_t, int64_t offiid, int offlskill);
    int OfficerUpdate(int64_t cityid, int64_t offiid, int offuotype, const std::vector<int>& offuoid);
    int OfficerCopy(int64_t, int64_t offcoid, int64_t offctid, int);
    int IncreaseOfficerHonest(int64_t offiid, int ohonest);
    int PracticeOfficer(int pc, const std::vector<int64_t>& pol, int pgrid, int plv);
    int OfficerEvent(int kind, int64_t id);

    // map, troops and reports
    int RefreshMapInfo(int mapID, int centre, int range, bool mgridd, int uiindex);
    int ClickGrid(int grid);
    int BuildCity(int tpid, int cpx, int cpy, int ctype, const std::string& cname);
    int DestroyGrid(int gid, int mapID, bool dcity);
    int TroopMove(const UserTroop* troop, const std::vector<int>& route, int64_t cid, int kind, bool ab);
    int RefreshTroop(int64_t tid, int uiindex, int64_t cid);
    int RefreshTroopTrackInfo(const std::vector<int64_t>& tid);
    int RefreshNoFightReport(int64_t tid, int uiindex);
    int RequestIntel();
    int RefreshIntelligence(int uiindex);
    int GetFightResultList(int64_t rt, int uiindex);
    int ShareReport(int64_t rid, int rtype, const std::string& rc);
    int Decalre(int64_t dtid);
    int StartMining(int64_t cityid, int mgrid, int mtime, int mtype);
    int GainMining(int64_t cityid, int mgrid);
    int RefreshNpcCityInfo(int fcgid);
    int RecallNpccityTroop(int64_t tid, int fcgid);

    // groups
    int CreateClub(const std::string& clubname, int flagindex, int ccposx, int ccposy, int64_t cityid,
                   int cctype);
    int RefreshClub(int page, int uiindex, int tt);
    int RefreshClubInfo(int64_t clubid, int uiindex);
    int RefreshClubList(const std::vector<int64_t>& clubid, int uiindex);
    int InviteClub(int64_t ibeginid, int64_t itargetid, int itype, const std::string& istring,
                   const std::string& itname);
    int JoinClub(int64_t inviteid, int inviteop, int uiindex);
    int ClubOP(int64_t clubid, int cop, int64_t copt, const std::string& copd, const std::string& copb,
               int copap, int64_t coprid, int uiindex);
    int ClubOfficerOP(int64_t cityid, int64_t offiid, int coop);
    int ClubDiplomacy(int64_t clubid, int64_t dipcid, int dipop, int uiindex);
    int ClubContribute(int64_t cityid, const std::vector<std::pair<int, int64_t>>& gdonareso);
    int ClubBuy(int64_t cityid, int crtype, int64_t cres);
    int ClubBuildArmy(int64_t clubid, int aid, int anum);
    int RefreshClubCapital(int64_t clubid);
    int RefreshClubLog(int64_t clubid);
    int RefreshClubBattleRecord(int64_t clubid, int bindex, int eindex, bool eshared);
    int RefreshGroupMap(int rid);
    int RefreshGroupLand();
    int RefreshGroupTech(int uiindex);
    int ResearchGroupTech(int cti, int cct);
    int RefreshGroupShop();
    int BuyGroupShop(int si);

    // market, shops and items
    int RefreshTradeInfo(int restype, int64_t btime, int64_t etime);
    int RefreshTradeLog(int64_t btime, int64_t etime);
    int NewTrade(int restype, int rescount, float tprice);
    int DealTrade(int64_t tid);
    int CancelTrade(int64_t tid);
    int BuyItem(int iindex, int inum);
    int SaleItem(int iindex, int inum);
    int UseItem(int iindex, int uiindex, int64_t cityid, int64_t ipara);
    int UseItem(int iindex, int uiindex, int64_t cityid, int ipara, int gmid);
    int UseItem(int iindex, int uiindex, int64_t cityid, int64_t ipara, int64_t timerid, int ttype, int inum);
    int GetGoldShopInfo();
    int RefreshGoldShop();
    int BuyGoldShopSKU(int si, int64_t cityid);
    int RefreshFirstCharge();
    int GetMonthCardAward();
    int BuyMoney(const std::string& asp, int eid, const std::string& ctid);
    int GoogleBilling(const std::string& gdata, const std::string& gsign);
    int GetGift(const std::string& gn);

    // mail, votes and quests
    int Chat(int64_t target, const std::string& text, int channel, const std::string& targetNick);
    int RefreshMailList();
    int RefreshMailContent(int64_t mid);
    int SendMail(const std::string& mrecver, const std::string& mtitle, const std::string& mcontent,
                 int mtype, int64_t mlid);
    int DeleteMail(int64_t mid);
    int MailGetGift(int64_t mid);
    int RefreshVoteList(int page);
    int GetMyVoteList(int page);
    int RefreshVoteDetail(int64_t fid);
    int AgreeVote(int64_t fid);
    int DisagreeVote(int64_t fid);
    int NewVote(const std::string& tt, const std::string& ct);
    int GetTaskInfo();
    int NewTask(int tindex);
    int FinishTask(int tindex);
    int GetEventTaskStatus(int tindex);
    int FinishEventTask(int tindex);
    int RefreshOverlord(int uiindex);
    int OverlordReward(int mqin);

private:
    enum class Gate;
    bool Pass(Gate gate);
    int Send(Gate gate, const boost::shared_ptr<BaseCommand>& request);
    int NotSent(int32_t command) const; // 0; the player hears of an order for which there is no line
    template<class Command, class... Arguments> int Request(Gate gate, const Arguments&... arguments);

    bool HasConnection();
    void ConnectToAccountServer();

    float heartbeatTimer = 0;
    float silence = 0; // seconds since the first heartbeat that has no answer
    int64_t lastRun = 0;
};
