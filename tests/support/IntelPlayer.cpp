#include "support/IntelPlayer.h"

#include "engine/engine.h"
#include "game/ui/dialogs/UI_Mask.h"

// -- Touches

void IntelPlayer::waitForAnswers() {
    tour.run(0.3);
    tour.until([] { return !UI_Mask::getInstance()->isShown(); }, "the mask is down");
}

void IntelPlayer::openPanel() {
    if (!tour.shows(Panel + std::string("2000"))) tour.tap(Panel + std::string("1000"));
    if (tour.shows(Panel + std::string("3000"))) tour.tap(Panel + std::string("3000"));
    waitForAnswers();
}

void IntelPlayer::openMenu(Tab tab) {
    if (!tour.shows("IntelligenceSystem_1")) {
        openPanel();
        tour.tap(Panel + std::string("2000/1"));
    }
    tour.tap(Menu + ("1/" + std::to_string(tab)));
    waitForAnswers();
}

void IntelPlayer::openRow(int index) {
    tour.tap(row(index));
    waitForAnswers();
}

void IntelPlayer::openReport(int index) {
    if (!tour.shows(Menu + std::string("1/800"))) openMenu(Reports);
    openRow(index);
}

void IntelPlayer::back() {
    tour.tap(Menu + std::string("3/300"));
    waitForAnswers();
}

void IntelPlayer::closeMenu() {
    tour.tap("ui_menu_bg:10000/2");
    tour.closes("IntelligenceSystem_1");
}

// -- What is to be seen

int IntelPlayer::rowCount() const {
    int count = 0;
    while (tour.rig->at(row(count))) ++count;
    return count;
}

std::string IntelPlayer::text(const std::string& place) const {
    const auto* label = dynamic_cast<eng::Label*>(tour.rig->at(place));
    return label && tour.shows(place) ? label->text() : "(not shown)";
}
