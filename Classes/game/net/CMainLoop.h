/*
 * Declares the one object through which screens, presenters and the data and net layers find each
 * other. InitMainLoop connects the lower layers, MainLoop then drives the frames, and the many Do
 * methods hand requests to the presenters game, fight and chat. What comes back from the fight
 * server enters by the on methods. The pointers to the map, the HUD and the presenters are shared
 * by everything that uses hub() and can be null, before the start as well as after restartGame.
 */
#pragma once

#include <boost/shared_ptr.hpp>
#include <cstdint>
#include <deque>
#include <json/forwards.h>
#include <memory>
#include <string>
#include <utility>
#include <vector>

// Declarations suffice here, as these types appear only behind pointers and references; whoever
// uses the objects includes their headers.
class CMap;
class CMiniMap;
class ChatPresenter;
class FightLayer;
class FightPresenter;
class FightReport;
class HUD;
class LoginPresenter;
struct Turninfo;
class UserTroop;
namespace eng {
class Node;
class UiLayer;
// Passed by value below, which a declaration may do with an incomplete type; callers and
// definitions need the whole type.
struct Point;
} // namespace eng

// The hub of the game. It runs everything that ticks, knows the connections and the great screens, and is the
// way by which every screen asks a server for something.
class CMainLoop {
public:
    // Built at the first call and never deleted, so the pointer holds until the process ends. The
    // language makes sure that the static is initialised once, even with several threads.
    static CMainLoop* CreateInstace() {
        static CMainLoop* const instance = new CMainLoop;
        return instance;
    }
    // Has to run before anything calls through dataCalls or netCalls. Running it again just fills
    // the same entries anew.
    int InitMainLoop(); // lets the floors below call up

    // Meant to be called once a frame with the time that has passed; the result is 0 whether the
    // game is paused or not.
    int MainLoop(float dt);
    int pause();
    int resume();
    // Pointers to the map taken earlier are invalid afterwards, since it is deleted. Fetch map,
    // hud, fight and chat from the hub again and test them.
    void restartGame(bool forgetAccount);
    void sdkLogout() { restartGame(false); }
    void OnVideoEnd();

    // touches, y growing downwards
    int ProcTouchDownEvent(eng::Node* sender, eng::Point at);
    int ProcHoldEvent(eng::Node* sender, eng::Point at);
    int ProcReleaseEvent(eng::Node* sender, eng::Point at);
    int ProcDragEvent(eng::Node* sender, eng::Point at, eng::Point before);

    // connecting
    int DoLogin(const std::string& account, const std::string& password);
    int DoLogin();
    // Gives the presenter's answer, on which DoReconnectByMask relies: 0 means that no attempt has
    // begun.
    int DoReconnet(bool flag);
    void DoReconnectByMask(); // the player's yes to "try again"
    // Needs the player's own data and hostToken in place, because both go out with the log-in.
    int DoLoginChat();
    int DoOffline();
    void dodisconnect();
    void sdkLoginCallback(const std::string& user, const std::string& access);
    void sdkLoginFailed();

    // state of the game server's presenter, 0 while there is none
    void DoSetLoginSuccess(bool flag);
    // Without a presenter the setters of this group do nothing: a value set too early is lost, and
    // the getter goes on giving 0.
    void DosetbFirst(bool flag);
    bool DogetbFirst() const;
    void DosetLogoutTime(int64_t seconds);
    int64_t DogetLogoutTime() const;
    void DoSetReconFlag(bool flag);
    bool DoGetReconFlag() const;
    void DosetGetTokenSuccess(bool flag);
    bool DogetGetTokenSuccess() const;
    std::string DoGetLoginToken() const;
    void setserverid(int id);
    int getserverid() const;

    // what the fight server and the shop answered
    int onFightBeginResponse(std::shared_ptr<FightReport> report);
    int onFinishFightStepResopnse(Turninfo* turn);
    int onDiamondEnd(int64_t fightId, int64_t value);
    void DoBuyProductSuccess();

