#pragma once

#include "engine/gfx/Quad.h"

#include <functional>

namespace eng {

class Program;
class Texture;

// Where everything is drawn. Quads are gathered; those of one texture, program and blend go out together
// unless something between them is in the way.
namespace canvas {

// A frame. `target` is the size in pixels of what is drawn into.
void beginFrame(int targetW, int targetH, Size design);
void endFrame();
int drawCalls(); // of the last finished frame
// Frames are worked out as ever, but nothing reaches the screen: for machines that draw in software, and
// frames nobody looks at.
void blind(bool);
void renew(); // for a new context, between two frames

// The space and opacity of the node being drawn.
void push(const Affine& toParent, int opacity = 255);
void pushOnPixels(); // the same space moved by less than a pixel, so that letters stay sharp
void pop();
float pixelsPerUnit();
const Affine& transform();
void matrix(float out[16]); // from the present space to OpenGL's
float opacity();            // 0 to 1, all ancestors included

// Quads in the present space. Colours are multiplied by the present opacity.
void quads(Texture*, const Quad*, int count, Blend = {}, Program* = nullptr);
void quads(unsigned texture, const Quad*, int count); // a premultiplied one
void fill(const Rect&, Color);
void fill(const Point corners[4], Color); // in the order of a triangle strip

// Draws nothing outside the rectangle of the present space until `unclip`. Turned rectangles cut by their
// box.
void clip(const Rect&);
void unclip();
bool seen(const Rect&); // whether any of it lies inside the present clip

// Code that calls OpenGL itself begins with `raw`: what was gathered goes out first, and the canvas sets its
// own state anew afterwards.
void raw();

// Draws into a texture of w x h pixels until `endTarget`; the space starts anew there.
void beginTarget(unsigned framebuffer, int w, int h);
void endTarget();

// `shape` decides where `content` is seen: where its alpha is above `threshold`, or the opposite.
void stencil(const std::function<void()>& shape, const std::function<void()>& content, float threshold,
             bool inverted);

} // namespace canvas
} // namespace eng
