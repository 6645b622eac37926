/*
 * Draws a frame into an offscreen target, copies that to the window and can save it as a PNG.
 * DrawScreen runs the cameras by their order, each into its own image or the shared screen target,
 * and lays the interface on top. ShowScreen and SaveScreenshot read the same target, so they show
 * what DrawScreen left there.
 */
#include "platform/view/drawing/Screen.h"

#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "platform/view/Environment.h"
#include "platform/view/drawing/Blur.h"
#include "platform/view/drawing/Interface.h"
#include "platform/view/drawing/World.h"

#include <png.h>

#include <algorithm>
#include <vector>

namespace Vantor::Platform {

RenderImage::RenderImage(int width, int height) : _width(std::max(1, width)), _height(std::max(1, height)) {}

// Drawn owns a Surface, and deleting that needs its complete type, which is known here.
RenderImage::~RenderImage() = default;

static Target& TheScreen() {
    // Not deleted on purpose of order: no destructor runs at exit, when the graphics context may
    // already be gone.
    static Target& screen = *new Target;
    return screen;
}

static int SamplesFor(int quality) { return quality > 1 ? 4 : 1; }

static void Draw(Camera& camera, Target& into) {
    DrawWorld(camera, into);
    const std::optional<Bloom>& glow = Environment::Glow;
    // The glow works on the finished picture, so it comes after the world, and only for cameras
    // that bend it.
    if (camera.BendsWorld && glow && glow->Active) AddGlow(into, glow->Threshold, glow->Intensity, glow->Scatter);
}

void DrawScreen() {
    Graphics::Start();
    // Reset for each frame, so that Drawing::Calls and Drawing::Triangles tell the numbers of the
    // latest one.
    Graphics::Calls = Graphics::Triangles = 0;
    Vector2 size = Window::Current().PixelSize();
    static std::vector<Camera*> cameras;
    cameras.clear();
    for (Camera* camera : Camera::Active())
        if (!IsForCanvases(*camera)) cameras.insert(std::ranges::upper_bound(cameras, camera->Order, {}, &Camera::Order), camera);

    int samples = SamplesFor(Graphics::Quality());
    Target& screen = TheScreen();
    bool isSeenInto = std::ranges::any_of(cameras, [](const Camera* camera) { return !camera->Target(); });
    screen.Prepare(int(size.x), int(size.y), isSeenInto ? samples : 1);
    // With no camera drawing to the screen, the last frame would remain below the interface, so it
    // is cleared here. One sample is then enough.
    if (!isSeenInto) {
        screen.Begin();
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    for (Camera* camera : cameras) {
        std::shared_ptr<RenderImage> image = camera->Target();
        if (!image) {
            Draw(*camera, screen);
            continue;
        }
        // The surface is made at the first drawing, so a RenderImage can be created without
        // touching the graphics card.
        if (!image->Drawn) image->Drawn = std::make_unique<RenderImage::Surface>();
        image->Drawn->Picture.Prepare(image->Width(), image->Height(), samples);
        Draw(*camera, image->Drawn->Picture);
    }
    DrawInterface(screen);
}

void ShowScreen() {
    const Target& screen = TheScreen();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    auto bar = int(Window::Current().BarHeight());
    // Rows count from the bottom, so a bar of 30 pixels leaves the lowest 30 rows black and the
    // picture starts at row 30.
    if (bar > 0) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glBlitFramebuffer(
        0, 0, screen.Width(), screen.Height(), 0, bar, screen.Width(), bar + screen.Height(), GL_COLOR_BUFFER_BIT, GL_NEAREST);
    Window::Current().Present();
}

int Drawing::Calls() { return Graphics::Calls; }

int Drawing::Triangles() { return Graphics::Triangles; }

void Drawing::SaveScreenshot(const std::filesystem::path& file) {
    // A hidden window may have had no frame drawn, so one is drawn now; otherwise the last frame
    // is saved.
    if (!Window::Current().IsShown()) DrawScreen();
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    Target& screen = TheScreen();
    glBindFramebuffer(GL_FRAMEBUFFER, screen.Framebuffer());
    std::vector<uint8_t> pixels(size_t(screen.Width()) * size_t(screen.Height()) * 4);
    // Four bytes per pixel fit the default row alignment of 4, so the rows have no padding.
    glReadPixels(0, 0, screen.Width(), screen.Height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // Shaders also use alpha for other things, such as how much wet ground mirrors, which would
    // make the picture see-through.
    for (size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    png_image picture{.version = PNG_IMAGE_VERSION,
        .width = png_uint_32(screen.Width()),
        .height = png_uint_32(screen.Height()),
        .format = PNG_FORMAT_RGBA,
        .flags = PNG_IMAGE_FLAG_FAST};
    // OpenGL delivers the lowest row first, and a negative stride tells libpng so: -7680 for a
    // width of 1920.
    int lowestFirst = -screen.Width() * 4;
    if (!png_image_write_to_file(&picture, file.c_str(), 0, pixels.data(), lowestFirst, nullptr))
        throw InvalidOperation("No picture written to " + file.string() + ": " + picture.message);
}

} // namespace Vantor::Platform
