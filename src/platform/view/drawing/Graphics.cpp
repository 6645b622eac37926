/*
 * Wraps OpenGL ES 3: starting it with or without a window, compiling programs, streaming buffers,
 * making textures and drawing into pictures. Graphics::Start has to come first, since GL calls
 * need a current context. A Target is used in the order Prepare, Begin, drawing, Resolve; after
 * that its texture holds the finished picture. Shaders that don't compile or link, and
 * framebuffers that aren't complete, end in an exception with the details.
 */
#include "platform/view/drawing/Graphics.h"

#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "platform/view/Environment.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>

#include <algorithm>
#include <array>

namespace Vantor::Platform {

// Makes a context current without any surface, through Mesa's surfaceless platform. There is no
// default framebuffer then, so drawing has to go into a Target.
static void StartWithoutDisplay() {
    auto display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    const EGLint wishes[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_NONE};
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    EGLConfig config{};
    EGLint found = 0;
    if (!eglInitialize(display, nullptr, nullptr) || !eglChooseConfig(display, wishes, &config, 1, &found) || !found ||
        !eglBindAPI(EGL_OPENGL_ES_API))
        throw InvalidOperation("There is no OpenGL ES 3 here, not even off screen");
    EGLContext context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
    if (!eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context)) throw InvalidOperation("No drawing off screen");
}

void Graphics::Start() {
    static bool isStarted = false;
    if (isStarted) return;
    isStarted = true;
    // Without a shown window nothing else provides a context here. Later calls return at once, so
    // Start may be called from several places.
    if (!Window::Current().IsShown()) StartWithoutDisplay();
}

// llvmpipe is Mesa's renderer on the processor. Off screen nobody waits for the next frame, so it
// doesn't count as a hurry there. The name is read once and needs a current context by then.
bool Graphics::IsInAHurry() {
    static const bool hasNoCard = std::string_view(reinterpret_cast<const char*>(glGetString(GL_RENDERER))).contains("llvmpipe");
    return hasNoCard && Window::Current().IsShown();
}

int Graphics::Quality() { return IsInAHurry() ? 0 : Environment::Quality; }

// Returns a shader that the caller has to attach and delete, or throws with the driver's message,
// cut to 1999 characters.
static GLuint Compile(std::string_view name, GLenum kind, const std::string& text) {
    GLuint shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (isGood) return shader;
    char problem[2000] = {};
    glGetShaderInfoLog(shader, sizeof problem, nullptr, problem);
    throw InvalidData("Shader " + std::string(name) + ": " + problem);
}

Program::Program(std::string_view name, const std::string& vertex, const std::string& fragment) : _program(glCreateProgram()) {
    for (GLuint shader : {Compile(name, GL_VERTEX_SHADER, vertex), Compile(name, GL_FRAGMENT_SHADER, fragment)}) {
        glAttachShader(_program, shader);
        // GL only marks an attached shader for deletion, so it lives on until the program lets go
        // of it.
        glDeleteShader(shader);
    }
    glLinkProgram(_program);
    GLint isGood = 0;
    glGetProgramiv(_program, GL_LINK_STATUS, &isGood);
    if (!isGood) {
        char problem[2000] = {};
        glGetProgramInfoLog(_program, sizeof problem, nullptr, problem);
        throw InvalidData("Shader " + std::string(name) + ": " + problem);
    }
    GLuint binding = 0;
    for (const char* name : {"Frame", "Things"}) {
        if (GLuint block = glGetUniformBlockIndex(_program, name); block != GL_INVALID_INDEX)
            glUniformBlockBinding(_program, block, binding);
        // Counts on even if the program lacks the block, so "Frame" is at 0 and "Things" at 1 in
        // every program, and buffers can stay bound when programs change.
        ++binding;
    }
}

void Program::Use() const { glUseProgram(_program); }

// Gives -1 for a uniform that the program doesn't have or that was optimized away; glUniform calls
// ignore that value.
GLint Program::Place(const char* uniform) const { return glGetUniformLocation(_program, uniform); }

void StreamBuffer::Bind() const { glBindBuffer(_target, _buffer); }

