#pragma once

#include "game/ui/kit/Screen.h"

#include <map>
#include <string>
#include <vector>

namespace eng {
class Label;
class Sprite;
} // namespace eng

// The loading screen: a bar, and a tip to read meanwhile.
class UI_Loading : public Single<UI_Loading>, public Screen {
public:
    // A self-advancing screen fills its bar tick by tick and closes; any other waits for SetPercent and
    // closemenu.
    void showmenu(bool selfAdvancing = false);
    void SetPercent(int percent);
    void update(); // every tick
    void closemenu();
    static void fill(View bar, int percent); // its knob, tag 2, stands at the end of what is filled

    // Lays a soft black shadow behind a label: three copies of its blurred text, which are returned.
    static std::vector<eng::Sprite*> DoMutalbe(eng::Label* label, int alignment);

private:
    struct Tip {
        std::string first, second;
    };

    friend class Single<UI_Loading>;
    UI_Loading() : Screen("ui_loading.json", 1000) {}
    eng::UiLayer* stage() const override;
    void initcontrols() override;
    void InitGameLoading();
    void CloseCallBack();
    void showTip(int id);

    View bar, lines[2], shadows[2], picture;
    std::map<int, Tip> tips;
    int progress = 0;
    bool selfAdvancing = false;
};
