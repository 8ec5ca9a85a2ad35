/*
 * Compiles and links shader programs and keeps their sources, so that renewAll can build each
 * living one again. make and renewAll share build, while use and the setters work on the finished
 * program. All of it needs a current OpenGL context.
 */
#include "engine/gfx/Program.h"

#include "engine/core/log.h"
#include "engine/gfx/canvas.h"

#include <GLES2/gl2.h>
#include <set>

namespace eng {

// The factor enlarges x, y and w alike. With z = 0.5 all grow by 1.5 and the division by w cancels
// it in the position, but the larger w makes the texture coordinates run in perspective.
const char* Program::stdVertex() {
    return R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
uniform mat4 u_matrix;
#ifdef GL_ES
varying lowp vec4 v_fragmentColor;
varying highp vec2 v_texCoord;
#else
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
#endif
void main() {
    gl_Position = u_matrix * vec4(a_position.xy, 0.0, 1.0) * (1.0 + a_position.z);
    v_fragmentColor = a_color;
    v_texCoord = a_texCoord;
})";
}

const char* Program::stdFragment() {
    return R"(
#ifdef GL_ES
precision mediump float;
varying highp vec2 v_texCoord;
#else
varying vec2 v_texCoord;
#endif
varying vec4 v_fragmentColor;
uniform sampler2D u_texture;
void main() { gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord); })";
}

static unsigned compile(unsigned kind, const char* source) {
    unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    int good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char why[1000] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    logLine("a shader doesn't compile: %s", why);
    glDeleteShader(shader);
    return 0;
}

// Plain pointers that own nothing; the destructor takes each out, so renewAll meets no dead
// program.
static std::set<Program*>& all = *new std::set<Program*>;

Program* Program::make(const char* vertex, const char* fragment) {
    Program* program = eng::make<Program>();
    program->vertex = vertex;
    program->fragment = fragment;
    all.insert(program);
    return program->build() ? program : nullptr;
}

bool Program::build() {
    unsigned v = compile(GL_VERTEX_SHADER, vertex.c_str()), f = compile(GL_FRAGMENT_SHADER, fragment.c_str());
    int good = 0;
    // Stays 0 when a shader failed, and the destructor then has nothing to delete.
    name = v && f ? glCreateProgram() : 0;
    if (name) {
        glAttachShader(name, v);
        glAttachShader(name, f);
        // Places bound to names take effect only at linking, so this must come before it.
        glBindAttribLocation(name, 0, "a_position");
        glBindAttribLocation(name, 1, "a_color");
        glBindAttribLocation(name, 2, "a_texCoord");
        glLinkProgram(name);
        glGetProgramiv(name, GL_LINK_STATUS, &good);
        if (!good) {
            char why[1000] = "";
            glGetProgramInfoLog(name, sizeof why, nullptr, why);
            logLine("a shader program doesn't link: %s", why);
        }
        // Uniform locations belong to one linking and are asked for again after each build.
        matrix = glGetUniformLocation(name, "u_matrix");
    }
    // The program keeps attached shaders alive as long as it needs them; 0 is ignored.
    glDeleteShader(v);
    glDeleteShader(f);
    return good;
}

void Program::renewAll() {
    for (Program* program : all) program->build();
}

Program::~Program() {
    all.erase(this);
    if (name) glDeleteProgram(name);
}

void Program::use() {
    float m[16];
    canvas::matrix(m);
    setMatrix(m);
}

// glUniform calls act on the current program, hence glUseProgram first.
void Program::setMatrix(const float* m) {
    glUseProgram(name);
    glUniformMatrix4fv(matrix, 1, false, m);
}

// A name the program doesn't use gives location -1, which OpenGL silently ignores.
void Program::setValue(const char* uniform, float value) {
    glUseProgram(name);
    glUniform1f(glGetUniformLocation(name, uniform), value);
}

} // namespace eng
