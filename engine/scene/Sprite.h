#pragma once

#include "engine/gfx/Program.h"
#include "engine/gfx/Quad.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Node.h"

namespace eng {

// A picture. Its size is the picture's until `setSize` stretches it.
class Sprite : public Node {
public:
    bool init() override;
    bool init(const std::string& file); // an absent picture gives an empty sprite
    bool init(Texture* texture);
    bool init(Texture* texture, Rect rect);             // from the top left of the texture
    virtual bool initWithFile(const std::string& file); // false when the picture is absent
    virtual bool initWithTexture(Texture* texture, Rect rect);
    static Sprite* ofFrame(const std::string& frame);

    void setTexture(Texture* texture); // the whole of it
    void setTexture(Texture* texture, Rect rect);
    void setFrame(const std::string& frame);
    Texture* texture() const { return picture; }
    Rect textureRect() const { return part; }
    void setSize(Size s) override;

    bool flipX() const { return mirroredX; }
    bool flipY() const { return mirroredY; }
    Blend blend() const { return blending; }
    Program* program() const { return shader; }
    void setFlipX(bool f);
    void setFlipY(bool f);
    void setBlend(Blend b) { blending = b; }
    void setProgram(Program* p) { shader = p; }
    void setColor(Color c) override;

    Quad& quad(); // in the sprite's own box, for drawing it now
    void draw() override;
    void updateBatchData() override;

    // Perspective: the quad is laid on a plane that recedes from the eye.
    bool m_bPerspective = false;
    bool m_bMirrorX = false;
    bool m_bDrawSelf = true;
    int m_nEdgeMask = 0;
    int m_nArrowMask = 0;
    int m_nQuadWidth = 424;
    int m_nQuadHeight = 324;
    float m_fLibraryValue = 0;
    static float _fCameraPosX, _fCameraPosY, _fCameraPosZ, _fCameraNear, _fScale;
    static Point project(Point world);
    static void project(Vertex& corner, Point world); // so that its texture recedes too
    // Adds the pieces that lie on a perspective render child, before anything around it is drawn.
    static void (*pieces)(Sprite&);

private:
    void layQuad();
    void projectQuad();

    Ptr<Texture> picture;
    Ptr<Program> shader;
    Rect part;
    Blend blending;
    Quad corners;
    bool mirroredX = false, mirroredY = false, stretched = false, laid = false;
};

} // namespace eng
