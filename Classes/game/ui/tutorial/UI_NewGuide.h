#pragma once

#include "game/ui/kit/Screen.h"

#include <deque>
#include <map>
#include <string>

// The tutorial by the named steps of steps.h: the adviser's speech box, and arrows on widgets. The player's
// help information remembers which steps are done.
class UI_NewGuide : public Single<UI_NewGuide>, public Screen {
public:
    // Unless the player knows the step. While the adviser speaks or stands aside it waits. Who left the game
    // in the middle of a chain of steps hears his last one again, and goes on from there.
    void teach(const std::string& step);
    void standAside(bool aside); // while the player reads something else
    void showNewGuide(const std::string& step);
    void hideNewGuide();
    bool isSpeaking() const { return ui && ui->touch(); }
    void closemenu();

    void showGuideArrow(View widget, const std::string& step);
    // A screen tells that the player touched a widget which may carry the step's arrow.
    void GuideArrowIsClicked(View widget, const std::string& step);
    void withdrawGuideArrow(View widget, const std::string& step); // the step stays to be done
    void pointBack(); // to each lesson that the player has left before its end

    bool getMGuideFlag(const std::string& step) const; // whether it is done
    void setMGuideFlag(const std::string& step);

    // The steps as this device remembers them, beside the player's help information.
    void SetDefaultMap(); // all not done
    void LoadAllFlag();   // from the settings
    std::map<std::string, bool> localFlags;

    // Blocks and darkens what lies round an area. Mode 1 darkens, 2 leaves all bright and touchable, 3
    // takes every touch of the screen.
    void showguidearea(int x, int y, int width, int height, int mode);
    void hideguide();
    // Lays the eight pieces round a hole in them. Also the numbered tutorial does so.
    static void layRound(const View (&pieces)[8], const eng::Rect& hole);
    void showtextin();
    void showtextout();

private:
    friend class Single<UI_NewGuide>;
    UI_NewGuide() : Screen("ui_guide.json", 90000) {}
    eng::UiLayer* stage() const override;
    void initcontrols() override;
    void guidetouch(eng::Widget* sender, int event);
    bool isMet(const std::string& need) const; // of a step, "" for none
    void goOnFrom(const std::string& step);
    void teachWaiting();
    void writeLines(const std::string& step);

    View fullScreen, area, pieces[8], textBox;
    View frame; // where the lines go
    View lines;
    std::string current;
    bool isAside = false;
    std::deque<std::string> waiting;                   // steps
    std::map<std::string, eng::Ptr<eng::Node>> arrows; // by step
};
