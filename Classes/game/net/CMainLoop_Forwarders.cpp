/*
 * Hands the screens' requests to the presenters game, fight and chat, and reads or sets some
 * values of the game's presenter. Requests that can come before a presenter is there, such as a
 * registration or the opening of a fight, go through made(); the others test the pointer and send
 * nothing while it is null. A result is either the presenter's own or a fixed 1 or 0 from
 * always(), and a fixed one doesn't tell whether anything was sent. Apart from the campaign's
 * index and the presenter's values, nothing is stored here.
 */
#include "engine/core/log.h"
#include "game/fight/FightPresenter.h"
#include "game/fight/FightSysManager.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/group/chat/ChatPresenter.h"

// By which the screens ask the servers.

// Whatever became of the request: callers go on as if it had been sent.
static int always(int answer, int) { return answer; }

// account and player
int CMainLoop::DoRequestVerification(const std::string& mobile, int verifiedType) {
    // The request is an argument of always(), so it has run before its result is thrown away:
    // should it give 0, the caller still gets 1.
    return always(1, made(game).RequestVerification(mobile, verifiedType));
}
int CMainLoop::DoRegisterNewuser(const std::string& uname, const std::string& upwd, const std::string& mvalid,
                                 const Json::Value& from) {
    // from is handed on by reference and not looked at here.
    return always(1, made(game).RegisterNewuser(uname, upwd, mvalid, from));
}
int CMainLoop::DoResetPassword(const std::string& uname, const std::string& upwd, const std::string& mvalid) {
    return always(1, made(game).ResetPassword(uname, upwd, mvalid));
}
// Goes through made(), because a visitor may arrive before any request has needed the presenter.
int CMainLoop::DoNewVister() { return always(1, made(game).NewVister()); }
int CMainLoop::DoRequestLoginToken(const std::string& uname, const std::string& upwd) {
    // sdkLoginCallback comes here, possibly as the first to need the presenter.
    return always(1, made(game).RequestLoginToken(uname, upwd));
}
// From here on most requests for the game's presenter test the pointer instead. A 0 can then mean
// that there is no presenter, or be the presenter's own answer.
int CMainLoop::DoRefreshServerList() { return game ? game->RefreshServerList() : 0; }
int CMainLoop::DoRefreshLoginNotice() { return game ? game->RefreshLoginNotice() : 0; }
int CMainLoop::DoCheckUsername(const std::string& uname) { return game ? game->CheckUsername(uname) : 0; }
int CMainLoop::DoNewUser(const std::string& unick, int faction, int image) {
    return game ? game->NewUser(unick, faction, image) : 0;
}
// Four strings in a row, the pair uname and upwd before the pair nuname and nupwd; the compiler
// won't notice them swapped.
int CMainLoop::DoRegisterUser(const std::string& uname, const std::string& upwd, const std::string& nuname,
                              const std::string& nupwd) {
    return game ? game->RegisterUser(uname, upwd, nuname, nupwd) : 0;
}
int CMainLoop::DoRefreshPlayerInfo(int uiindex) { return game ? game->RefreshPlayerInfo(uiindex) : 0; }
// uiindex stands between the two ids here, not at the end. The integer types convert into each
// other silently, so a wrong order compiles.
int CMainLoop::DoRefreshData(int rdtype, int64_t rcid, int uiindex, int64_t ropid) {
    return game ? game->RefreshData(rdtype, rcid, uiindex, ropid) : 0;
}
// The result is 0 even when the request went out, so it must not be read as a failure.
int CMainLoop::DoModifyProfile() { return always(0, game ? game->ModifyProfile() : 0); }
int CMainLoop::DoSetHelpInfo(const std::vector<int>& hinfo) {
    // dataCalls.sendHelpInfo ends here too, after copying its list into the vector.
    return always(1, game ? game->SetHelpInfo(hinfo) : 0);
}
int CMainLoop::DoShowMedal(int aa) { return always(1, game ? game->ShowMedal(aa) : 0); }
int CMainLoop::DoRefreshNotice() { return always(1, game ? game->RefreshNotice() : 0); }

