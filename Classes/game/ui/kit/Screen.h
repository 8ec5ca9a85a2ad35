#pragma once

#include "engine/scene/Layer.h"
#include "game/ui/kit/Rows.h"
#include "game/ui/kit/Single.h"
#include "game/ui/kit/Tabs.h"

#include <functional>

namespace eng {
class ScrollView;
class UiLayer;
class Widget;
} // namespace eng

// A screen: a layer object whose widgets come from one layout file. A screen names its file and its height in
// the constructor, binds its widgets in initcontrols(), and shows, fills and closes itself with what is here.
class Screen : public eng::Layer {
public:
    // A restart forgets the object, and so all it knew of the player. Who must outlast it says false.
    static constexpr bool OfOnePlayer = true;
    static void endAll(); // closes every screen and forgets the player

    bool isLoaded() const;
    bool isShown() const;

protected:
    Screen(const char* layout, int z);
    ~Screen() override;

    // Finds the widgets of `ui` and gives them their handlers; runs after each loading.
    virtual void initcontrols() = 0;
    // Where the screen stands: the root UI layer, unless a screen says otherwise.
    virtual eng::UiLayer* stage() const;

    // Loads the layout, hidden, unless it is loaded. False when the file can't be read.
    bool load();
    // Loads the layout when it must, and shows it.
    bool show();
    // Takes the widgets away; the next showing loads them anew.
    void unload();

    // Calls after a while, unless the screen is unloaded by then.
    void later(float seconds, std::function<void()> call) const;

    View ui; // the layout's root; nothing while the screen isn't loaded

    // Of the screens that don't use `ui` yet; goes with the last of them.
    static void onTap(eng::Widget* widget, std::function<void()> call);

    // Fills a list with `count` copies of its row template, from the top down. `fill` gets each row, shown
    // and in its place, and its number from 0.
    static void fillRows(eng::ScrollView* list, eng::Widget* row, int count,
                         const std::function<void(eng::Widget* row, int i)>& fill);

    eng::Widget* root = nullptr;

private:
    const char* layout;
    int height;
};
