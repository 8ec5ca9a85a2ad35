#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/Single.h"

#include <map>
#include <string>
#include <vector>

namespace eng {
class ImageView;
class Label;
class LoadingBar;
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
    void moveMarker(float seconds, float part);

    eng::LoadingBar* bar = nullptr;
    eng::Widget* marker = nullptr;
    eng::Label* lines[2] = {};
    eng::Label* shadows[2] = {};
    eng::ImageView* picture = nullptr;
    std::map<int, Tip> tips;
    bool selfAdvancing = false;
};