// cities, buildings and armies
int CMainLoop::DoBuildBuilding(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy, bool ba) {
    return game ? game->BuildBuilding(cityid, bid, bpx, bpy, btpx, btpy, ba) : 0;
}
// Takes its arguments in the order of DoBuildBuilding, but the last flag is another one, so a call
// can't simply be switched from one method to the other.
int CMainLoop::DoDegradeBuilding(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy, bool btolv1) {
    return game ? game->DegradeBuilding(cityid, bid, bpx, bpy, btpx, btpy, btolv1) : 0;
}
// Names the building by the int64_t buid, where the two methods above use the int bid, and takes
// one pair of coordinates instead of two.
int CMainLoop::DoMoveBuilding(int64_t cityid, int64_t buid, int btpx, int btpy) {
    return game ? game->MoveBuilding(cityid, buid, btpx, btpy) : 0;
}
int CMainLoop::DoBuildArmy(int64_t cityid, const std::vector<int64_t>& buid, int aid, int anum) {
    return game ? game->BuildArmy(cityid, buid, aid, anum) : 0;
}
// Fixed at 0, whereas DoBuildArmy gives the presenter's answer.
int CMainLoop::DoDismissArmy(int aid, int anum) { return always(0, game ? game->DismissArmy(aid, anum) : 0); }
int CMainLoop::DoHealWounded(int64_t cityid, int healtype) {
    return game ? game->HealWounded(cityid, healtype) : 0;
}
int CMainLoop::DoBuildTech(int64_t cityid, int bid) {
    return always(0, game ? game->BuildTech(cityid, bid) : 0);
}
// The calls for timers differ in their fixed results: 1 here, but 0 for cancelling and
// accelerating. Code that treats them alike would read one of them wrongly.
int CMainLoop::DoTimerFinish(int64_t cityid, int64_t timerid) {
    return always(1, game ? game->TimerFinish(cityid, timerid) : 0);
}
int CMainLoop::DoCancleTime(int64_t timerid) { return always(0, game ? game->CancleTime(timerid) : 0); }
int CMainLoop::DoCancleWait(int64_t timerid) { return always(0, game ? game->CancleWait(timerid) : 0); }
int CMainLoop::DoAccelerateTimer(int64_t timerid, int, int64_t cityid, int ttype) {
    // The caller's second argument is dropped: with 7 passed in, the presenter still gets 0.
    return always(0, game ? game->AccelerateTimer(timerid, 0, cityid, ttype) : 0);
}
int CMainLoop::DoAccelerateTimerByItem(int64_t timerid, int64_t cityid, int ttype, int iindex, int inum) {
    return always(0, game ? game->AccelerateTimerByItem(timerid, cityid, ttype, iindex, inum) : 0);
}
int CMainLoop::DoSetCityTax(int64_t cityid, int tax) { return game ? game->SetCityTax(cityid, tax) : 0; }
int CMainLoop::DoIncreaseCitySupport(int64_t cityid, int psupport) {
    return game ? game->IncreaseCitySupport(cityid, psupport) : 0;
}
// Fixed at 1, like the two changes of city below, while the tax and the support above give the
// presenter's answer.
int CMainLoop::DoChangeCityName(const std::string& cname, int64_t cityid) {
    return always(1, game ? game->ChangeCityName(cname, cityid) : 0);
}
int CMainLoop::DoChangeCapital(int64_t cityid) { return always(1, game ? game->ChangeCapital(cityid) : 0); }
int CMainLoop::DoChangeToCity(int64_t cityid) { return always(1, game ? game->ChangeToCity(cityid) : 0); }
int CMainLoop::DoUseNewPolicy(int pindex, int ptime) { return game ? game->UseNewPolicy(pindex, ptime) : 0; }
// The second argument of the declaration is ignored; only pindex goes out.
int CMainLoop::DoCancelPolicy(int pindex, int) { return game ? game->CancelPolicy(pindex) : 0; }
int CMainLoop::DoBuyPolicy(int pindex, int ptime) { return game ? game->BuyPolicy(pindex, ptime) : 0; }
int CMainLoop::DoSetCityDefenceList(int64_t cityid, const std::vector<int>& adl) {
    return always(1, game ? game->SetCityDefenceList(cityid, adl) : 0);
}
int CMainLoop::DoGetCityDefenceList(int64_t cityid) {
    return always(1, game ? game->GetCityDefenceList(cityid) : 0);
}
int CMainLoop::DoRefreshGarrison(int64_t cityid) {
    return always(1, game ? game->RefreshGarrison(cityid) : 0);
}
// The order of the amounts has to match in the header, here and in the call below: oil, for
// example, is the sixth argument in all three places.
int CMainLoop::DoAutoTransport(int64_t cityid, int64_t fcid, int64_t crop, int64_t steel, int64_t metal,
                               int64_t oil, int64_t gold) {
    return game ? game->AutoTransport(cityid, fcid, crop, steel, metal, oil, gold) : 0;
}

