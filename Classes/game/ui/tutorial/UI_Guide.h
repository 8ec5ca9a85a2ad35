#pragma once

#include "game/ui/kit/Screen.h"

// The numbered main tutorial: steps 1 to 88, each pointing at one widget of the screen.
class UI_Guide : public Single<UI_Guide>, public Screen {
public:
    void setguidemodeflag() { guiding = true; } // starts it
    bool isguiding();
    int getguideid() const { return step; }        // 0: no tutorial
    bool getfailflag() const { return abandoned; } // one was left half done
    void showguide(View widget);
    void hideguide();
    void finishguide();

private:
    // The speech box on one side of the widget that the step is about.
    struct Speech {
        View box, hand, text;
    };

    friend class Single<UI_Guide>;
    UI_Guide();
    void initcontrols() override;
    void guidetouch(eng::Widget* sender, int event);
    void speak(const Speech& speech, eng::Point at, const std::string& text, bool withHand);

    View area, pieces[8];
    Speech left, right;
    int step = 0;
    bool abandoned = false, guiding = false;
};
