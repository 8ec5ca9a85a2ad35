/*
 * Defines the global scene pointer, which starts null; createScene also returns null.
 */
#include "MainScene.h"

MainScene* g_pMainScene = nullptr;

eng::Scene* MainScene::createScene() { return nullptr; }
void MainScene::initGame() {}
void MainScene::LoadGameResources(const Json::Value&) {}
void MainScene::ProcessRefreshPlayerinfo(const Json::Value&) {}