// officers
int CMainLoop::DoRefreshClubOfficer(int64_t cityid, int uiindex) {
    return game ? game->RefreshClubOfficer(cityid, uiindex) : 0;
}
int CMainLoop::DoDrink(int64_t cityid, int cdtype, int dkcost) {
    // dataCalls.drink returns this answer to order(), so a fixed number here would hide from it
    // what the presenter said.
    return game ? game->Drink(cityid, cdtype, dkcost) : 0;
}
int CMainLoop::DoHireOfficer(int64_t cityid, int64_t coid, int otype, bool dismiss) {
    return game ? game->HireOfficer(cityid, coid, otype, dismiss) : 0;
}
int CMainLoop::DoHireQuickOfficer(int64_t cityid, int64_t offiid) {
    return game ? game->HireQuickOfficer(cityid, offiid) : 0;
}
int CMainLoop::DoAppointOfficer(int64_t cityid, int64_t appoffid, int appoffpos) {
    return game ? game->AppointOfficer(cityid, appoffid, appoffpos) : 0;
}
int CMainLoop::DoLearOfficerSkill(int64_t, int64_t offiid, int offlskill, bool flag) {
    // The first argument is replaced by 0, and the officer is known by offiid alone.
    // DoForgetOfficerSkill does the same.
    return game ? game->LearOfficerSkill(0, offiid, offlskill, flag) : 0;
}
int CMainLoop::DoForgetOfficerSkill(int64_t, int64_t offiid, int offlskill) {
    return game ? game->ForgetOfficerSkill(0, offiid, offlskill) : 0;
}
int CMainLoop::DoOfficerUpdate(int64_t cityid, int64_t offiid, int offuotype,
                               const std::vector<int>& offuoid) {
    return game ? game->OfficerUpdate(cityid, offiid, offuotype, offuoid) : 0;
}
int CMainLoop::DoOfficerCopy(int64_t, int64_t offcoid, int64_t offctid, int) {
    // Both unnamed arguments, the first and the last, go out as 0.
    return game ? game->OfficerCopy(0, offcoid, offctid, 0) : 0;
}
int CMainLoop::DoIncreaseOfficerHonest(int64_t offiid, int ohonest) {
    return game ? game->IncreaseOfficerHonest(offiid, ohonest) : 0;
}
int CMainLoop::DoPracticeOfficer(int pc, const std::vector<int64_t>& pol, int pgrid, int plv) {
    // Fixed at 1, unlike the officer calls around it, so a request that wasn't sent looks the same
    // as one that was.
    return always(1, game ? game->PracticeOfficer(pc, pol, pgrid, plv) : 0);
}
int CMainLoop::DoOfficerEvent(int kind, int64_t id) { return game ? game->OfficerEvent(kind, id) : 0; }

