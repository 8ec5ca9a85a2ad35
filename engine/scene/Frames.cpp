/*
 * Keeps global tables of named frames and animations, filled from plists. An animation copies its
 * frames from the frame table while it loads, so the frames have to be loaded first. These copies
 * hold their textures, which then count as in use for `dropUnused`.
 */
#include "engine/scene/Frames.h"

#include "engine/core/Plist.h"
#include "engine/core/log.h"

#include <map>
#include <set>

namespace eng {

static std::map<std::string, Frame>& allFrames = *new std::map<std::string, Frame>;
static std::set<std::string>& loaded = *new std::set<std::string>;
static std::map<std::string, Ptr<Animation>>& allAnimations = *new std::map<std::string, Ptr<Animation>>;

void frames::load(const std::string& file) {
    Plist list;
    // A file already read is skipped. One that fails to load isn't noted, so a later call tries it
    // again.
    if (loaded.count(file) || !Plist::load(file, list)) return;
    loaded.insert(file);
    Texture* texture = textures::get(list["texture"].text());
    for (const auto& [name, r] : list["frames"].dict())
        add(name, texture,
            {float(r[0].number()), float(r[1].number()), float(r[2].number()), float(r[3].number())});
}

void frames::add(const std::string& name, Texture* texture, Rect rect) {
    // A name added again gets the new frame; without a texture nothing is stored.
    if (texture) allFrames[name] = {texture, rect};
}

const Frame* frames::get(const std::string& name) {
    auto it = allFrames.find(name);
    if (it != allFrames.end()) return &it->second;
    static std::set<std::string>& reported = *new std::set<std::string>;
    // `insert` tells whether the name is new, so each missing frame is logged only once.
    if (reported.insert(name).second) logLine("%s: no such frame", name.c_str());
    return nullptr;
}

void frames::dropUnused() {
    std::map<Texture*, int> held; // by frames
    for (const auto& [name, frame] : allFrames) ++held[frame.texture];
    std::erase_if(allFrames, [&held](const auto& entry) {
        Texture* t = entry.second.texture;
        // A texture with 3 frames here has 4 holders when nobody else uses it: the frames and the
        // cache. A fifth holder keeps all three frames. The counts in `held` stay fixed while
        // frames are erased, so the remaining frames of an unused texture go too.
        return t->holders() <= held[t] + 1; // the picture cache is the one more
    });
    // Forgets the files as well, so that loading one again brings its dropped frames back.
    loaded.clear();
}

Animation* Animation::copy() const {
    auto* other = make<Animation>();
    other->frames = frames;
    other->seconds = seconds;
    return other;
}

void animations::clear() { allAnimations.clear(); }

void animations::load(const std::string& file) {
    Plist list;
    if (!Plist::load(file, list)) return;
    for (const auto& [name, from] : list.dict()) {
        auto* animation = make<Animation>();
        animation->setDelay(float(from["delay"].number()));
        for (const Plist& frame : from["frames"].list())
            if (const Frame* f = frames::get(frame.text())) animation->frames.push_back(*f);
        allAnimations[name] = animation;
    }
}

Animation* animations::get(const std::string& name) {
    auto it = allAnimations.find(name);
    return it == allAnimations.end() ? nullptr : it->second.get();
}

} // namespace eng
