/*
 * Handles the answers about officers: hiring, drinking in the club, posts, skills and practice. A
 * handler here gives the game back to the player, through game.ready and the masks, and where
 * officers have changed it asks for them anew rather than altering the records. clubOfficers is
 * the one that stores what it is sent, namely the offer and the guest.
 */
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/PlayerDataAnswer.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/say.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/silingbuMenu.h"

namespace answers {

using namespace section;

static void refreshOfficers(LoginPresenter& game, int screen) {
    game.RefreshData(CityOfficers, currentCityId(), screen, self().getPlayerID());
}

static void releaseClub(LoginPresenter& game) {
    // The old value of ready decides about the mask, so it is looked at before it is set.
    if (!game.ready) UI_Mask::getInstance()->hidemask(2);
    game.ready = true;
}

// Also of a dismissal, which says so.
void officerHired(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    releaseClub(game);
    hideMask();
    if (!failed(answer)) UI_Club::getInstance()->OnHireOfficer();
    // A dismissal changes the city's own officers, a hiring the club's offer. Either is asked for
    // again even after a failure.
    if (isMember(body, "dismiss")) return refreshOfficers(game, then::OfficersAfterDismissal);
    if (hub().hud) game.RefreshClubOfficer(hub().hud->currentCity, then::Nothing);
}

void quickOfficerHired(LoginPresenter&, const BaseResponse& answer, JsonView) {
    if (succeeded(answer)) UI_Club::getInstance()->OnHireOfficer();
}

void clubOfficers(LoginPresenter& game, const BaseResponse&, JsonView body) {
    UI_Club* club = UI_Club::getInstance();
    if (body["uiindex"].integer() == then::OpenClub) club->showclubmenu();
    if (UserCity* city = store().GetUserCityByID(body["cityid"].big())) readOffer(body["wofflist"], *city);
    club->OnRefreshClubOfficer();
    // Stays null if the answer names no guest, and the screen is told that too.
    const UserOfficer* guest = nullptr;
    if (body.has("offiid")) {
        auto officer = std::make_unique<UserOfficer>(readOfficer(body));
        guest = officer.get();
        // The id is read through guest because officer may already have given up its pointer when
        // the arguments are made. From here on the store owns the officer.
        store().InsertUserOfficerByID(guest->id, std::move(officer));
    }
    club->OnRefreshEventOfficer(guest);
    release(game);
}

void drink(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    game.ready = true;
    hideMask();
    if (!failed(answer)) UI_Club::getInstance()->OnDrink(0, 0, body["eid"].integer());
}

void officerAppointed(LoginPresenter& game, const BaseResponse&, JsonView) {
    game.ready = true;
    hideMask();
    refreshOfficers(game, then::CityPosts);
}

void skillChanged(LoginPresenter& game, const BaseResponse&, JsonView) {
    game.ready = true;
    refreshOfficers(game, then::OfficerSkill);
}

void officerUpdated(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    game.ready = true;
    // The screen hears of a failure as well, as false.
    silingbuMenu::getInstance()->onUpdateOfficer(!failed(answer));
    hideMask();
}

void officerCopied(LoginPresenter& game, const BaseResponse&, JsonView) {
    releaseClub(game);
    refreshOfficers(game, then::OfficersChanged);
}

void practice(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    hideMask();
    // After a failure only the mask is gone; nothing is announced or asked for again.
    if (failed(answer)) return;
    say(msg::PracticeBegun);
    refreshCity(game, PlayerTimers | CityTimers | CityOfficers, then::PracticeBegun);
}

} // namespace answers
