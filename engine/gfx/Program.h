#pragma once

#include "engine/core/Ref.h"

#include <string>

namespace eng {

// A shader program. Attributes: 0 a_position, 1 a_color, 2 a_texCoord; the matrix is u_matrix, the picture
// u_texture.
class Program : public Ref {
public:
    ~Program() override;
    static Program* make(const char* vertex,
                         const char* fragment); // null and a log line when it doesn't build
    static const char* stdVertex();             // writes v_texCoord and v_fragmentColor
    static const char* stdFragment();           // picture times colour
    static void renewAll();                     // for a new context; what `setValue` has set is gone

    // Makes it the current program, its matrix that of the node being drawn.
    void use();
    unsigned glName() const { return name; }
    void setMatrix(const float* m);
    void setValue(const char* uniform, float value);

private:
    bool build();

    std::string vertex, fragment;
    unsigned name = 0;
    int matrix = -1;
};

} // namespace eng
