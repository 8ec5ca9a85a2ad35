/*
 * Calls the presenter's request methods against a TestPeer and compares the lines that arrive with
 * the expected text. The rows table pairs a call with its command id and body, while the Requests
 * fixture sets up the player, cities and callbacks that many expected values come from, so the two
 * must be changed together. One test walks the table, one tries the flags that let a call through,
 * and the last two cover orders refused without asking the server and words kept out of the log.
 * The calls share one connection and the presenter's ready flag, which some of them clear.
 */
#include "support/TestPeer.h"

#include "game/data/DataCalls.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserCity.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/UserTroop.h"
#include "game/net/LoginPresenter.h"
#include "game/net/NetCalls.h"

namespace {

using Game = LoginPresenter;

// Built by a lambda called on the spot, so that it can be const. The amounts all differ, so a
// swapped pair would show: gold 31 arrives as tg, crop 32 as tc, steel 33 as tst, metal 34 as tm
// and oil 35 as to. An armyList entry such as {11, 5, 1} becomes aid 11, anum 5 and astat 1.
const UserTroop troop = [] {
    UserTroop troop;
    troop.id = 5000000001;
    troop.action = 9;
    troop.mapId = 2;
    troop.x = 4;
    troop.y = 5;
    troop.officer1 = 21, troop.officer2 = 22, troop.officer3 = 23;
    troop.gold = 31, troop.crop = 32, troop.steel = 33, troop.metal = 34, troop.oil = 35;
    troop.til = {8, 9};
    troop.armyList = {{11, 5, 1}, {12, 6, 0}};
    return troop;
}();

// body is the exact text of CMD_BODY: no spaces, and keys in byte order with capitals first, so
// PLAYER_ID comes before adl whatever the order of the arguments. send can be a plain function
// pointer only because the lambdas capture nothing; other values have to come from the fixture or
// from a constant such as troop.
struct Row {
    int id;
    int (*send)(Game&);
    const char* body;
};

// Long ids are as a rule 5000000000 plus the argument's position, so both a swap and a cut to 32
// bits would show: 5000000000 would arrive as 705032704. An argument missing from a body is one
// the call does not send, as with OfficerCopy, which takes four and writes two. A body of null
// means that no field was written at all.
const Row rows[] = {
    // account and player
    {142, [](Game& g) { return g.RequestVerification("mobile", 2); },
     R"({"VERIFIED_TYPE":2,"mobile":"mobile"})"},
    {143, [](Game& g) { return g.RegisterNewuser("uname", "upwd", "mvalid", 3); },
     R"({"FROM":3,"mvalid":"mvalid","uname":"uname","upwd":"upwd"})"},
    {144, [](Game& g) { return g.ResetPassword("uname", "upwd", "mvalid"); },
     R"({"mvalid":"mvalid","uname":"uname","upwd":"upwd"})"},
    {145, [](Game& g) { return g.NewVister(); }, R"(null)"},
    {146, [](Game& g) { return g.RequestLoginToken("uname", "upwd"); }, R"({"uname":"uname","upwd":"upwd"})"},
    {178, [](Game& g) { return g.RefreshServerList(); }, R"({"uiindex":0})"},
    {179, [](Game& g) { return g.RefreshLoginNotice(); }, R"({"uiindex":0})"},
    {84, [](Game& g) { return g.CheckUsername("uname"); }, R"({"PLAYER_ID":7,"uname":"uname"})"},
    {85, [](Game& g) { return g.NewUser("unick", 2, 3); },
     R"({"FORCE":0,"FROM":[1,2],"PLAYER_ID":7,"faction":2,"image":3,"lt":"token","uname":"account","unick":"unick"})"},
    {112, [](Game& g) { return g.RegisterUser("uname", "upwd", "nuname", "nupwd"); },
     R"({"PLAYER_ID":7,"nuname":"nuname","nupwd":"nupwd","uname":"uname","upwd":"upwd"})"},
    {30, [](Game& g) { return g.RefreshPlayerInfo(1); }, R"({"PLAYER_ID":7,"uiindex":1})"},
    {49, [](Game& g) { return g.RefreshData(1, 5000000001, 3, 5000000003); },
     R"({"PLAYER_ID":7,"rcid":5000000001,"rdtype":1,"ropid":5000000003,"uiindex":3})"},
    {127, [](Game& g) { return g.ModifyProfile(); }, R"({"PLAYER_ID":7})"},
    {132,
     [](Game& g) {
         // An empty list drops hinfo from the body, as a row at the end of the table shows;
         // SetCityDefenceList and OfficerUpdate keep their key in that case.
         return g.SetHelpInfo({50, 60});
     },
     R"({"PLAYER_ID":7,"hinfo":[50,60]})"},
    {141, [](Game& g) { return g.ShowMedal(1); }, R"({"PLAYER_ID":7,"aa":1})"},
    {149, [](Game& g) { return g.RefreshNotice(); }, R"({"PLAYER_ID":7})"},
    {126, [](Game& g) { return g.Offline(); }, R"({"PLAYER_ID":7})"},
    // cities, buildings and armies
    {31, [](Game& g) { return g.BuildBuilding(5000000000, 2, 3, 4, 5, 6, true); },
     R"({"PLAYER_ID":7,"ba":true,"bid":2,"bpx":3,"bpy":4,"btpx":5,"btpy":6,"cityid":5000000000})"},
    {51, [](Game& g) { return g.DegradeBuilding(5000000000, 2, 3, 4, 5, 6, true); },
     R"({"PLAYER_ID":7,"bid":2,"bpx":3,"bpy":4,"btolv1":true,"btpx":5,"btpy":6,"cityid":5000000000})"},
    {58, [](Game& g) { return g.MoveBuilding(5000000000, 5000000001, 3, 4); },
     R"({"PLAYER_ID":7,"btpx":3,"btpy":4,"buid":5000000001,"cityid":5000000000})"},
    {32,
     [](Game& g) {
         // With an empty list the call still sends and returns 1, but the whole body is null, aid
         // and anum included.
         return g.BuildArmy(5000000000, {51, 61}, 3, 4);
     },
     R"({"PLAYER_ID":7,"aid":3,"anum":4,"buid":[51,61],"cityid":5000000000})"},
    {57, [](Game& g) { return g.DismissArmy(1, 2); }, R"({"PLAYER_ID":7,"aid":1,"anum":2})"},
    {50, [](Game& g) { return g.HealWounded(5000000000, 2); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"healtype":2})"},
    {61, [](Game& g) { return g.BuildTech(5000000000, 2); },
     R"({"PLAYER_ID":7,"bid":2,"cityid":5000000000})"},
    {44, [](Game& g) { return g.TimerFinish(5000000000, 5000000001); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"timerid":5000000001})"},
    {53, [](Game& g) { return g.CancleTime(5000000000); },
     R"({"PLAYER_ID":7,"cityid":90,"timerid":5000000000})"},
    {54, [](Game& g) { return g.CancleWait(5000000000); },
     R"({"PLAYER_ID":7,"cityid":90,"timerid":5000000000})"},
    {59, [](Game& g) { return g.AccelerateTimer(5000000000, 2, 5000000002, 4); },
     R"({"PLAYER_ID":7,"cityid":5000000002,"timerid":5000000000,"ttype":4})"},
    {165, [](Game& g) { return g.AccelerateTimerByItem(5000000000, 5000000001, 3, 4, 5); },
     R"({"PLAYER_ID":7,"cityid":5000000001,"iindex":4,"inum":5,"timerid":5000000000,"ttype":3})"},
    {87, [](Game& g) { return g.SetCityTax(5000000000, 2); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"tax":2})"},
    {89, [](Game& g) { return g.IncreaseCitySupport(5000000000, 2); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"psupport":2})"},
    {159, [](Game& g) { return g.ChangeCityName("cname", 5000000001); },
     R"({"PLAYER_ID":7,"cityid":5000000001,"cname":"cname"})"},
    {158, [](Game& g) { return g.ChangeCapital(5000000000); }, R"({"PLAYER_ID":7,"cityid":5000000000})"},
    {163, [](Game& g) { return g.ChangeToCity(5000000000); }, R"({"PLAYER_ID":7,"cityid":5000000000})"},
    {106, [](Game& g) { return g.UseNewPolicy(1, 2); }, R"({"PLAYER_ID":7,"pindex":1,"ptime":2})"},
    {107, [](Game& g) { return g.CancelPolicy(1); }, R"({"PLAYER_ID":7,"pindex":1})"},
    {120, [](Game& g) { return g.BuyPolicy(1, 2); }, R"({"PLAYER_ID":7,"pindex":1,"ptime":2})"},
    {147,
     [](Game& g) {
         // An empty list is still written, as [], so adl is there even with nothing in it.
         return g.SetCityDefenceList(5000000000, {51, 61});
     },
     R"({"PLAYER_ID":7,"adl":[51,61],"cityid":5000000000})"},
    {148, [](Game& g) { return g.GetCityDefenceList(5000000000); }, R"({"PLAYER_ID":7,"cityid":5000000000})"},
    {157, [](Game& g) { return g.RefreshGarrison(5000000000); }, R"({"PLAYER_ID":7,"cityid":5000000000})"},
    {97,
     [](Game& g) {
         // The amounts are passed as crop, steel, metal, oil, gold, so gold is the last argument
         // although its key comes before metal in the sorted body. Amounts of 0 are left out.
         // tglist is not an argument: 1, 2, 3 is the route that routeByGroup gives in SetUp.
         return g.AutoTransport(5000000000, 5000000001, 5000000002, 5000000003, 5000000004, 5000000005,
                                5000000006);
     },
     R"({"PLAYER_ID":7,"cityid":5000000000,"crop":5000000002,"fcid":5000000001,"gold":5000000006,"metal":5000000004,"oil":5000000005,"steel":5000000003,"tglist":[1,2,3]})"},
    // officers
    {64, [](Game& g) { return g.RefreshClubOfficer(5000000000, 2); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"uiindex":2})"},
    {65, [](Game& g) { return g.Drink(5000000000, 2, 3); },
     R"({"PLAYER_ID":7,"cdtype":2,"cityid":5000000000,"dkcost":3})"},
    {40, [](Game& g) { return g.HireOfficer(5000000000, 5000000001, 3, true); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"coid":5000000001,"dismiss":true,"otype":3})"},
    {164, [](Game& g) { return g.HireQuickOfficer(5000000000, 5000000001); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"offiid":5000000001})"},
    {78, [](Game& g) { return g.AppointOfficer(5000000000, 5000000001, 3); },
     R"({"PLAYER_ID":7,"appoffid":5000000001,"appoffpos":3,"cityid":5000000000})"},
    {79, [](Game& g) { return g.LearOfficerSkill(5000000000, 5000000001, 3, true); },
     R"({"PLAYER_ID":7,"offiid":5000000001,"offlskill":3,"offltype":1})"},
    {80, [](Game& g) { return g.ForgetOfficerSkill(5000000000, 5000000001, 3); },
     R"({"PLAYER_ID":7,"offiid":5000000001,"offlskill":3})"},
    {81,
     [](Game& g) {
         // The ids go to offuoid, where an empty list comes out as null, neither as [] nor left
         // out.
         return g.OfficerUpdate(5000000000, 5000000001, 3, {53, 63});
     },
     R"({"PLAYER_ID":7,"cityid":5000000000,"offiid":5000000001,"offuoid":[53,63],"offuotype":3})"},
    {82, [](Game& g) { return g.OfficerCopy(5000000000, 5000000001, 5000000002, 4); },
     R"({"PLAYER_ID":7,"offcoid":5000000001,"offctid":5000000002})"},
    {88, [](Game& g) { return g.IncreaseOfficerHonest(5000000000, 2); },
     R"({"PLAYER_ID":7,"offiid":5000000000,"ohonest":2})"},
    {150,
     [](Game& g) {
         return g.PracticeOfficer(1, {51, 61}, 3, 4);
     },
     R"({"PLAYER_ID":7,"mapID":1,"pc":1,"pgrid":3,"plv":4,"pol":[51,61]})"},
    // map, troops and reports
    {41, [](Game& g) { return g.RefreshMapInfo(1, 3 + 3 * 600, 20, true, 5); },
     R"({"PLAYER_ID":7,"mapID":1,"mgridd":true,"mgridh":20,"mgridpos":0,"mgridw":20,"mpt":77,"uiindex":5})"},
    {41, [](Game& g) { return g.RefreshMapInfo(1, 100 + 50 * 600, 30, true, 5); },
     R"({"PLAYER_ID":7,"mapID":1,"mgridd":true,"mgridh":20,"mgridpos":21085,"mgridw":20,"mpt":77,"uiindex":5})"},
    {41, [](Game& g) { return g.RefreshMapInfo(1, 590 + 5 * 600, 0, false, 5); },
     R"({"PLAYER_ID":7,"mapID":1,"mgridd":false,"mgridh":0,"mgridpos":3590,"mgridw":0,"mgrsis":[)"
     R"({"mgrsi":27,"mgrst":0},{"mgrsi":29,"mgrst":5000},{"mgrsi":87,"mgrst":0},{"mgrsi":89,"mgrst":0},)"
     R"({"mgrsi":57,"mgrst":0},{"mgrsi":59,"mgrst":0},{"mgrsi":28,"mgrst":0},{"mgrsi":88,"mgrst":0},)"
     R"({"mgrsi":58,"mgrst":0}],"mpt":77,"uiindex":5})"},
    {41, [](Game& g) { return g.ClickGrid(1234); },
     R"({"PLAYER_ID":7,"mapID":2,"mgridd":true,"mgridh":0,"mgridpos":1234,"mgridw":0,"mpt":0,"uiindex":145})"},
    {33, [](Game& g) { return g.BuildCity(1, 2, 3, 4, "cname"); },
     R"({"PLAYER_ID":7,"cname":"cname","cpx":2,"cpy":3,"ctype":4,"tpid":1})"},
    {104, [](Game& g) { return g.DestroyGrid(1, 2, true); },
     R"({"PLAYER_ID":7,"dcity":true,"gid":1,"mapID":2})"},
    {45,
     [](Game& g) {
         // With btype 1 the caller's list goes out unchanged as tglist. The rest is read from
         // troop: x 4 and y 5 become posx and posy, action 9 becomes tat and mapId 2 becomes mid.
         return g.TroopMove(&troop, {51, 61}, 5000000002, 1, true);
     },
     R"({"PLAYER_ID":7,"ab":true,"alist":[{"aid":11,"anum":5,"astat":1},{"aid":12,"anum":6,"astat":0}],"btype":1,)"
     R"("cid":5000000002,"mid":2,"off1":21,"off2":22,"off3":23,"posx":4,"posy":5,"tat":9,"tc":32,"tg":31,"tglist":[51,61],)"
     R"("tid":5000000001,"til":[8,9],"tm":34,"to":35,"tst":33})"},
    {45,
     [](Game& g) {
         // With btype 4 tglist is not the caller's {51, 61} but what routeByPlane returns. In
         // SetUp that is x + y * 600 followed by 61, so troop's x 4 and y 5 make 4 + 5 * 600 =
         // 3004.
         return g.TroopMove(&troop, {51, 61}, 5000000002, 4, true);
     },
     R"({"PLAYER_ID":7,"ab":true,"alist":[{"aid":11,"anum":5,"astat":1},{"aid":12,"anum":6,"astat":0}],"btype":1,)"
     R"("cid":5000000002,"mid":2,"off1":21,"off2":22,"off3":23,"posx":4,"posy":5,"tat":9,"tc":32,"tg":31,"tglist":[3004,61],)"
     R"("tid":5000000001,"til":[8,9],"tm":34,"to":35,"tst":33})"},
    {86, [](Game& g) { return g.RefreshTroop(5000000000, 2, 5000000002); },
     R"({"PLAYER_ID":7,"cid":5000000002,"tid":5000000000,"uiindex":2})"},
    {134,
     [](Game& g) {
         // tid is a list in this command, while RefreshTroop writes a single number under the same
         // key.
         return g.RefreshTroopTrackInfo({50, 60});
     },
     R"({"PLAYER_ID":7,"tid":[50,60]})"},
    {168, [](Game& g) { return g.RefreshNoFightReport(5000000000, 2); },
     R"({"PLAYER_ID":7,"tid":5000000000,"uiindex":2})"},
    {68, [](Game& g) { return g.RequestIntel(); }, R"({"PLAYER_ID":7,"uiindex":27})"},
    {68, [](Game& g) { return g.RefreshIntelligence(1); }, R"({"PLAYER_ID":7,"uiindex":1})"},
    {160, [](Game& g) { return g.GetFightResultList(5000000000, 2); },
     R"({"PLAYER_ID":7,"rt":5000000000,"uiindex":2})"},
    {153, [](Game& g) { return g.ShareReport(5000000000, 2, "rc"); },
     R"({"PLAYER_ID":7,"rc":"rc","rid":5000000000,"rtype":2})"},
    {67, [](Game& g) { return g.Decalre(5000000000); }, R"({"PLAYER_ID":7,"dtid":5000000000})"},
    {92, [](Game& g) { return g.StartMining(5000000000, 2, 3, 4); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"mgrid":2,"mtime":3,"mtype":4,"tglist":[1,2,3]})"},
    {93, [](Game& g) { return g.GainMining(5000000000, 2); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"mgrid":2})"},
    {180, [](Game& g) { return g.RefreshNpcCityInfo(1); }, R"({"PLAYER_ID":7,"fcgid":1})"},
    {182, [](Game& g) { return g.RecallNpccityTroop(5000000000, 2); },
     R"({"PLAYER_ID":7,"fcgid":2,"tid":5000000000})"},
    // groups
    {74, [](Game& g) { return g.CreateClub("clubname", 2, 3, 4, 5000000004, 6); },
     R"({"PLAYER_ID":7,"ccposx":3,"ccposy":4,"cctype":6,"cityid":5000000004,"clubname":"clubname","flagindex":2})"},
    {75, [](Game& g) { return g.RefreshClub(1, 2, 3); },
     R"({"PLAYER_ID":7,"TOPTEN_PAGE":1,"tt":3,"uiindex":2})"},
    {83, [](Game& g) { return g.RefreshClubInfo(5000000000, 2); },
     R"({"PLAYER_ID":7,"clubid":5000000000,"uiindex":2})"},
    {123,
     [](Game& g) {
         return g.RefreshClubList({50, 60}, 2);
     },
     R"({"PLAYER_ID":7,"clubid":[50,60],"uiindex":2})"},
    {76, [](Game& g) { return g.InviteClub(5000000000, 5000000001, 3, "istring", "itname"); },
     R"({"PLAYER_ID":7,"ibeginid":5000000000,"istring":"istring","itargetid":5000000001,"itname":"itname","itype":3})"},
    {77, [](Game& g) { return g.JoinClub(5000000000, 2, 3); },
     R"({"PLAYER_ID":7,"inviteid":5000000000,"inviteop":2,"uiindex":3})"},
    {117, [](Game& g) { return g.ClubOP(5000000000, 2, 5000000002, "copd", "copb", 6, 5000000006, 8); },
     R"({"PLAYER_ID":7,"clubid":5000000000,"cop":2,"copap":6,"copb":"copb","copd":"copd","coprid":5000000006,"copt":5000000002,"uiindex":8})"},
    {96, [](Game& g) { return g.ClubOfficerOP(5000000000, 5000000001, 3); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"coop":3,"offiid":5000000001})"},
    {113, [](Game& g) { return g.ClubDiplomacy(5000000000, 5000000001, 3, 4); },
     R"({"PLAYER_ID":7,"clubid":5000000000,"dipcid":5000000001,"dipop":3,"uiindex":4})"},
    {94,
     [](Game& g) {
         // The first of a pair is crtype and the second cres: {1, 20} gives crtype 1 and cres 20.
         // The body shows cres first only because keys are sorted.
         return g.ClubContribute(5000000000, {{1, 20}, {2, 30}});
     },
     R"({"PLAYER_ID":7,"cityid":5000000000,"gdonareso":[{"cres":20,"crtype":1},{"cres":30,"crtype":2}]})"},
    {95, [](Game& g) { return g.ClubBuy(5000000000, 2, 5000000002); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"cres":5000000002,"crtype":2})"},
    {116, [](Game& g) { return g.ClubBuildArmy(5000000000, 2, 3); },
     R"({"PLAYER_ID":7,"aid":2,"anum":3,"clubid":5000000000})"},
    {128, [](Game& g) { return g.RefreshClubCapital(5000000000); },
     R"({"PLAYER_ID":7,"clubid":5000000000,"cutime":0})"},
    {115, [](Game& g) { return g.RefreshClubLog(5000000000); }, R"({"PLAYER_ID":7,"clubid":5000000000})"},
    {114, [](Game& g) { return g.RefreshClubBattleRecord(5000000000, 2, 3, true); },
     R"({"PLAYER_ID":7,"bindex":2,"clubid":5000000000,"eindex":3,"eshared":true})"},
    {156, [](Game& g) { return g.RefreshGroupMap(1); }, R"({"PLAYER_ID":7,"rid":1})"},
    {181, [](Game& g) { return g.RefreshGroupLand(); }, R"({"PLAYER_ID":7})"},
    {174, [](Game& g) { return g.RefreshGroupTech(1); }, R"({"PLAYER_ID":7,"uiindex":1})"},
    {175, [](Game& g) { return g.ResearchGroupTech(1, 2); }, R"({"PLAYER_ID":7,"cct":2,"cti":1})"},
    {176, [](Game& g) { return g.RefreshGroupShop(); }, R"({"PLAYER_ID":7})"},
    {177, [](Game& g) { return g.BuyGroupShop(1); }, R"({"PLAYER_ID":7,"si":1})"},
    // market, shops and items
    {98, [](Game& g) { return g.RefreshTradeInfo(1, 5000000001, 5000000002); },
     R"({"PLAYER_ID":7,"btime":5000000001,"etime":5000000002,"restype":1})"},
    {124, [](Game& g) { return g.RefreshTradeLog(5000000000, 5000000001); },
     R"({"PLAYER_ID":7,"btime":5000000000,"etime":5000000001})"},
    {100, [](Game& g) { return g.NewTrade(1, 2, 1.5f); },
     R"({"PLAYER_ID":7,"rescount":2,"restype":1,"tprice":1.5})"},
    {99, [](Game& g) { return g.DealTrade(5000000000); }, R"({"PLAYER_ID":7,"tid":5000000000})"},
    {105, [](Game& g) { return g.CancelTrade(5000000000); }, R"({"PLAYER_ID":7,"tid":5000000000})"},
    {121, [](Game& g) { return g.BuyItem(1, 2); }, R"({"PLAYER_ID":7,"iindex":1,"inum":2})"},
    {154, [](Game& g) { return g.SaleItem(1, 2); }, R"({"PLAYER_ID":7,"iindex":1,"inum":2})"},
    {122, [](Game& g) { return g.UseItem(1, 2, 5000000002, 5000000003); },
     R"({"PLAYER_ID":7,"cityid":5000000002,"iindex":1,"ipara":5000000003,"uiindex":2})"},
    {122, [](Game& g) { return g.UseItem(1, 2, 5000000002, 4, 5); },
     R"({"PLAYER_ID":7,"cityid":5000000002,"gmid":5,"iindex":1,"ipara":4,"uiindex":2})"},
    {122, [](Game& g) { return g.UseItem(1, 2, 5000000002, 5000000003, 5000000004, 6, 7); },
     R"({"PLAYER_ID":7,"cityid":5000000002,"iindex":1,"inum":7,"ipara":5000000003,"timerid":5000000004,"ttype":6,"uiindex":2})"},
    {171, [](Game& g) { return g.GetGoldShopInfo(); }, R"({"PLAYER_ID":7})"},
    {172, [](Game& g) { return g.RefreshGoldShop(); }, R"({"PLAYER_ID":7})"},
    {173, [](Game& g) { return g.BuyGoldShopSKU(1, 5000000001); },
     R"({"PLAYER_ID":7,"cityid":5000000001,"si":1})"},
    {169, [](Game& g) { return g.RefreshFirstCharge(); }, R"({"PLAYER_ID":7})"},
    {170, [](Game& g) { return g.GetMonthCardAward(); }, R"({"PLAYER_ID":7})"},
    {91, [](Game& g) { return g.BuyMoney("asp", 2, "ctid"); },
     R"({"PLAYER_ID":7,"asp":"asp","ctid":"ctid","eid":2})"},
    {218, [](Game& g) { return g.GoogleBilling("gdata", "gsign"); },
     R"({"PLAYER_ID":7,"gdata":"gdata","gsign":"gsign"})"},
    {129, [](Game& g) { return g.GetGift("gn"); }, R"({"PLAYER_ID":7,"gn":"gn"})"},
    // mail, votes and quests
    {28, [](Game& g) { return g.Chat(5000000000, "cmsg", 2, "ctnick"); },
     R"({"PLAYER_ID":7,"cchan":2,"cmsg":"cmsg","cmtar":5000000000})"},
    {70, [](Game& g) { return g.RefreshMailList(); }, R"({"PLAYER_ID":7})"},
    {71, [](Game& g) { return g.RefreshMailContent(5000000000); }, R"({"PLAYER_ID":7,"mid":5000000000})"},
    {72, [](Game& g) { return g.SendMail("mrecver", "mtitle", "mcontent", 4, 5000000004); },
     R"({"PLAYER_ID":7,"mcontent":"mcontent","mlid":5000000004,"mrecver":"mrecver","mtitle":"mtitle","mtype":4})"},
    {73, [](Game& g) { return g.DeleteMail(5000000000); }, R"({"PLAYER_ID":7,"mid":5000000000})"},
    {130, [](Game& g) { return g.MailGetGift(5000000000); }, R"({"PLAYER_ID":7,"mid":5000000000})"},
    {135, [](Game& g) { return g.RefreshVoteList(1); }, R"({"PLAYER_ID":7,"page":1})"},
    {139, [](Game& g) { return g.GetMyVoteList(1); }, R"({"PLAYER_ID":7,"page":1})"},
    {136, [](Game& g) { return g.RefreshVoteDetail(5000000000); }, R"({"PLAYER_ID":7,"fid":5000000000})"},
    {137, [](Game& g) { return g.AgreeVote(5000000000); }, R"({"PLAYER_ID":7,"fid":5000000000})"},
    {138, [](Game& g) { return g.DisagreeVote(5000000000); }, R"({"PLAYER_ID":7,"fid":5000000000})"},
    {140, [](Game& g) { return g.NewVote("tt", "ct"); }, R"({"PLAYER_ID":7,"ct":"ct","tt":"tt"})"},
    {108, [](Game& g) { return g.GetTaskInfo(); }, R"({"PLAYER_ID":7})"},
    {110, [](Game& g) { return g.NewTask(1); }, R"({"PLAYER_ID":7,"tindex":1})"},
    {109, [](Game& g) { return g.FinishTask(1); }, R"({"PLAYER_ID":7,"tindex":1})"},
    {152, [](Game& g) { return g.GetEventTaskStatus(1); }, R"({"PLAYER_ID":7,"tindex":1})"},
    {151, [](Game& g) { return g.FinishEventTask(1); }, R"({"PLAYER_ID":7,"tindex":1})"},
    {183, [](Game& g) { return g.RefreshOverlord(1); }, R"({"PLAYER_ID":7,"uiindex":1})"},
    {184, [](Game& g) { return g.OverlordReward(1); }, R"({"PLAYER_ID":7,"mqin":1})"},

    // what is left out when it says nothing
    {32, [](Game& g) { return g.BuildArmy(1, {}, 3, 4); }, "null"},
    {40, [](Game& g) { return g.HireOfficer(1, 2, 3, false); },
     R"({"PLAYER_ID":7,"cityid":1,"coid":2,"otype":3})"},
    {76, [](Game& g) { return g.InviteClub(1, 2, 3, "", ""); },
     R"({"PLAYER_ID":7,"ibeginid":1,"istring":"","itargetid":2,"itype":3})"},
    {79, [](Game& g) { return g.LearOfficerSkill(1, 2, 3, false); },
     R"({"PLAYER_ID":7,"offiid":2,"offlskill":3,"offltype":2})"},
    {81, [](Game& g) { return g.OfficerUpdate(1, 2, 3, {}); },
     R"({"PLAYER_ID":7,"cityid":1,"offiid":2,"offuoid":null,"offuotype":3})"},
    {86, [](Game& g) { return g.RefreshTroop(1, 2, 0); }, R"({"PLAYER_ID":7,"tid":1,"uiindex":2})"},
    {97, [](Game& g) { return g.AutoTransport(5000000000, 5000000001, 0, 0, 0, 0, 0); },
     R"({"PLAYER_ID":7,"cityid":5000000000,"fcid":5000000001,"tglist":[1,2,3]})"},
    {117, [](Game& g) { return g.ClubOP(1, 2, 3, "", "", 0, -1, 8); },
     R"({"PLAYER_ID":7,"clubid":1,"cop":2,"copt":3,"uiindex":8})"},
    {122, [](Game& g) { return g.UseItem(1, 2, 3, 4, 5, 2, 7); },
     R"({"PLAYER_ID":7,"iindex":1,"inum":7,"ipara":4,"timerid":5,"ttype":2,"uiindex":2})"},
    {132, [](Game& g) { return g.SetHelpInfo({}); }, R"({"PLAYER_ID":7})"},
    {147, [](Game& g) { return g.SetCityDefenceList(1, {}); }, R"({"PLAYER_ID":7,"adl":[],"cityid":1})"},
    {150, [](Game& g) { return g.PracticeOfficer(1, {}, 3, 4); },
     R"({"PLAYER_ID":7,"mapID":1,"pc":1,"pgrid":3,"plv":4})"},
    {156, [](Game& g) { return g.RefreshGroupMap(0); }, R"({"PLAYER_ID":7})"},
};

// Logged in as player 7 to a server that the test reads.
class Requests : public testing::Test {
protected:
    void SetUp() override {
        QV7UserDataSys* store = QV7UserDataSys::GetInstance();
        // The rows expect this 7 as PLAYER_ID. TearDown does not take back what goes into the
        // store here, so it is written anew for each test.
        store->GetSelfInfo()->setPlayerID(7);
        // CancleTime and CancleWait are given no city, and their rows expect this 90 as cityid.
        store->GetSelfInfo()->currentCityId = 90;
        // The casts give the initializer list one type, since a bare 90 would be an int. The two
        // long ids are the cityid and fcid of the AutoTransport rows.
        for (const int64_t id : {int64_t(90), int64_t(5000000000), int64_t(5000000001)}) {
            auto city = std::make_unique<UserCity>();
            city->id = id;
            // ClickGrid is given no map; the mapID 2 in its row agrees with this region of the
            // current city.
            city->region = 2;
            store->InsertUserCityByID(id, std::move(city));
        }
        // This is the one stamp that is not 0 in the third RefreshMapInfo row. It asks for (590,
        // 5) with size 0, and the nine mgrsi form three runs: 27 to 29, 57 to 59 and 87 to 89.
        // That fits blocks of 20 squares, 30 to a row: 590 / 20 is 29, and the window of three by
        // three is pushed back inside the edges. Blocks without an entry go out with mgrst 0.
        store->InsertUserSquareByIndex(29, 5000);
        // RefreshMapInfo writes this as mpt, while ClickGrid writes 0. A position is x + y * 600,
        // and the rows show how the corner is found: 100 + 50 * 600 with size 30 gives 21085,
        // which is (85, 35), half of 30 back in both directions, while mgridw and mgridh say 20.
        // From (3, 3) with size 20 the corner would be negative and becomes 0.
        netCalls.mapStamp = [] { return 77; };
        // The AutoTransport and StartMining rows expect this route as tglist.
        netCalls.routeByGroup = [](auto...) { return NetCalls::Route{1, 2, 3}; };
        netCalls.routeByPlane = [](int x, int y, int, int) { return NetCalls::Route{x + y * 600, 61}; };

        // The connection is handed over ready made and no log-in takes place, so loggedIn has to
        // be set by hand. The NewUser row expects account and token as uname and lt.
        game->connection = peer.connect();
        game->account = "account";
        game->token = "token";
        game->loggedIn = true;
    }
    void TearDown() override {
        // ImpossibleOrdersStayHere leaves callbacks that refer to its local variables, which are
        // gone by the time TearDown runs. Clearing both sets keeps a later call from reaching
        // them.
        netCalls = {};
        dataCalls = {};
    }

