#pragma once

#include "support/Tour.h"

#include "engine/engine.h"
#include "game/data/vocabulary.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "server/commands/Groups.h"

// Another player on the same server, with his chat connection.
struct Fellow : Client {
    Fellow(LocalServer& server, const std::string& nick) : Client(server), nick(nick), chat(server) {
        enter(nick);
        chat.player = player;
        chat.get(cmd::LoginChat);
    }
    void say(int channel, const std::string& words, const std::string& to = "") {
        chat.send(cmd::Chat, object({{"cmsg", words}, {"cchan", channel}, {"ctnick", to}}));
    }
    // Whether these words have been said to him by now.
    bool heard(const std::string& words) {
        chat.send(cmd::ChatPing);
        for (auto line = chat.next(); line && line->GetCommandId() != cmd::ChatPing; line = chat.next())
            lines.insert(line->GetCommandBody()["cmsg"].asString());
        return lines.contains(words);
    }

    std::string nick;
    Client chat;
    std::set<std::string> lines;
};

// What a player does among others, by touches.
class GroupPlayer {
public:
    explicit GroupPlayer(Tour& tour) : tour(tour) { UI_Warning::getInstance()->closemenu(); }

    void reads(const std::string& place, const std::string& words) {
        tour.until([&] { return tour.text(place) == words; }, place + " reads " + words, 8);
    }
    void look(const std::string& name) {
        tour.run(0.5);
        tour.shot(name);
    }
    void openGroup() {
        if (HUD::getInstance()->showsMap) tour.goToCity();
        if (!tour.at("ui_hud")->find<eng::Widget>(HUD::ManagePanel)->visible()) tour.tap("ui_hud:4600");
        tour.run(0.4);
        tour.tap(tour.at("ui_hud")->find<eng::Widget>(HUD::Group), "the group's button");
    }
    // To the end of a page of twenty rows, and beyond.
    void pullUp() { pull(800, -100); }
    void pullDown() { pull(300, 100); }

    // Sets the scene: a group whose leader is the first of these, who are made where the server lacks them.
    static int64_t makeGroup(LocalServer& server, const std::string& name,
                             const std::vector<std::string>& nicks, int honour = 0) {
        int64_t id = 0;
        server.with([&](server::Game& game) {
            for (const std::string& nick : nicks) {
                server::Player* player = game.playerNamed(nick);
                if (!player) player = &game.newPlayer(nick, 1);
                if (id)
                    server::groups::join(game, *player, game.world.groups.at(id));
                else
                    id = server::groups::found(game, *player, name).clubid;
            }
            game.world.groups.at(id).honour = honour;
        });
        return id;
    }

private:
    void pull(float from, float step) {
        for (int stroke = 0; stroke < 3; ++stroke) {
            tour.rig->down(0, {960, from});
            for (int i = 0; i < 7; ++i) tour.rig->move(0, {960, from + step * float(i)}), tour.run(0.05);
            tour.rig->up(0);
            tour.run(0.4);
        }
    }

    Tour& tour;
};