    // account and player
    int DoRequestVerification(const std::string& mobile, int verifiedType);
    int DoRegisterNewuser(const std::string& uname, const std::string& upwd, const std::string& mvalid,
                          const Json::Value& from);
    int DoResetPassword(const std::string& uname, const std::string& upwd, const std::string& mvalid);
    int DoNewVister();
    int DoRequestLoginToken(const std::string& uname, const std::string& upwd);
    // Sends nothing while there is no presenter, whereas the requests above it go through made().
    int DoRefreshServerList();
    int DoRefreshLoginNotice();
    int DoCheckUsername(const std::string& uname);
    int DoNewUser(const std::string& unick, int faction, int image);
    int DoRegisterUser(const std::string& uname, const std::string& upwd, const std::string& nuname,
                       const std::string& nupwd);
    // uiindex takes a value from then::, such as then::Nothing, and travels with the request. The
    // same holds for DoRefreshIntelligence and DoRefreshMapInfo.
    int DoRefreshPlayerInfo(int uiindex);
    int DoRefreshData(int rdtype, int64_t rcid, int uiindex, int64_t ropid);
    int DoModifyProfile();
    int DoSetHelpInfo(const std::vector<int>& hinfo);
    int DoShowMedal(int aa);
    int DoRefreshNotice();

    // cities, buildings and armies
    int DoBuildBuilding(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy, bool ba);
    int DoDegradeBuilding(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy, bool btolv1);
    int DoMoveBuilding(int64_t cityid, int64_t buid, int btpx, int btpy);
    int DoBuildArmy(int64_t cityid, const std::vector<int64_t>& buid, int aid, int anum);
    int DoDismissArmy(int aid, int anum);
    int DoHealWounded(int64_t cityid, int healtype);
    int DoBuildTech(int64_t cityid, int bid);
    int DoTimerFinish(int64_t cityid, int64_t timerid);
    int DoCancleTime(int64_t timerid);
    int DoCancleWait(int64_t timerid);
    // The unnamed argument has no effect; the presenter gets 0 in its place.
    int DoAccelerateTimer(int64_t timerid, int, int64_t cityid, int ttype);
    int DoAccelerateTimerByItem(int64_t timerid, int64_t cityid, int ttype, int iindex, int inum);
    int DoSetCityTax(int64_t cityid, int tax);
    int DoIncreaseCitySupport(int64_t cityid, int psupport);
    int DoChangeCityName(const std::string& cname, int64_t cityid);
    int DoChangeCapital(int64_t cityid);
    int DoChangeToCity(int64_t cityid);
    int DoUseNewPolicy(int pindex, int ptime);
    // The second argument is ignored, and its default lets callers leave it out.
    int DoCancelPolicy(int pindex, int = 0);
    int DoBuyPolicy(int pindex, int ptime);
    int DoSetCityDefenceList(int64_t cityid, const std::vector<int>& adl);
    int DoGetCityDefenceList(int64_t cityid);
    int DoRefreshGarrison(int64_t cityid);
    // The five amounts have one type, so the compiler won't notice two of them swapped. Keep to
    // crop, steel, metal, oil, gold.
    int DoAutoTransport(int64_t cityid, int64_t fcid, int64_t crop, int64_t steel, int64_t metal, int64_t oil,
                        int64_t gold);

    // officers
    int DoRefreshClubOfficer(int64_t cityid, int uiindex);
    int DoDrink(int64_t cityid, int cdtype, int dkcost);
    int DoHireOfficer(int64_t cityid, int64_t coid, int otype, bool dismiss);
    int DoHireQuickOfficer(int64_t cityid, int64_t offiid);
    int DoAppointOfficer(int64_t cityid, int64_t appoffid, int appoffpos);
    // Here and in the next method the first argument is ignored, and 0 is passed on.
    int DoLearOfficerSkill(int64_t, int64_t offiid, int offlskill, bool flag);
    int DoForgetOfficerSkill(int64_t, int64_t offiid, int offlskill);
    int DoOfficerUpdate(int64_t cityid, int64_t offiid, int offuotype, const std::vector<int>& offuoid);
    int DoOfficerCopy(int64_t, int64_t offcoid, int64_t offctid, int);
    int DoIncreaseOfficerHonest(int64_t offiid, int ohonest);
    int DoPracticeOfficer(int pc, const std::vector<int64_t>& pol, int pgrid, int plv);
    int DoOfficerEvent(int kind, int64_t id);

