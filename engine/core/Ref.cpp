#include "engine/core/Ref.h"

#include <algorithm>
#include <vector>

namespace eng {

// Never destroyed: objects with the life of the program may drop others while it ends.
static std::vector<Ref*>& unheld = *new std::vector<Ref*>;

int Ref::count = 0;

Ref::~Ref() {
    --count;
    if (watch) {
        watch->ref = nullptr;
        unwatch(watch);
    }
    if (listed) *std::find(unheld.rbegin(), unheld.rend(), this) = nullptr;
}

void Ref::drop() {
    if (--owners > 0 || listed) return;
    listed = true;
    unheld.push_back(this);
}

void Ref::freeUnheld() {
    for (size_t i = 0; i < unheld.size(); ++i) { // grows meanwhile: objects hold others
        Ref* ref = std::exchange(unheld[i], nullptr);
        if (!ref) continue;
        ref->listed = false;
        if (ref->owners <= 0) delete ref;
    }
    unheld.clear();
}

Ref::Watch* Ref::watched() {
    if (!watch) watch = new Watch{this, 1};
    ++watch->watchers;
    return watch;
}

void Ref::unwatch(Watch* w) {
    if (w && --w->watchers == 0) delete w;
}

} // namespace eng
