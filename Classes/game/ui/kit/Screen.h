#pragma once

#include "engine/scene/Layer.h"
#include "game/ui/kit/Rows.h"
#include "game/ui/kit/Single.h"
#include "game/ui/kit/Tabs.h"

#include <functional>

namespace eng {
class UiLayer;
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
    View widgets() const { return ui; } // for others, who hide the whole screen or lay something on it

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

private:
    const char* layout;
    int height;
};