    // map, troops and reports
    int DoRefreshMapInfo(int mapID, int centre, int range, bool mgridd, int uiindex);
    int DoClickGrid(int cell);
    int DoBuildCity(int kind, int x, int y, const std::string& name, int other);
    int DoDestroyGrid(int gid, int mapID, bool dcity);
    // The route must hold at least one cell; with an empty one nothing is sent and the result is
    // 0.
    int DoTroopMove(const UserTroop* troop, const std::vector<int>& route, int64_t cid, int kind, bool ab);
    int DoRefreshTroop(int64_t tid, int uiindex, int64_t cid);
    int DoRefreshTroopTrackInfo(const std::vector<int64_t>& tid);
    int DoRefreshNoFightReport(int64_t tid, int uiindex);
    int DoRequestIntel();
    int DoRefreshIntelligence(int uiindex);
    int DoGetFightResultList(int64_t rt, int uiindex);
    int DoShareReport(int64_t rid, int rtype, const std::string& rc);
    int DoDecalre(int64_t dtid);
    int DoStartAutoMining(int64_t cityid, int mgrid, int mtime);
    int DoStartMining(int64_t cityid, int mgrid);
    int DoGainMining(int64_t cityid, int mgrid);
    int DoRefreshNpcCityInfo(int fcgid);
    int DoRecallNpccityTroop(int64_t tid, int fcgid);

    // groups
    int DoCreateClub(const std::string& clubname, int flagindex, int ccposx, int ccposy, int64_t cityid,
                     int cctype);
    int DoRefreshClub(int page, int uiindex, int tt);
    int DoRefreshClubInfo(int64_t clubid, int uiindex);
    int DoRefreshClubList(const std::vector<int64_t>& clubid, int uiindex);
    int DoInviteClub(int64_t ibeginid, int64_t itargetid, int itype, const std::string& istring,
                     const std::string& itname);
    int DoJoinClub(int64_t inviteid, int inviteop, int uiindex);
    int DoClubOP(int64_t clubid, int cop, int64_t copt, const std::string& copd, const std::string& copb,
                 int copap, int64_t coprid, int uiindex);
    int DoClubOfficerOP(int64_t cityid, int64_t offiid, int coop);
    int DoClubDiplomacy(int64_t clubid, int64_t dipcid, int dipop, int uiindex);
    int DoClubContribute(int64_t cityid, const std::vector<std::pair<int, int64_t>>& gdonareso);
    int DoClubBuy(int64_t cityid, int crtype, int64_t cres);
    int DoClubBuildArmy(int64_t clubid, int aid, int anum);
    int DoRefreshClubCapital(int64_t clubid);
    int DoRefreshClubLog(int64_t clubid);
    int DoRefreshClubBattleRecord(int64_t clubid, int bindex, int eindex, bool eshared);
    int DoRefreshGroupMap(int rid);
    int DoRefreshGroupLand();
    int DoRefreshGroupTech(int uiindex);
    int DoResearchGroupTech(int cti, int cct);
    int DoRefreshGroupShop();
    int DoBuyGroupShop(int si);

    // market, shops and items
    int DoRefreshTradeInfo(int restype, int64_t btime, int64_t etime);
    int DoRefreshTradeLog(int64_t btime, int64_t etime);
    int DoNewTrade(int restype, int rescount, float tprice);
    int DoDealTrade(int64_t tid);
    int DoCancelTrade(int64_t tid);
    int DoBuyItem(int iindex, int inum);
    int DoSaleItem(int iindex, int inum);
    // The number of arguments picks the overload: four for this one, five with gmid, seven with a
    // timer.
    int DoUseItem(int iindex, int uiindex, int64_t cityid, int64_t ipara);
    int DoUseItem(int iindex, int uiindex, int64_t cityid, int ipara, int gmid);
    int DoUseItem(int iindex, int uiindex, int64_t cityid, int64_t ipara, int64_t timerid, int ttype,
                  int inum);
    int DoGetGoldShopInfo();
    int DoRefreshGoldShop();
    int DoBuyGoldShopSKU(int si, int64_t cityid);
    int DoRefreshFirstCharge();
    int DoGetMonthCardAward();
    int DoBuyMoney(const std::string& asp, int eid, const std::string& ctid);
    int DoGoogleBilling(const std::string& gdata, const std::string& gsign);
    int DoGetGift(const std::string& gn);

