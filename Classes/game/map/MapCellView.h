#pragma once

#include "engine/scene/TextNode.h"

// What the window shows of a cell.
struct MapCellView {
    eng::Ptr<eng::Sprite> ground, overlay, level;
    eng::Ptr<eng::TextNode> name; // of the city
    // They draw nothing themselves: the pieces of marches and borders on the left and the right half of the
    // cell hang on them, and stay when the pictures go.
    eng::Ptr<eng::Sprite> left, right;
    int64_t lastSeen = 0; // seconds
    bool dirty = true;    // the pictures are to be made anew

    ~MapCellView() { dropPictures(); }
    void dropPictures() {
        for (eng::Sprite* picture : {ground.get(), overlay.get()})
            if (picture) picture->stop(); // a running animation would keep it alive
        ground = overlay = level = nullptr;
        dirty = true;
    }
};