void StreamBuffer::Fill(const void* data, size_t bytes) {
    if (!_buffer) glGenBuffers(1, &_buffer);
    Bind();
    // At least doubles, so that slow growth doesn't resize it every frame: from 1000 bytes, a need
    // of 1200 gives 2000 and a need of 5000 gives 5000. It never shrinks.
    if (bytes > _size) _size = std::max(bytes, _size * 2);
    glBufferData(_target, GLsizeiptr(_size), nullptr, GL_STREAM_DRAW); // a fresh one: the last frame may still be reading the old
    glBufferSubData(_target, 0, GLsizeiptr(bytes), data);
}

// Leaves the new texture bound to the active unit. There are no mipmaps, so the filter must be one
// that needs none. With null pixels the contents are undefined until something is drawn or
// uploaded.
GLuint MakeTexture(GLenum format, int width, int height, const void* pixels, GLenum filter) {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    if (format == GL_DEPTH_COMPONENT16) {
        glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), width, height, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT, pixels);
        // Reading it then gives the result of a comparison with a reference depth, not the depth
        // itself, so shaders need a shadow sampler for it.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    } else {
        glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GLint(filter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GLint(filter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

Target::~Target() { Free(); }

// GL ignores the name 0, so parts that a target without multisampling lacks need no check. There
// _drawn and _resolved are the same framebuffer, which is deleted once.
void Target::Free() {
    glDeleteTextures(1, &_picture);
    glDeleteRenderbuffers(1, &_color);
    glDeleteRenderbuffers(1, &_depth);
    glDeleteRenderbuffers(1, &_depthOnTop);
    glDeleteFramebuffers(1, &_drawn);
    if (_resolved != _drawn) glDeleteFramebuffers(1, &_resolved);
}

// Cheap to call every frame: it rebuilds only when the size or the sample count changes. As it
// binds framebuffers only when it rebuilds, Begin must follow before drawing. With more than one
// sample, drawing goes into multisampled buffers and reaches the texture in Resolve; with one it
// goes straight into the texture.
void Target::Prepare(int width, int height, int samples) {
    if (width == _width && height == _height && samples == _samples) return;
    if (_width) Free();
    _width = width, _height = height, _samples = samples;
    _picture = MakeTexture(GL_RGBA8, width, height, nullptr, GL_LINEAR);
    glGenFramebuffers(1, &_resolved);
    glBindFramebuffer(GL_FRAMEBUFFER, _resolved);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _picture, 0);
    // Clears the names left from an earlier multisampled setup, or the next Free would delete them
    // a second time, perhaps after GL has given them to something else.
    _drawn = _resolved, _color = 0, _depthOnTop = 0;
    if (samples > 1) {
        glGenFramebuffers(1, &_drawn);
        glBindFramebuffer(GL_FRAMEBUFFER, _drawn);
        glGenRenderbuffers(1, &_color);
        glBindRenderbuffer(GL_RENDERBUFFER, _color);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _color);
    }
    glGenRenderbuffers(1, &_depth);
    glBindRenderbuffer(GL_RENDERBUFFER, _depth);
    // Zero samples means a plain buffer, which the depth must be to match the plain texture it is
    // attached beside.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _depth);
    if (samples > 1) { // meshes on a canvas are drawn into the resolved picture, which needs its own depth
        glGenRenderbuffers(1, &_depthOnTop);
        glBindRenderbuffer(GL_RENDERBUFFER, _depthOnTop);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT16, width, height);
        glBindFramebuffer(GL_FRAMEBUFFER, _resolved);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depthOnTop);
    }
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw InvalidOperation("No picture to draw into, " + std::to_string(width) + " x " + std::to_string(height));
}

void Target::Begin() const {
    glBindFramebuffer(GL_FRAMEBUFFER, _drawn);
    glViewport(0, 0, _width, _height);
}

void Target::Resolve() const {
    // Bound even when there is nothing to copy, because the invalidation below works on the read
    // framebuffer.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _drawn);
    if (_drawn != _resolved) {
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _resolved);
        glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    // A phone would write these back to its memory.
    constexpr std::array<GLenum, 2> done{GL_DEPTH_STENCIL_ATTACHMENT, GL_COLOR_ATTACHMENT0};
    // Depth stands first in the list, so a count of 1 drops only that. Without multisampling the
    // color is the finished picture itself and must stay; with it, the color has just been copied
    // and can go too.
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, _drawn == _resolved ? 1 : 2, done.data());
}

} // namespace Vantor::Platform
