/*
 * Walks through the intelligence screens by the paths of their widgets. `openMenu` and
 * `openReport` first open what they need, and each opening ends by waiting for the server, so that
 * the next touch meets a filled list.
 */
#include "support/IntelPlayer.h"

// -- Touches

void IntelPlayer::waitForAnswers() {
    tour.run(0.3);
    tour.awaitAnswer();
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
    tour.closeFrame();
    tour.closes("IntelligenceSystem_1");
}

// -- What is to be seen

int IntelPlayer::rowCount() const {
    // Rows count from 0 without gaps, so the first missing index is the count; an empty list gives
    // 0.
    int count = 0;
    while (tour.rig->at(row(count))) ++count;
    return count;
}
