#pragma once

#include "game/ui/kit/Screen.h"

#include <functional>

// The pop-ups make themselves known here, so that a screen that needs the whole view can close them.
class OpenPopUps {
public:
    static void closeAll() {
        for (auto close : closers) close();
    }

private:
    template<class T, class Base> friend class PopUp;
    inline static std::set<void (*)()> closers;
};

// A screen that lies over others. It closes by its closemenu(), unless its constructor names another
// operation before the layout.
template<class T, class Base = Screen> class PopUp : public Single<T>, public Base {
protected:
    using Closing = void (T::*)();

    template<class... More> explicit PopUp(const char* layout, More... more)
        : PopUp(&T::closemenu, layout, more...) {}
    template<class... More> PopUp(Closing closing, const char* layout, More... more)
        : Base(layout, more...), closing(closing) {
        OpenPopUps::closers.insert(close);
    }

private:
    static void close() {
        if (T* popUp = T::existing(); popUp && popUp->isLoaded()) std::invoke(popUp->closing, popUp);
    }

    const Closing closing;
};
