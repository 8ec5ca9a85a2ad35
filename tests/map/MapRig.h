/*
 * Lets a test run a world map alone. The constructor puts a map into the hub and loads the given
 * file, and Stand positions and draws whatever map the hub holds. launched() sets the file paths
 * before it loads the tile library. Tests reach the map through map() and let time pass through
 * rig.
 */
#pragma once

#include "engine/engine.h"
#include "engine/host/Rig.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserSelfInfo.h"
#include "game/map/CMap.h"
#include "game/map/CMapSpriteManager.h"
#include "game/net/CMainLoop.h"
#include "support/complete.h"
#include "support/folders.h"

// Land of a player round a city: everything within `reach` cells.
inline void settle(int x, int y, int reach, int64_t owner, int colour, const std::string& name = "") {
    // The square isn't clipped, so keep it inside the 600 by 600 cells: i = -1 with j = 5 gives
    // 2999, the last cell of row 4.
    for (int i = x - reach; i <= x + reach; ++i)
        for (int j = y - reach; j <= y + reach; ++j) {
            UserGrid* grid = QV7UserDataSys::GetInstance()->GetUserGridByID(i + j * 600);
            grid->ownerId = owner;
            grid->colour = colour;
            grid->belong = x + y * 600;
        }
    QV7UserDataSys::GetInstance()->GetUserGridByID(x + y * 600)->cityName = name;
}

// A world map on a stage of its own, without the rest of the game. Player 7 owns it.
struct MapRig : eng::App {
    struct Stand : eng::Layer {
        void visit() override {
            // rig is built before the constructor sets the map and destroyed after the destructor
            // has taken it away, so there may be none yet or none left.
            if (!hub().map) return;
            hub().map->RunPosition();
            hub().map->m_pRoot->visit();
        }
    };

    explicit MapRig(const std::string& file = "europe.scn") {
        hub().map = new CMap;
        map().Load(file);
        if (file == "europe.scn") map().LoadAreaInfo("europe_area.json");
    }
    ~MapRig() override {
        // The hub loses its pointer before the map's own destructor runs.
        delete std::exchange(hub().map, nullptr);
        expectNothingMissing(&rig);
    }

    bool launched() override {
        eng::files::setPackage(packageFolder());
        eng::files::setPaths({eng::files::package() + "scene", eng::files::package() + "table"});
        hub().InitMainLoop();
        QV7UserDataSys::GetInstance()->GetSelfInfo()->setPlayerID(7);
        CMapSpriteManager::GetInstance()->Load("ImageLibary.scl", true);
        auto* scene = eng::make<eng::Scene>();
        scene->addChild(eng::make<Stand>());
        eng::Stage::run(scene);
        return true;
    }
    CMap& map() { return *hub().map; }

    eng::Rig rig{this};
};