    TestPeer peer;
    boost::shared_ptr<Game> game = Game::CreatePresenter();
};

} // namespace

TEST_F(Requests, EachWritesItsLine) {
    int number = 0;
    for (const Row& row : rows) {
        // Some calls take ready, as GatesRefuse shows, and the next one that needs it would then
        // return 0; so it is set again for each row.
        game->ready = true;
        EXPECT_EQ(row.send(*game), 1) << row.id;
        const std::string line = peer.line();
        // The first message number is read from the line instead of being assumed. msgno is the
        // last key, so the number follows the last colon, and stoi stops at the brace. If the
        // first line ends in 12}, the next must carry 13, so a skipped number or an extra line
        // shows up at the following row.
        if (!number) number = std::stoi(line.substr(line.rfind(':') + 1));
        EXPECT_EQ(line, std::string("{\"CMD_BODY\":") + row.body + ",\"CMD_ID\":" + std::to_string(row.id) +
                            ",\"CMD_STATUS\":1,\"CMD_TYPE\":1,\"msgno\":" + std::to_string(number++) + "}");
    }
}

TEST_F(Requests, GatesRefuse) {
    // One bit for each condition, so state runs through all eight combinations from 0 to 7. A gate
    // passes when all the bits it needs are set: HealWounded needs 1 + 2 = 3 and passes in states
    // 3 and 7, Drink needs 1 + 4 = 5 and passes in 5 and 7, and CheckUsername passes in the four
    // odd states.
    enum { Open = 1, LoggedIn = 2, Ready = 4 };
    const struct {
        int (*send)(Game&);
        int needs;
        bool takesReady;
    } gates[] = {
        {[](Game& g) { return g.HealWounded(1, 2); }, Open | LoggedIn, false},
        {[](Game& g) { return g.CheckUsername("nick"); }, Open, false},
        {[](Game& g) { return g.BuildTech(1, 2); }, Open | LoggedIn | Ready, true},
        {[](Game& g) { return g.ClickGrid(1); }, Open | LoggedIn | Ready, true},
        {[](Game& g) { return g.RefreshTroop(1, 2, 3); }, Open | LoggedIn | Ready, true},
        {[](Game& g) { return g.Drink(1, 2, 3); }, Open | Ready, true},
    };
    // This copy holds on to the connection while states without Open set the member to null, so
    // that the next state with Open can use it again.
    const auto connection = game->connection;
    for (const auto& gate : gates)
        for (int state = 0; state < 8; ++state) {
            SCOPED_TRACE(testing::Message() << "gate " << &gate - gates << " state " << state);
            game->connection = state & Open ? connection : nullptr;
            game->loggedIn = state & LoggedIn;
            game->ready = state & Ready;
            const bool passes = (state & gate.needs) == gate.needs;
            EXPECT_EQ(gate.send(*game), passes);
            // A call that takes ready clears it even when it is refused: Drink in state 4 has
            // ready but no connection, returns 0 and leaves ready false. HealWounded and
            // CheckUsername leave the flag as it was.
            EXPECT_EQ(game->ready, (state & Ready) && !gate.takesReady);
            // Taking the line of each call that passes off the peer leaves it empty, so isQuiet at
            // the end shows that the refused calls sent nothing.
            if (passes) peer.line();
        }
    EXPECT_TRUE(peer.isQuiet());
}

