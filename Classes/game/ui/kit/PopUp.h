#pragma once

#include "game/ui/kit/Screen.h"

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

// A screen that lies over others. It closes by its own closemenu().
template<class T, class Base = Screen> class PopUp : public Single<T>, public Base {
protected:
    template<class... Arguments> explicit PopUp(Arguments... arguments) : Base(arguments...) {
        OpenPopUps::closers.insert(close);
    }

private:
    static void close() {
        if (T* popUp = T::existing(); popUp && popUp->isLoaded()) popUp->closemenu();
    }
};
