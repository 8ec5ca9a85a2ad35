/*
 * Writes a finished group scene straight into the server's world, without a single touch. The
 * three groups are made first, because their ids are needed for the alliance, the war and the
 * strongholds; one visit to the world on Ada's behalf then fills in the rest. Battle reports are
 * filed last, and some of them are shared with the group.
 */
#include "support/brigade.h"

#include "server/world/Officers.h"
#include "support/GroupPlayer.h"

void setUpBrigade(LocalServer& server) {
    // The loop below tops the list up to fifty: it starts at four names, so it adds Col4 to Col49.
    std::vector<std::string> nicks{"Ada", "Penrow", "司令官山田太", "سمير"};
    while (nicks.size() < 50) nicks.push_back("Col" + std::to_string(nicks.size()));
    const int64_t id = GroupPlayer::makeGroup(server, "Eagles", nicks, 6000);
    const int64_t owls = GroupPlayer::makeGroup(server, "Owls", {"Otto"}),
                  wolves = GroupPlayer::makeGroup(server, "Wolves", {"Ulf"});
    server.with("Ada", [&](server::Game& game, server::Player& ada) {
        server::Group& group = game.world.groups.at(id);
        group.cdesc = "We fly first";
        group.cbulletin = "Muster at the bridge on Sunday. Bring oil, and bring tanks.";
        group.allies = {owls};
        group.wars = {wolves};
        group.techs = {1, 2, 3, 4};
        group.experience = {{5, 120}, {16, 40}};
        game.city(ada, ada.uccid)->stock = {90000, 80000, 70000, 60000, 9000};
        server::enlist(ada, *game.city(ada, ada.uccid), server::newOfficer(game, ada, 3, {}));
        // The first two cities in the table's order go to the Eagles; the others are passed over.
        for (int held = 0; const auto& [cell, city] : game.rules.tables.All<GameNpcCity>())
            if (held++ < 2) game.world.strongholds[cell].group = id;
        // The reports go round the first four names. Report 0 lies 9 x 14'000'000 before now and
        // report 8 just 14'000'000, so later ones are newer.
        for (int i = 0; i < 9; ++i) {
            const int64_t report = game.world.newId();
            server::Player& member = *game.playerNamed(nicks[size_t(i % 4)]);
            game.remember(member, {.uicid = report, .uitype = server::Intel::PlunderReport});
            game.file(report, object({{"rtype", 1},
                                      {"btype", i % 2 ? 8 : 16},
                                      {"brr", 1 - i % 3},
                                      {"aname", member.unick},
                                      {"aid", Json::Int64(member.id)},
                                      {"dname", "Ulf"},
                                      {"did", Json::Int64(game.playerNamed("Ulf")->id)},
                                      {"posx", 280 + i},
                                      {"posy", 311},
                                      {"etime", Json::Int64(game.now() - (9 - i) * 14'000'000)}}));
            // Reports 0, 3 and 6.
            if (i % 3 == 0)
                server::groups::share(group, {report, member.unick, "See how the guns held the left."});
        }
    });
}