// map, troops and reports
int CMainLoop::DoRefreshMapInfo(int mapID, int centre, int range, bool mgridd, int uiindex) {
    // DoClickGrid uses this for a tap on a city: centre is the tapped cell, range is 0, and mapID
    // is the region of the current city, or 0 without one.
    return game ? game->RefreshMapInfo(mapID, centre, range, mgridd, uiindex) : 0;
}
int CMainLoop::DoDestroyGrid(int gid, int mapID, bool dcity) {
    return game ? game->DestroyGrid(gid, mapID, dcity) : 0;
}
int CMainLoop::DoTroopMove(const UserTroop* troop, const std::vector<int>& route, int64_t cid, int kind,
                           bool ab) {
    // An empty route ends like a missing presenter: nothing is sent and the result is 0. The troop
    // itself is passed on untested.
    return game && !route.empty() ? game->TroopMove(troop, route, cid, kind, ab) : 0;
}
int CMainLoop::DoRefreshTroop(int64_t tid, int uiindex, int64_t cid) {
    return game ? game->RefreshTroop(tid, uiindex, cid) : 0;
}
int CMainLoop::DoRefreshTroopTrackInfo(const std::vector<int64_t>& tid) {
    // Fixed at 1, though DoRefreshTroop just above gives the presenter's answer.
    return always(1, game ? game->RefreshTroopTrackInfo(tid) : 0);
}
int CMainLoop::DoRefreshNoFightReport(int64_t tid, int uiindex) {
    return game ? game->RefreshNoFightReport(tid, uiindex) : 0;
}
int CMainLoop::DoRequestIntel() { return game ? game->RequestIntel() : 0; }
int CMainLoop::DoRefreshIntelligence(int uiindex) {
    // onFightBeginResponse asks for this when a battle can't be opened, and ignores the result,
    // which is 0 in any case.
    return always(0, game ? game->RefreshIntelligence(uiindex) : 0);
}
int CMainLoop::DoGetFightResultList(int64_t rt, int uiindex) {
    return always(1, game ? game->GetFightResultList(rt, uiindex) : 0);
}
int CMainLoop::DoShareReport(int64_t rid, int rtype, const std::string& rc) {
    return always(1, game ? game->ShareReport(rid, rtype, rc) : 0);
}
int CMainLoop::DoDecalre(int64_t dtid) { return game ? game->Decalre(dtid) : 0; }
int CMainLoop::DoStartAutoMining(int64_t cityid, int mgrid, int mtime) {
    // Both ways of mining share StartMining, and the last number tells them apart. A time of 30
    // becomes (cityid, mgrid, 30, 1) here, while DoStartMining sends (cityid, mgrid, 0, 2).
    return game ? game->StartMining(cityid, mgrid, mtime, 1) : 0;
}
int CMainLoop::DoStartMining(int64_t cityid, int mgrid) {
    return game ? game->StartMining(cityid, mgrid, 0, 2) : 0;
}
int CMainLoop::DoGainMining(int64_t cityid, int mgrid) { return game ? game->GainMining(cityid, mgrid) : 0; }
int CMainLoop::DoRefreshNpcCityInfo(int fcgid) { return game ? game->RefreshNpcCityInfo(fcgid) : 0; }
int CMainLoop::DoRecallNpccityTroop(int64_t tid, int fcgid) {
    return always(1, game ? game->RecallNpccityTroop(tid, fcgid) : 0);
}

// groups
int CMainLoop::DoCreateClub(const std::string& clubname, int flagindex, int ccposx, int ccposy,
                            int64_t cityid, int cctype) {
    return game ? game->CreateClub(clubname, flagindex, ccposx, ccposy, cityid, cctype) : 0;
}
// uiindex stands in the middle here, but last in the two methods below. With three ints in a row a
// swap compiles without a word.
int CMainLoop::DoRefreshClub(int page, int uiindex, int tt) {
    return game ? game->RefreshClub(page, uiindex, tt) : 0;
}
int CMainLoop::DoRefreshClubInfo(int64_t clubid, int uiindex) {
    return game ? game->RefreshClubInfo(clubid, uiindex) : 0;
}
int CMainLoop::DoRefreshClubList(const std::vector<int64_t>& clubid, int uiindex) {
    return game ? game->RefreshClubList(clubid, uiindex) : 0;
}
// The two ids and the two strings are neighbours of the same type, so their order needs care in a
// change.
int CMainLoop::DoInviteClub(int64_t ibeginid, int64_t itargetid, int itype, const std::string& istring,
                            const std::string& itname) {
    return game ? game->InviteClub(ibeginid, itargetid, itype, istring, itname) : 0;
}
int CMainLoop::DoJoinClub(int64_t inviteid, int inviteop, int uiindex) {
    return game ? game->JoinClub(inviteid, inviteop, uiindex) : 0;
}
int CMainLoop::DoClubOP(int64_t clubid, int cop, int64_t copt, const std::string& copd,
                        const std::string& copb, int copap, int64_t coprid, int uiindex) {
    // The eight arguments keep their order on the way to the presenter, and none is checked or
    // changed.
    return game ? game->ClubOP(clubid, cop, copt, copd, copb, copap, coprid, uiindex) : 0;
}
int CMainLoop::DoClubOfficerOP(int64_t cityid, int64_t offiid, int coop) {
    return game ? game->ClubOfficerOP(cityid, offiid, coop) : 0;
}
int CMainLoop::DoClubDiplomacy(int64_t clubid, int64_t dipcid, int dipop, int uiindex) {
    return game ? game->ClubDiplomacy(clubid, dipcid, dipop, uiindex) : 0;
}
int CMainLoop::DoClubContribute(int64_t cityid, const std::vector<std::pair<int, int64_t>>& gdonareso) {
    return game ? game->ClubContribute(cityid, gdonareso) : 0;
}
int CMainLoop::DoClubBuy(int64_t cityid, int crtype, int64_t cres) {
    return game ? game->ClubBuy(cityid, crtype, cres) : 0;
}
int CMainLoop::DoClubBuildArmy(int64_t clubid, int aid, int anum) {
    return game ? game->ClubBuildArmy(clubid, aid, anum) : 0;
}
int CMainLoop::DoRefreshClubCapital(int64_t clubid) {
    // Fixed at 0 even after the request was sent, while DoRefreshClubLog below gives the
    // presenter's answer.
    return always(0, game ? game->RefreshClubCapital(clubid) : 0);
}
int CMainLoop::DoRefreshClubLog(int64_t clubid) { return game ? game->RefreshClubLog(clubid) : 0; }
int CMainLoop::DoRefreshClubBattleRecord(int64_t clubid, int bindex, int eindex, bool eshared) {
    return game ? game->RefreshClubBattleRecord(clubid, bindex, eindex, eshared) : 0;
}
// Fixed at 1, so it says nothing about a missing presenter; the four calls for land, tech and
// research below do give 0 then.
int CMainLoop::DoRefreshGroupMap(int rid) { return always(1, game ? game->RefreshGroupMap(rid) : 0); }
int CMainLoop::DoRefreshGroupLand() { return game ? game->RefreshGroupLand() : 0; }
int CMainLoop::DoRefreshGroupTech(int uiindex) { return game ? game->RefreshGroupTech(uiindex) : 0; }
int CMainLoop::DoResearchGroupTech(int cti, int cct) { return game ? game->ResearchGroupTech(cti, cct) : 0; }
int CMainLoop::DoRefreshGroupShop() { return game ? game->RefreshGroupShop() : 0; }
int CMainLoop::DoBuyGroupShop(int si) { return game ? game->BuyGroupShop(si) : 0; }

