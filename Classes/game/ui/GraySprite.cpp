#include "game/ui/GraySprite.h"

#include "engine/gfx/Program.h"

// Brightness as the eye weighs the three colours. Tint and opacity of the sprite play no part.
static constexpr char greyShader[] = R"(
precision mediump float;
varying highp vec2 v_texCoord;
uniform sampler2D u_texture;
void main() {
    vec4 sampled = texture2D(u_texture, v_texCoord);
    float grey = dot(sampled.rgb, vec3(0.299, 0.587, 0.114));
    gl_FragColor = vec4(grey, grey, grey, sampled.a);
}
)";

// One for all grey pictures, so that neighbours are drawn together.
static eng::Program* greyProgram() {
    static eng::Program* program = nullptr;
    if (!program && (program = eng::Program::make(eng::Program::stdVertex(), greyShader))) program->hold();
    return program;
}

GraySprite* GraySprite::create(const std::string& file) {
    auto* sprite = eng::make<GraySprite>();
    return sprite->initWithFile(file) ? sprite : nullptr;
}

bool GraySprite::initWithTexture(eng::Texture* texture, eng::Rect rect) {
    if (!Sprite::initWithTexture(texture, rect)) return false;
    setGray(true);
    return true;
}

void GraySprite::setGray(bool gray) { setProgram(gray ? greyProgram() : nullptr); }

void showPicture(View image, const std::string& file, bool grey) {
    image->skin()->removeChildren();
    image.picture(grey ? "" : file);
    if (GraySprite* sprite = grey && !file.empty() ? GraySprite::create(file) : nullptr) image->cover(sprite);
}
