#pragma once

// The one object of a screen or a service, made on first use. Whoever deletes it (the restart does, for
// some) lets the next use make a new one.
template<class T> class Single {
public:
    static T* getInstance() { return one ? existing() : new T; }
    // The object, or null while nobody has needed it.
    static T* existing() { return static_cast<T*>(one); }

    Single(const Single&) = delete;
    Single& operator=(const Single&) = delete;

protected:
    Single() { one = this; }
    ~Single() { one = nullptr; }

private:
    inline static Single* one = nullptr;
};
