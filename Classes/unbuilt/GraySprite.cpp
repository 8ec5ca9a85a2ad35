/*
 * create yields null and initWithTexture false; draw paints nothing, grey or not.
 */
#include "game/ui/GraySprite.h"

GraySprite* GraySprite::create(const std::string&) { return {}; }
bool GraySprite::initWithTexture(eng::Texture*, eng::Rect) { return {}; }
void GraySprite::setGray(bool) {}
void GraySprite::draw() {}
