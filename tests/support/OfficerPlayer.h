#pragma once

#include "support/Tour.h"

namespace server {
struct Officer;
}

// What a player does with his officers, by touches, and how the scene for it is set in the server's world.
class OfficerPlayer {
public:
    explicit OfficerPlayer(Tour& tour) : tour(tour) {}

    // Places on the screens.
    inline static const std::string List = "silingbu:192/139/", Page = "silingbu_junguan:40000/",
                                    Skill = Page + "4463/", Slots = Page + "44803/90030/",
                                    Gear = "ui_zhuangbei:4111/", Bar = "ui_club:3000/3963/",
                                    Drinks = "ui_club:3000/5000/", Hiring = "ui_club:3000/4773/",
                                    Picker = "march_jumpout:50003/", Practice = "ui_practice:10000/";

    void change(const std::function<void(server::Game&, server::Player&)>& call); // and the game hears of it
    void build(int headquarters, int club);                                       // their levels
    int64_t enlist(int star, const std::function<void(server::Officer&)>& shape = nullptr);
    server::Player onServer();
    int wildLand(); // a cell of his

    void openHeadquarters();
    void openOfficer(int row);
    void openClub();
    void openCommander();
    void closeFrame();
    void pick(int row); // in the picker
    void payDiamonds();
    void tap(const std::string& place); // and waits for the server

private:
    void manage(int control);
    void settle();

    Tour& tour;
};
