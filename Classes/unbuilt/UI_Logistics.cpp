/*
 * Donation changes and officer choices are ignored, and both views stay blank.
 */
#include "game/ui/group/UI_Logistics.h"

void UI_Logistics::showjunguan() {}
void UI_Logistics::showziyuancangku() {}
void UI_Logistics::OnDonateChanged() {}
void UI_Logistics::closeLogistics() {}
void UI_Logistics::OnChooseOfficer(int64_t) {}
