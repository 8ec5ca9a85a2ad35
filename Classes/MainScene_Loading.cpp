/*
 * Leads from the company's logo to the running game in two chains of delayed actions, where each
 * step does a little work and plays the next one. The first chain shows the logo on a white panel,
 * fades it and takes it away. The second begins when player information arrives: it keeps a copy,
 * loads map, game data and screens in ten steps, and hands the copy on once everything stands. As
 * most links are played on this node, stop() breaks a chain wherever it is.
 */
#include "MainScene.h"

#include "base/JsonView.h"
#include "engine/engine.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/fight/scene/FightLayer.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/map/CMap.h"
#include "game/map/CMapSpriteManager.h"
#include "game/map/CMiniMap.h"
#include "game/map/SearchRoad.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/loading/UI_Loading.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/wayIn.h"

using namespace eng::act;

static bool openingWasPlayed() { return eng::store::getInt("Openinghasplayed") == 1; }

// -- The company's logo, then the log-in screen

void MainScene::StartCompanyLogo() {
    // A nine-patch panel that fills the 1920 x 1080 design, centred at half of each. It carries
    // the logo pictures and stays until HideLogo2.
    logo = eng::make<eng::ImageView>();
    logo->load("loading/white.png");
    logo->setNine(true);
    logo->setSize({1920, 1080});
    logo->setPos({960, 540});
    logo->setTouch(true); // nothing below is touched meanwhile
    logo->setZ(500000);
    topLayer->addWidget(logo);

    auto* advice = eng::make<eng::ImageView>();
    advice->load("loading/advice.png");
    advice->setPos({0, -300});
    playLogo("loading/complogo.png")->addChild(advice);
}

void MainScene::StartCompanyLogo2() {
    if (!logo) return;
    // Both nodes have to be stopped: the wait for ShowLoading is played on the logo, the steps
    // after it on this node. Either one left over would take the panel away under the second logo.
    // The opacity is set back because the fade of HideLogo may have begun.
    stop(); // the panel stays for this one
    logo->stop();
    logo->removeChildren();
    logo->setOpacity(255);
    playLogo("loading/complogo2.png");
}

// The picture takes 1 + 1 + 1 = 3 seconds and the panel goes on after 3.2, so the picture is gone
// by then. Needs logo to be set.
eng::ImageView* MainScene::playLogo(const char* picture) {
    auto* company = eng::make<eng::ImageView>();
    company->load(picture);
    company->setOpacity(0);
    logo->addChild(company);
    company->play(seq({fadeIn(1), wait(1), fadeOut(1)}));
    logo->play(after(3.2f, [this] { ShowLoading(); }));
    return company;
}

void MainScene::ShowLoading() {
    // Who has seen the opening reaches OnVideoEnd here, while the panel still covers the screen,
    // and once more in HideLogo2.
    if (openingWasPlayed()) hub().OnVideoEnd();
    play(after(0.1f, [this] { HideLogo(); }));
}

void MainScene::HideLogo() {
    logo->play(fadeOut(0.5f));
    // 0.6 outlasts the fade of 0.5. It is played on this node and not on the logo, as HideLogo2
    // detaches the logo.
    play(after(0.6f, [this] { HideLogo2(); }));
}

void MainScene::HideLogo2() {
    if (!openingWasPlayed()) CommmonOp::getInstance()->CallOpeningAnimationSystem();
    hub().OnVideoEnd();
    logo->detach();
    // Null tells initGame and StartCompanyLogo2 that there is no panel left.
    logo = nullptr;
}

// -- The game, in ten steps so that the bar moves

void MainScene::LoadGameResources(const Json::Value& playerInfo) {
    wayIn::stopWaiting();
    isLoading = true;
    // A full copy, since the steps read it long after this call has returned: per20 for the
    // capital, finishloading for all the rest.
    keptPlayerInfo = playerInfo;
    UI_Loading::getInstance()->showmenu(false);
    play(after(0.6f, [this] { LoginProcess(); }));
}

void MainScene::LoginProcess() {
    play(after(0.1f, [this] { load(1); }));
}

// The step is the index into the table, so it must stay within 0 and 10. Step 2 calls per20, step
// 9 per90, and steps 1, 6, 7 and 8 only move the bar. The bar is set after the work, and the 0.1 s
// before the next step let it be drawn. From LoadGameResources to finishloading this takes at
// least 0.6 + 0.1 + 10 x 0.1 = 1.7 seconds.
void MainScene::load(int step) {
    static constexpr void (MainScene::*work[])() = {
        nullptr, nullptr, &MainScene::per20, &MainScene::per30, &MainScene::per40, &MainScene::per50,
        nullptr, nullptr, nullptr,           &MainScene::per90, &MainScene::per100};
    const int percent = step * 10;
    eng::logLine("loading game resource......... %d percent", percent);
    if (const auto call = work[step]) (this->*call)();
    UI_Loading::getInstance()->SetPercent(percent);
    play(after(0.1f, [=, this] { step < 10 ? load(step + 1) : finishloading(); }));
}

