#pragma once

#include "engine/core/mainthread.h"
#include "engine/scene/Node.h"

#include <set>
#include <type_traits>
#include <utility>

// The objects that belong to one player. A restart forgets them; the next use makes new ones.
class PlayersObjects {
public:
    static void forgetAll() {
        for (auto forget : std::exchange(made, {})) forget();
    }

private:
    template<class T> friend class Single;
    inline static std::set<void (*)()> made;
};

// The one object of a screen or a service, made on first use. With `static constexpr bool OfOnePlayer =
// true`, which every screen inherits, a restart ends it.
template<class T> class Single {
public:
    static T* getInstance() {
        if (pInstance) return existing();
        if constexpr (requires { requires T::OfOnePlayer; }) PlayersObjects::made.insert(forget);
        return new T;
    }
    // The object, or null while nobody has needed it.
    static T* existing() { return static_cast<T*>(pInstance); }

    Single(const Single&) = delete;
    Single& operator=(const Single&) = delete;

protected:
    Single() { pInstance = this; }
    ~Single() {
        if (pInstance == this) pInstance = nullptr;
    }

private:
    // It is freed after this frame, for one of its own handlers may be running.
    static void forget() {
        T* old = static_cast<T*>(std::exchange(pInstance, nullptr));
        if (!old) return;
        if constexpr (std::is_base_of_v<eng::Node, T>) {
            old->stop();
            old->never();
            old->detach();
            old->drop();
        } else {
            eng::onMain([old] { delete old; });
        }
    }

    inline static Single* pInstance = nullptr;
};
