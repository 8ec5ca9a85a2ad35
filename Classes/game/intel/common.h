#pragma once

#include "game/data/UserIntelligence.h"
#include "game/intel/IntelSystemUtil.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/kit/View.h"
#include "game/ui/kit/kit.h"

#include <array>

class UserOfficer;
class UserTroop;

// What the panel, the menu and the pages do alike.
namespace intel {

using Util = IntelSystemUtil;

int64_t serverOffset();
std::string timeLeft(const UserIntelligence* entry);
std::string momentText(int64_t seconds);               // "1944-06-06 06:30:00", local
std::string groundName(int cell);                      // a famous city has its own
std::string targetName(const UserIntelligence& march); // also where the map hasn't shown it
std::string orUnknown(const std::string& nick);        // those who hold a wild land have none
std::string outcomePicture(int outcome);               // 1 won, 0 drawn, -1 lost

std::vector<const UserTroop*> ownTroops();
std::array<const UserOfficer*, 3> officersOf(const UserTroop& troop); // null in an empty place
bool isInCamp(const UserTroop& troop);
std::string troopIcon(const UserTroop& troop); // of what it does

void showBadge(badge::Badge type, View on);
void hideBadges(std::initializer_list<badge::Badge> badges);
bool anyUnread();

bool isOnline();
// For requests that the server takes one at a time. The small mask comes when their turn has.
bool mayAsk();
void askUnderMask(std::function<void()> send);
void showSmallMask();
void hideSmallMask();
void closeFrame();

// For the numbered tutorial.
void replaceEntriesBy(std::unique_ptr<UserIntelligence> entry);
void guideOnTo(View next);

} // namespace intel
