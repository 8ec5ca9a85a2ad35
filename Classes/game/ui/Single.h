#pragma once

// The one object of a screen or a service, made on first use. Whoever deletes it (the restart does, for
// some) lets the next use make a new one.
template<class T> class Single {
public:
    static T* getInstance() { return one ? one : new T; }
    // The object, or null while nobody has needed it.
    static T* existing() { return one; }

    Single(const Single&) = delete;
    Single& operator=(const Single&) = delete;

protected:
    Single() { one = static_cast<T*>(this); }
    ~Single() { one = nullptr; }

private:
    inline static T* one = nullptr;
};