// market, shops and items
int CMainLoop::DoRefreshTradeInfo(int restype, int64_t btime, int64_t etime) {
    return game ? game->RefreshTradeInfo(restype, btime, etime) : 0;
}
int CMainLoop::DoRefreshTradeLog(int64_t btime, int64_t etime) {
    // Fixed at 0, whereas DoRefreshTradeInfo, which takes the same two times, gives the
    // presenter's answer.
    return always(0, game ? game->RefreshTradeLog(btime, etime) : 0);
}
int CMainLoop::DoNewTrade(int restype, int rescount, float tprice) {
    return game ? game->NewTrade(restype, rescount, tprice) : 0;
}
int CMainLoop::DoDealTrade(int64_t tid) { return game ? game->DealTrade(tid) : 0; }
int CMainLoop::DoCancelTrade(int64_t tid) { return game ? game->CancelTrade(tid) : 0; }
int CMainLoop::DoBuyItem(int iindex, int inum) { return game ? game->BuyItem(iindex, inum) : 0; }
int CMainLoop::DoSaleItem(int iindex, int inum) { return game ? game->SaleItem(iindex, inum) : 0; }
int CMainLoop::DoUseItem(int iindex, int uiindex, int64_t cityid, int64_t ipara) {
    // The three overloads give 1 whatever happened. Each passes on its own number of arguments,
    // and so reaches the presenter's overload of the same shape.
    return always(1, game ? game->UseItem(iindex, uiindex, cityid, ipara) : 0);
}
int CMainLoop::DoUseItem(int iindex, int uiindex, int64_t cityid, int ipara, int gmid) {
    return always(1, game ? game->UseItem(iindex, uiindex, cityid, ipara, gmid) : 0);
}
int CMainLoop::DoUseItem(int iindex, int uiindex, int64_t cityid, int64_t ipara, int64_t timerid, int ttype,
                         int inum) {
    return always(1, game ? game->UseItem(iindex, uiindex, cityid, ipara, timerid, ttype, inum) : 0);
}
int CMainLoop::DoGetGoldShopInfo() { return game ? game->GetGoldShopInfo() : 0; }
int CMainLoop::DoRefreshGoldShop() { return game ? game->RefreshGoldShop() : 0; }
int CMainLoop::DoBuyGoldShopSKU(int si, int64_t cityid) {
    return game ? game->BuyGoldShopSKU(si, cityid) : 0;
}
int CMainLoop::DoRefreshFirstCharge() { return game ? game->RefreshFirstCharge() : 0; }
int CMainLoop::DoGetMonthCardAward() { return game ? game->GetMonthCardAward() : 0; }
int CMainLoop::DoBuyMoney(const std::string& asp, int eid, const std::string& ctid) {
    return game ? game->BuyMoney(asp, eid, ctid) : 0;
}
int CMainLoop::DoGoogleBilling(const std::string& gdata, const std::string& gsign) {
    // Written even when there is no presenter to take the purchase. The line holds only this fixed
    // text, and neither gdata nor gsign.
    eng::logLine("DoGoogleBilling");
    return game ? game->GoogleBilling(gdata, gsign) : 0;
}
// Fixed at 1, so a caller can't tell from it whether the gift was asked for.
int CMainLoop::DoGetGift(const std::string& gn) { return always(1, game ? game->GetGift(gn) : 0); }

