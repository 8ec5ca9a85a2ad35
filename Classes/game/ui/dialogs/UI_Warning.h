#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/Single.h"

#include <array>
#include <cstdint>
#include <list>
#include <map>
#include <string>

namespace eng {
class Button;
class ImageView;
class Label;
} // namespace eng

// A text of "table/messagebox.bct".
struct GameWarning {
    int32_t wid = 0;
    std::string wdesc;
    int32_t wtype = 0;
};

// The numbered message boxes, one at a time: how the whole game talks to the player. The number also says
// what happens when the player confirms.
class UI_Warning : public Single<UI_Warning>, public Screen {
public:
    enum Kind {
        Information = 1, // stays until it is touched
        Notice,          // goes by itself after 3 seconds
        Question         // yes or no
    };

    void LoadWarning();
    // Without a text, the table's text of the number. While a box is up, the next one waits.
    void showMessageBox(int number, int kind, const std::string& text, const std::string& speaker,
                        const std::string& portrait);
    void showMessageBoxbyErrorList(int error);    // why the game server refused a march
    std::string getWarningText(int number) const; // "" when there is none
    void insertwarninglist(int number, GameWarning record);
    void closemenu(); // what waits is shown all the same

    // A strip apart from the boxes, for what an officer says in the club.
    void showMessageBoxClub(const std::string& text, const std::string& speaker, const std::string& portrait);

    bool isShowing(int number) const { return isUp && currentId == number; }

    // What the confirmed action needs, set by who shows the box.
    int64_t paramLong1 = 0, paramLong2 = 0;
    int32_t paramInt1 = 0, paramInt2 = 0;

private:
    // One of the two copies of the box that the layout has.
    struct Box {
        eng::Widget *group = nullptr, *dimming = nullptr, *panel = nullptr;
        eng::ImageView *body = nullptr, *portrait = nullptr, *arrow = nullptr, *buttons = nullptr;
        eng::Label *speaker = nullptr, *text = nullptr;
    };
    struct WarningInfo {
        int32_t number = 0, kind = 0;
        std::string text, speaker, portrait;
    };

    friend class Single<UI_Warning>;
    UI_Warning() : Screen("ui_questwarning.json", 40000) {}
    eng::UiLayer* stage() const override;
    void initcontrols() override;
    Box bindBox(const char* group) const;
    void dress(const Box& box, const std::string& speaker, const std::string& text,
               const std::string& portrait) const;
    void warningfunction(const WarningInfo& info);
    void touchbutton(eng::Widget* sender, int event);
    void touchbuttonclub(eng::Widget* sender, int event);
    std::array<eng::Widget*, 4> targets() const;
    void warningcantouch1(); // box and portrait
    void warningcantouch2(); // yes and no
    void warningcannottouch();
    void fadeOut();
    void AfterWarningFadeOut();
    void doSure();
    void doCancel();

    Box box, strip;
    eng::Button *yes = nullptr, *no = nullptr;
    bool isUp = false; // from its showing until it has faded out
    int32_t currentId = 0;
    std::map<int32_t, GameWarning> warningMap;
    std::list<WarningInfo> pendingBoxes;
};
