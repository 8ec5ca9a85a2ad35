/*
 * Opening the quests reports the touch to the lesson and then shows a notice; the other calls
 * change nothing, and every question about a quest is answered with false.
 */
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/HUD.h"
#include "game/ui/kit/lesson.h"
#include "unbuilt/notBuiltYet.h"

void UI_Quest::showquestlayout() {
    // Told first and apart from the notice, so that a lesson step named "guide4" hears of the
    // touch though no list opens.
    lesson::touched(HUD::getInstance()->control(HUD::Quests), "guide4");
    notBuiltYet();
}
void UI_Quest::closequestlayout() {}
bool UI_Quest::isopenquestlayout() const { return false; }
void UI_Quest::setquestlist() {}
void UI_Quest::SetPreLoginTaskToCP(int) {}
void UI_Quest::SetLoginTaskToDefault() {}
void UI_Quest::SetDayTaskMap() {}
bool UI_Quest::isquestcomplete(int) const { return false; }
bool UI_Quest::getTaskComplete(int) const { return false; }
bool UI_Quest::checkNewWild(int) const { return false; }
void UI_Quest::addquest(int) {}
void UI_Quest::showreward(int) {}
void UI_Quest::guidemode() {}
void UI_Quest::run() {}
void UI_Quest::stopmusic() {}
