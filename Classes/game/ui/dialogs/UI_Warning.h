#pragma once

#include "game/data/messages.h"
#include "game/ui/kit/Screen.h"

#include <array>
#include <cstdint>
#include <list>
#include <map>
#include <string>

// A text of "table/messagebox.bct".
struct GameWarning {
    int32_t wid = 0;
    std::string wdesc;
    int32_t wtype = 0;
};

// What a box is about, for the action of its number. Set it before showing the box, which takes it along.
struct BoxSubject {
    int64_t paramLong1 = 0, paramLong2 = 0;
    int32_t paramInt1 = 0, paramInt2 = 0;
};

// The numbered message boxes, one at a time: how the whole game talks to the player. The number also says
// what happens when the player confirms.
class UI_Warning : public Single<UI_Warning>, public Screen, public BoxSubject {
public:
    void LoadWarning();
    // Without a text, the table's text of the number. While a box is up, the next one waits. `onYes` takes
    // the place of the number's own action.
    void showMessageBox(int number, int kind, const std::string& text, const std::string& speaker,
                        const std::string& portrait, std::function<void()> onYes = nullptr);
    void showMessageBoxbyErrorList(int error);    // why the game server refused a march
    std::string getWarningText(int number) const; // "" when there is none
    void insertwarninglist(int number, GameWarning record);
    void withdraw(int number); // it isn't true any more
    void closemenu();          // what waits is shown all the same

    // A strip apart from the boxes, for what an officer says in the club.
    void showMessageBoxClub(const std::string& text, const std::string& speaker, const std::string& portrait);

    int32_t currentId() const { return current.number; } // 0 once the last box has faded out
    bool isShowing(int number) const { return isUp && currentId() == number; }

    int spoken = 0; // how often anybody has had something to say
    // The general word for a refused order, unless a better one has been said since.
    void sayRefused(int spokenBefore);

private:
    // One of the two copies of the box that the layout has.
    struct Box {
        View group, dimming, panel, body, portrait, arrow, buttons, speaker, text;
    };
    struct WarningInfo {
        int32_t number = 0, kind = 0;
        std::string text, speaker, portrait;
        BoxSubject subject;
        std::function<void()> onYes;
    };

    friend class Single<UI_Warning>;
    UI_Warning() : Screen("ui_questwarning.json", 40000) {}
    eng::UiLayer* stage() const override;
    void initcontrols() override;
    Box bindBox(int group) const;
    void dress(const Box& box, const std::string& speaker, const std::string& text,
               const std::string& portrait) const;
    void warningfunction(const WarningInfo& info);
    void touchbutton(eng::Widget* sender, int event);
    void touchbuttonclub(eng::Widget* sender, int event);
    std::array<View, 4> targets() const;
    void warningcantouch1(); // box and portrait
    void warningcantouch2(); // yes and no
    void warningcannottouch();
    void fadeOut();
    void AfterWarningFadeOut();
    void doSure();
    void doCancel();

    Box box, strip;
    View yes, no;
    bool isUp = false; // from its showing until it has faded out
    WarningInfo current;
    std::map<int32_t, GameWarning> warningMap;
    std::list<WarningInfo> pendingBoxes;
};
