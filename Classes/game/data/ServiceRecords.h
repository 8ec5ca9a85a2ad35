#pragma once

#include "game/data/QV7GameDataBase.h"

struct GameServer : QV7GameDataBase {
    GameServer() : QV7GameDataBase(18) {}

    int32_t svid{}; // 0 is the account server
    std::string svip, svname, fsvip;
    int32_t svport{}, cport{}, svtype{};
};

// A step of the numbered tutorial.
struct GameGuide : QV7GameDataBase {
    GameGuide() : QV7GameDataBase(24) {}

    int32_t id{};
    std::string text, earea;
    int32_t finish{}; // ended by a touch: 0 anywhere, 1 and 2 on the widget
};

// A text of the information pop-up.
struct GameWiki : QV7GameDataBase {
    GameWiki() : QV7GameDataBase(33) {}

    int32_t id{};
    std::string cont1;
};

struct GameIllegalName : QV7GameDataBase {
    GameIllegalName() : QV7GameDataBase(6) {}

    int32_t nameid{};
    std::string namestr;
};

struct GameNotice : QV7GameDataBase {
    GameNotice() : QV7GameDataBase(36) {}

    int32_t id{}, type{};
    std::string title, content, sender, date;
};
