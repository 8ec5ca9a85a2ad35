#pragma once

#include <utility>

namespace eng {

// Base of everything that several owners share. An object that nobody holds any more is freed at the end of
// the frame, so code may drop anything, itself included, in the middle of a call. Main thread only.
class Ref {
public:
    Ref() { ++count; }
    Ref(const Ref&) : Ref() {}
    Ref& operator=(const Ref&) { return *this; }
    virtual ~Ref();

    bool init() { return true; }
    void hold() { ++owners; }
    void drop();
    int holders() const { return owners; }

    // Frees what nobody holds: the last step of every frame.
    static void freeUnheld();
    static int living() { return count; } // nodes, actions, textures and all the others

private:
    template<class T> friend class Weak;
    struct Watch {
        Ref* ref;
        int watchers;
    };
    Watch* watched();
    static void unwatch(Watch*);

    static int count;
    int owners = 1;
    bool listed = false; // among those to be freed
    Watch* watch = nullptr;
};

// Owner of one reference.
template<class T> class Ptr {
public:
    Ptr(T* p = nullptr) : p(p) {
        if (p) p->hold();
    }
    Ptr(const Ptr& o) : Ptr(o.p) {}
    Ptr(Ptr&& o) noexcept : p(std::exchange(o.p, nullptr)) {}
    ~Ptr() {
        if (p) p->drop();
    }
    Ptr& operator=(Ptr o) noexcept {
        std::swap(p, o.p);
        return *this;
    }
    T* get() const { return p; }
    T* operator->() const { return p; }
    T& operator*() const { return *p; }
    operator T*() const { return p; }

private:
    T* p;
};

// Knows an object without holding it, and answers null once it is gone.
template<class T> class Weak {
public:
    Weak(T* p = nullptr) : watch(p ? p->watched() : nullptr) {}
    Weak(const Weak& o) : watch(o.watch) {
        if (watch) ++watch->watchers;
    }
    Weak(Weak&& o) noexcept : watch(std::exchange(o.watch, nullptr)) {}
    ~Weak() { Ref::unwatch(watch); }
    Weak& operator=(Weak o) noexcept {
        std::swap(watch, o.watch);
        return *this;
    }
    T* get() const { return watch ? static_cast<T*>(watch->ref) : nullptr; }
    T* operator->() const { return get(); }
    operator T*() const { return get(); }

private:
    Ref::Watch* watch;
};

// A new T that lives to the end of the frame unless something holds it; null when its init answers false.
// With plain `new T` the code owns the one reference instead.
template<class T, class... A> T* make(A&&... a) {
    T* t = new T;
    bool good = t->init(std::forward<A>(a)...);
    t->drop();
    return good ? t : nullptr;
}

} // namespace eng
