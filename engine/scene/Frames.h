#pragma once

#include "engine/core/Geometry.h"
#include "engine/gfx/Texture.h"

#include <string>
#include <vector>

namespace eng {

struct Frame {
    Ptr<Texture> texture;
    Rect rect; // from the top left
};

// Named parts of textures.
namespace frames {
void load(const std::string& plist);
void add(const std::string& name, Texture*, Rect);
const Frame* get(const std::string& name); // null when there is none
void dropUnused();
} // namespace frames

class Animation : public Ref {
public:
    int count() const { return int(frames.size()); }
    float delay() const { return seconds; } // of each frame
    void setDelay(float d) { seconds = d; }
    Animation* copy() const;

    std::vector<Frame> frames;

private:
    float seconds = 0;
};

namespace animations {
void clear(); // those held elsewhere stay whole
void load(const std::string& plist);
Animation* get(const std::string& name);
} // namespace animations

} // namespace eng