// What the client finds out by itself it asks no server.
TEST_F(Requests, ImpossibleOrdersStayHere) {
    std::vector<int> messages;
    int hidden = 0;
    dataCalls.showMessage = [&](int message, int) { messages.push_back(message); };
    dataCalls.hideMask = [&](int) { ++hidden; };
    // From here on both callbacks return an empty route in place of the ones from SetUp. The
    // assignment runs from right to left: routeByPlane gets the lambda, and routeByGroup then a
    // copy.
    netCalls.routeByGroup = netCalls.routeByPlane = [](auto...) { return NetCalls::Route(); };

    // Both cities are in the store, so it is the empty route that stops this order, and message 86
    // is shown for it.
    EXPECT_EQ(game->AutoTransport(5000000000, 5000000001, 1, 2, 3, 4, 5), 0);
    EXPECT_EQ(messages, std::vector{86});
    // 404 is no city in the store. Message 86 does not come a second time, so this refusal is a
    // different one from that of the empty route above.
    EXPECT_EQ(game->AutoTransport(5000000000, 404, 1, 2, 3, 4, 5), 0);
    EXPECT_EQ(game->StartMining(90, 5, 0, 2), 0);
    EXPECT_EQ(game->TroopMove(&troop, {}, 90, 1, false), 0);
    // A null troop has to be refused before a field of it is read.
    EXPECT_EQ(game->TroopMove(nullptr, {1, 2}, 90, 1, false), 0);
    EXPECT_EQ(hidden, 2);
    // The list given is not empty, but with btype 4 the route comes from routeByPlane, which now
    // returns none, so the order is refused all the same.
    EXPECT_EQ(game->TroopMove(&troop, {1, 2}, 90, 4, false), 0);
    EXPECT_EQ(messages, (std::vector{86, 107}));
    EXPECT_EQ(hidden, 3);
    EXPECT_TRUE(peer.isQuiet());
}

TEST_F(Requests, SecretsStayOutOfTheLog) {
    // Has to exist before the first request. The word hush then takes the place of each secret, in
    // the calls and in the token's answer, so that one search at the end covers them together.
    const Log log;
    game->RequestVerification("hush", 2);
    game->RequestLoginToken("Tester", "hush");
    game->RegisterUser("Tester", "hush", "Other", "hush");
    game->ResetPassword("Tester", "x", "hush");
    game->GetGift("hush");
    game->GoogleBilling("hush", "hush");
    // This text is meant to appear: finding seen shows that request bodies do get logged, without
    // which the absence of hush would prove nothing.
    game->SendMail("Tester", "title", "seen", 1, 0);
    // The answer with the token goes first and the one without a secret second. Both come over one
    // connection in order, so once aexist is in the log the token's line has been through as well,
    // and the search for hush does not come too early.
    peer.answer(146, R"({"lt":"hush"})");
    peer.answer(84, R"({"aexist":false})");
    EXPECT_TRUE(soon([&] {
        game->Run(0.25f);
        return log.says("aexist");
    }));
    EXPECT_TRUE(log.says("seen"));
    EXPECT_FALSE(log.says("hush"));
}