// mail, votes and quests
int CMainLoop::DoRefreshMailList() { return game ? game->RefreshMailList() : 0; }
int CMainLoop::DoRefreshMailContent(int64_t mid) { return game ? game->RefreshMailContent(mid) : 0; }
// Receiver, title and content are three strings in a row, and only their order tells them apart.
int CMainLoop::DoSendMail(const std::string& mrecver, const std::string& mtitle, const std::string& mcontent,
                          int mtype, int64_t mlid) {
    return game ? game->SendMail(mrecver, mtitle, mcontent, mtype, mlid) : 0;
}
int CMainLoop::DoDeleteMail(int64_t mid) { return game ? game->DeleteMail(mid) : 0; }
int CMainLoop::DoMailGetGift(int64_t mid) { return game ? game->MailGetGift(mid) : 0; }
// The calls for votes, down to DoNewVote, give 1 even without a presenter.
int CMainLoop::DoRefreshVoteList(int page) { return always(1, game ? game->RefreshVoteList(page) : 0); }
int CMainLoop::DoGetMyVoteList(int page) { return always(1, game ? game->GetMyVoteList(page) : 0); }
int CMainLoop::DoRefreshVoteDetail(int64_t fid) { return always(1, game ? game->RefreshVoteDetail(fid) : 0); }
int CMainLoop::DoAgreeVote(int64_t fid) { return always(1, game ? game->AgreeVote(fid) : 0); }
int CMainLoop::DoDisagreeVote(int64_t fid) { return always(1, game ? game->DisagreeVote(fid) : 0); }
int CMainLoop::DoNewVote(const std::string& tt, const std::string& ct) {
    return always(1, game ? game->NewVote(tt, ct) : 0);
}
int CMainLoop::DoGetTaskInfo() { return game ? game->GetTaskInfo() : 0; }
// This and DoFinishTask give the presenter's answer, while the calls for event tasks below are
// fixed at 1.
int CMainLoop::DoNewTask(int tindex) { return game ? game->NewTask(tindex) : 0; }
int CMainLoop::DoFinishTask(int tindex) { return game ? game->FinishTask(tindex) : 0; }
int CMainLoop::DoGetEventTaskStatus(int tindex) {
    return always(1, game ? game->GetEventTaskStatus(tindex) : 0);
}
int CMainLoop::DoFinishEventTask(int tindex) { return always(1, game ? game->FinishEventTask(tindex) : 0); }
int CMainLoop::DoRefreshOverlord(int uiindex) { return game ? game->RefreshOverlord(uiindex) : 0; }
int CMainLoop::DoOverlordReward(int mqin) { return game ? game->OverlordReward(mqin) : 0; }