    // mail, votes and quests
    int DoRefreshMailList();
    int DoRefreshMailContent(int64_t mid);
    int DoSendMail(const std::string& mrecver, const std::string& mtitle, const std::string& mcontent,
                   int mtype, int64_t mlid);
    int DoDeleteMail(int64_t mid);
    int DoMailGetGift(int64_t mid);
    int DoRefreshVoteList(int page);
    int DoGetMyVoteList(int page);
    int DoRefreshVoteDetail(int64_t fid);
    int DoAgreeVote(int64_t fid);
    int DoDisagreeVote(int64_t fid);
    int DoNewVote(const std::string& tt, const std::string& ct);
    int DoGetTaskInfo();
    int DoNewTask(int tindex);
    int DoFinishTask(int tindex);
    int DoGetEventTaskStatus(int tindex);
    int DoFinishEventTask(int tindex);
    int DoRefreshOverlord(int uiindex);
    int DoOverlordReward(int mqin);

    // fights
    int DoFightOpen(int64_t fightId);
    int DoFightCampaignOpen(int campaign);
    int DoFightDiamondEnd(int64_t fightId, int64_t otherId, int value);
    int DoFightEnd(int64_t fightId);
    // Both overloads take six arguments, so the types of the first and the last decide. An int
    // first and an int64_t last choose this one, an int64_t first and a bool last the next;
    // int64_t at both ends is ambiguous.
    int DoFinishFightStep(int, const std::vector<int>& stay, const std::vector<int>& attack,
                          const std::vector<int>& retreat, const std::vector<int>&, int64_t fightId);
    int DoFinishFightStep(int64_t fightId, const std::vector<int>& stay, const std::vector<int>& attack,
                          const std::vector<int>& retreat, const std::vector<int>& launch, bool early);
    int DoDownloadReport(int64_t reportId, int kind, int64_t entryId, int uiindex);
    int DoDownloadReplay(int64_t reportId, int kind, int64_t entryId, int uiindex);
    int DoDownloadFightResult(int64_t fightId, int kind, int uiindex);
    int DoDownloadFightReport(int64_t fightId, int kind, int uiindex);

    // chat
    int DoChat(int64_t target, const std::string& text, int channel, const std::string& targetNick);
    // Like the other calls of this group it creates no presenter, so chat has to be set first, as
    // DoLoginChat does.
    int DoReconnectChat();
    int DoChatOffline();
    int DoGetChatOfflineContent(int64_t playerId);

    // Owned by the hub as far as restartGame goes, which deletes it and leaves null.
    CMap* map = nullptr;
    // Outlives restartGame, which only pauses it and clears its rebuildAfterJump.
    CMiniMap* miniMap = nullptr;
    // Not deleted by the hub: restartGame merely forgets it, and null then means that the player
    // is out of the game.
    HUD* hud = nullptr;
    FightLayer* fightLayer = nullptr;
    eng::UiLayer* rootLayer = nullptr; // screens
    eng::UiLayer* boxLayer = nullptr;  // message boxes
    eng::UiLayer* rewardLayer = nullptr;

    // With password, filled by sdkLoginCallback and used by DoLogin() without arguments.
    std::string account;
    std::string password;
    // Sent to the chat server at log-in, with or without a club.
    std::string hostToken;
    // While set, MainLoop runs the log-in screens and nothing after them.
    bool paused = false;
    bool updateFinished = false;
    // Emptied by restartGame, so that cities of the last player aren't asked for on behalf of the
    // next.
    std::deque<int64_t> citiesToRefresh; // one after the other, each by the answer to the last

    // restartGame keeps this object and resets its flags, but lets go of fight and chat. Code that
    // holds a copy of those two pointers keeps a disconnected presenter alive.
    boost::shared_ptr<LoginPresenter> game;
    boost::shared_ptr<FightPresenter> fight;
    boost::shared_ptr<ChatPresenter> chat;

private:
    // Private, so that other code has to come through CreateInstace and can't make a second hub.
    CMainLoop() = default;
    void CheckReconnectByMask(float dt);
    // Settles an attempt to reconnect: it hides the mask, or counts a failure.
    void ReconnectedByMask();

    // While set, the waiting time of the mask stays at 0, so a second attempt can't begin beside
    // the first.
    bool reconnectsByMask = false; // and doesn't know yet whether the server is there
};

// The reference can be kept, but what hub().map or hub().chat gives has to be tested at each use.
inline CMainLoop& hub() { return *CMainLoop::CreateInstace(); }