// Chooses the capital, which says on which map the player lives. The screens can't do without a map: a
// capital that is none of his cities gives way to the first, and who has none looks at Europe.
void MainScene::per20() {
    UserSelfInfo* self = QV7UserDataSys::GetInstance()->GetSelfInfo();
    const JsonView cities = JsonView(keptPlayerInfo)["citylit"];
    JsonView capital = cities[0];
    for (JsonView city : cities)
        if (city["cityid"].big() == self->capitalCityId) capital = city;
    if (capital.isObject()) self->capitalCityId = capital["cityid"].big();
    // Region 0 leads to the map for newcomers, any other to Europe; 1 is put in for a player
    // without cities. With capitalCityId 7 and cities 3 and 5, city 3 becomes the capital and its
    // region counts.
    self->capitalRegion = capital.isObject() ? capital["cityrid"].integer() : 1;
    InitScene(self->capitalRegion == 0);
    IntelligenceSystem::GetInstance(rootLayer);
}

namespace {

// What lies below the map. It fills the screen, so it is spared while a framed screen covers it.
struct Grass : eng::Sprite {
    void draw() override {
        const UI_Commonbg* frame = UI_Commonbg::existing();
        if (!frame || !frame->isShown()) Sprite::draw();
    }
};

} // namespace

// Runs once per start, as initGame clears sceneBuilt. After a restart the sprite library, the mini
// map and the CMap object are used again, and only the content of the map is loaded afresh.
void MainScene::InitScene(bool newbie) {
    if (sceneBuilt) return;
    sceneBuilt = true;
    if (!spriteLibraryLoaded) CMapSpriteManager::GetInstance()->Load("ImageLibary.scl", 1);
    spriteLibraryLoaded = true;

    if (!hub().miniMap) {
        auto* miniMap = new CMiniMap;
        miniMap->LoadMiniMap("");
        if (miniMap->m_pNode) {
            addChild(miniMap->m_pNode, 1999);
            miniMap->m_pNode->setVisible(false);
        }
        hub().miniMap = miniMap;
    }
    hub().miniMap->Pause(false);

    CMap* map = hub().map ? hub().map : new CMap;
    map->Load(newbie ? "newbie.scn" : "europe.scn");
    if (!newbie) map->LoadAreaInfo("europe_area.json");
    map->Draw(0, 0);
    // A new map reaches the hub only when it is loaded and drawn, so whoever finds one there can
    // use it.
    hub().map = map;
    SearchRoad::getInstance()->initLocalMap();

    // The 500 x 500 piece becomes 2100 x 2100 at a scale of 4.2, enough to cover the 1920 x 1080
    // design from its lower left corner.
    auto* grass = eng::make<Grass>(eng::textures::get("caodi.png"), eng::Rect{1000, 600, 500, 500});
    grass->setAnchor({0, 0});
    grass->setScale(4.2f);
    eng::Stage::scene()->addChild(grass, -10000, GrassTag);
}

void MainScene::per30() { QV7GameDataSys::GetInstance()->InitGameData(); }

void MainScene::per40() { eng::textures::dropUnused(); }

void MainScene::per50() { HUD::getInstance()->init(); }

void MainScene::per90() {
    UI_Chat::getInstance()->Show();
    hub().DoRequestIntel();
}

void MainScene::per100() {
    // A finger put down during the loading must not set off a long press or a refresh on the fresh
    // map.
    hold.cancel();
    mapRefresh.cancel();
    hub().hud = HUD::getInstance();
    hub().fightLayer = FightLayer::getInstance();
    if (hub().map && hub().map->m_pRoot) hub().map->m_pRoot->setVisible(true);
    eng::textures::dropUnused();
}

void MainScene::finishloading() {
    UI_Loading::getInstance()->closemenu();
    UI_Login::getInstance()->gameLoaded = true;
    isLoading = false;
    UI_NewUser::getInstance()->isIdle = true; // who comes back from now on has the news told like everybody
    // Needs the map from per20 and the game data from per30, because the cities are painted and
    // their people counted here.
    ProcessRefreshPlayerinfo(keptPlayerInfo);
}
