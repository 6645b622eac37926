#pragma once

#include <GLES3/gl3.h>

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// The thin layer over OpenGL ES 3 that the other files here draw with.
struct Graphics {
    static void Start(); // uses the window's context, or creates an off-screen one; runs once
    static bool IsInAHurry(); // whether a software renderer has to keep up with live play
    static int Quality(); // Environment::Quality, or the lowest if IsInAHurry
    static inline int Calls = 0, Triangles = 0; // drawn in this frame
};

// A linked shader program.
class Program {
public:
    Program(std::string_view name, const std::string& vertex, const std::string& fragment);
    void Use() const;
    GLint Place(const char* uniform) const;

private:
    GLuint _program = 0;
};

// A buffer that is filled anew each frame.
class StreamBuffer {
public:
    explicit StreamBuffer(GLenum target) : _target(target) {}

    void Fill(const void* data, size_t bytes);
    void Bind() const;

    GLuint Number() const { return _buffer; }

private:
    GLenum _target;
    GLuint _buffer = 0;
    size_t _size = 0;
};

// Declares a vertex attribute of the bound buffer to the bound vertex array. Bytes are normalized to 0 to 1.
template <class Vertex> void DescribeField(GLuint number, GLint numbers, GLenum type, size_t from) {
    glEnableVertexAttribArray(number);
    glVertexAttribPointer(number, numbers, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), reinterpret_cast<void*>(from));
}

// A multisampled render target, and the picture that it is resolved into.
class Target {
public:
    Target() = default;
    Target(const Target&) = delete;
    ~Target();
    void Prepare(int width, int height, int samples); // recreates it if a setting has changed
    void Begin() const;
    void Resolve() const; // ends the drawing into it: depth and samples are lost

    GLuint Picture() const { return _picture; }

    GLuint Framebuffer() const { return _resolved; } // of the picture

    int Width() const { return _width; }

    int Height() const { return _height; }

private:
    void Free();

    int _width = 0, _height = 0, _samples = 0;
    GLuint _picture = 0, _resolved = 0, _color = 0, _depth = 0, _depthOnTop = 0, _drawn = 0;
};

GLuint MakeTexture(GLenum format, int width, int height, const void* pixels, GLenum filter);

} // namespace Vantor::Platform
