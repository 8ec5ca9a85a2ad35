#pragma once

#include "game/ui/kit/View.h"

#include <initializer_list>

class UserOfficer;

// Who an officer is to the eye.
struct Face {
    std::string portrait{}; // base name of his pictures; "": he has none
    std::string name{};
    int star = 0;
};
enum class Named { Briefly, InFull }; // without or with the second name
Face faceOf(const UserOfficer& officer, Named named = Named::Briefly);
// Of somebody who comes as ids of the officers' table, as in reports. Ids without a record add nothing.
Face faceOf(int pictureId, int star, std::initializer_list<int> nameIds);

// The widgets that show an officer; a screen names those that it has. The frame takes the picture that is
// nearest to its size in the layout.
struct OfficerViews {
    View head{}, half{}, ground{}, frame{}, name{};
};
// Green, blue, purple, famous. Some reports know no stars: they leave ground, frame and the name's colour as
// the layout has them.
enum class StarLook { UpToFamous, None };
void showOfficer(const OfficerViews& views, const Face& face, StarLook look = StarLook::UpToFamous);
eng::Color starColor(int star);

enum class Ability { Military, Wisdom, Rear };
int abilityOf(const UserOfficer& officer, Ability ability); // with what his equipment adds
// Of equal abilities the one that stands first in `order`.
Ability strongestOf(const UserOfficer& officer, std::initializer_list<Ability> order = {
                                                    Ability::Rear, Ability::Wisdom, Ability::Military});

struct AbilityViews {
    View military{}, wisdom{}, rear{};

    View operator[](Ability ability) const;
    void show(const UserOfficer& officer) const;
    void show(const UserOfficer& officer, Ability marked, eng::Color mark) const; // the others are plain
};

std::string rankName(int level);
std::string stateText(int state);
std::string skillName(int skillId, const char* none = "-");
std::string skillPicture(int skillId); // "": there is no such skill
