#pragma once

#include "engine/scene/Sprite.h"
#include "game/ui/kit/View.h"

// A picture that is grey until `setGray(false)`: what isn't available yet.
class GraySprite : public eng::Sprite {
public:
    static GraySprite* create(const std::string& file); // null when there is no such picture
    bool initWithTexture(eng::Texture* texture, eng::Rect rect) override;
    void setGray(bool gray);
};

// Gives an image its picture, in grey or in colour.
void showPicture(View image, const std::string& file, bool grey);