// fights
int CMainLoop::DoFightOpen(int64_t fightId) { return always(1, made(fight).FightOpen(fightId)); }
int CMainLoop::DoFightCampaignOpen(int campaign) {
    // Kept before the request goes out, because onFightBeginResponse reads it back to ask again.
    // For campaign 3 it stores 3, and an unusable report for an opening quest leads to
    // DoFightCampaignOpen(3).
    FightSysManager::SetQuestIndex(campaign);
    made(fight).FightCampaignOpen(campaign);
    return 1;
}
int CMainLoop::DoFightDiamondEnd(int64_t fightId, int64_t otherId, int value) {
    // Fights go through made() throughout, so a call works again after restartGame has let go of
    // the presenter.
    return always(1, made(fight).FightDiamondEnd(fightId, otherId, value));
}
int CMainLoop::DoFightEnd(int64_t fightId) { return always(1, made(fight).FightEnd(fightId)); }
int CMainLoop::DoFinishFightStep(int, const std::vector<int>& stay, const std::vector<int>& attack,
                                 const std::vector<int>& retreat, const std::vector<int>&, int64_t fightId) {
    // The unnamed number and the unnamed fifth list are dropped, and fightId moves from the last
    // place to the first.
    return made(fight).FinishFightStep(fightId, stay, attack, retreat);
}
int CMainLoop::DoFinishFightStep(int64_t fightId, const std::vector<int>& stay,
                                 const std::vector<int>& attack, const std::vector<int>& retreat,
                                 const std::vector<int>& launch, bool early) {
    // Passes launch and early on as well, which the overload above can't do; both give the
    // presenter's answer.
    return made(fight).FinishFightStep(fightId, stay, attack, retreat, launch, early);
}
int CMainLoop::DoDownloadReport(int64_t reportId, int kind, int64_t entryId, int uiindex) {
    // made() allows a report to be fetched before any battle has been opened.
    return made(fight).DownloadReport(reportId, kind, entryId, uiindex);
}
int CMainLoop::DoDownloadReplay(int64_t reportId, int kind, int64_t entryId, int uiindex) {
    return made(fight).DownloadReplay(reportId, kind, entryId, uiindex);
}
int CMainLoop::DoDownloadFightResult(int64_t fightId, int kind, int uiindex) {
    // Results and reports of a fight are asked for by fightId and need no entryId, unlike the two
    // downloads above.
    return made(fight).DownloadFightResult(fightId, kind, uiindex);
}
int CMainLoop::DoDownloadFightReport(int64_t fightId, int kind, int uiindex) {
    return made(fight).DownloadFightReport(fightId, kind, uiindex);
}

// chat
int CMainLoop::DoChat(int64_t target, const std::string& text, int channel, const std::string& targetNick) {
    // Tests the pointer instead of using made(): a presenter created here would not have gone
    // through the log-in of DoLoginChat.
    return chat ? chat->Chat(target, text, channel, targetNick) : 0;
}
// Gives 1 even when there is no chat to reconnect.
int CMainLoop::DoReconnectChat() { return always(1, chat ? chat->Reconnect(true) : 0); }
int CMainLoop::DoChatOffline() { return always(1, chat ? chat->ChatOffline() : 0); }
int CMainLoop::DoGetChatOfflineContent(int64_t playerId) {
    return always(1, chat ? chat->GetChatOfflineContent(playerId) : 0);
}

// state of the game server's presenter
void CMainLoop::DoSetLoginSuccess(bool flag) {
    if (!game) return;
    // A true value, together with ready, also lets MainLoop send a tap that was waiting for the
    // log-in.
    game->loggedIn = flag;
    // Cleared for either value of flag, so a log-in that failed ends the coming back as well.
    game->comingBack = false;
}
void CMainLoop::DosetbFirst(bool flag) {
    if (game) game->firstLogin = flag;
}
void CMainLoop::DosetLogoutTime(int64_t seconds) {
    // CheckReconnectByMask sets this just before it reconnects by itself, and restartGame puts it
    // back to 0.
    if (game) game->logoutTime = seconds;
}
void CMainLoop::DoSetReconFlag(bool flag) {
    if (game) game->reconnectedAfterAbsence = flag;
}
void CMainLoop::DosetGetTokenSuccess(bool flag) {
    if (game) game->tokenReceived = flag;
}
void CMainLoop::setserverid(int id) {
    // An id chosen while there is no presenter is dropped, so it has to be set again once there is
    // one.
    if (game) game->serverId = id;
}
// Without a presenter this is false, while a presenter reset by restartGame gives true. False
// alone therefore doesn't prove that there has been a log-in.
bool CMainLoop::DogetbFirst() const { return game ? game->firstLogin : 0; }
// A 0 stands both for a missing presenter and for the value that restartGame sets.
int64_t CMainLoop::DogetLogoutTime() const { return game ? game->logoutTime : 0; }
bool CMainLoop::DoGetReconFlag() const { return game ? game->reconnectedAfterAbsence : 0; }
bool CMainLoop::DogetGetTokenSuccess() const { return game ? game->tokenReceived : 0; }
int CMainLoop::getserverid() const { return game ? game->serverId : 0; }
// Returned by value, so the caller's text stays as it is when the presenter's token changes later.
std::string CMainLoop::DoGetLoginToken() const { return game ? game->token : ""; }
