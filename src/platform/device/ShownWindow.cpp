/*
 * Shows the game in an SDL window with an OpenGL ES 3.0 context, and feeds touches, mouse, keys
 * and text to Input. The constructor opens everything or throws. After that, ReadEvents empties
 * SDL's queue, and Take sends each kind of event to the method that converts it for Input.
 * Positions depend on the sizes that Measure last stored, so it runs on each window event, before
 * the events that follow.
 */
#include "platform/base/Log.h"
#include "platform/device/Input.h"
#include "platform/device/Window.h"

#include <SDL2/SDL.h>
#include <png.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Platform {

namespace {

// By the key's place on the keyboard: a layout without Latin letters, or without plain digits, must not leave keys dead.
std::optional<Key> KeyOf(SDL_Scancode code) {
    static constexpr std::pair<SDL_Scancode, Key> others[] = {{SDL_SCANCODE_LCTRL, Key::LeftControl}, {SDL_SCANCODE_ESCAPE, Key::Escape},
        {SDL_SCANCODE_RETURN, Key::Enter}, {SDL_SCANCODE_SPACE, Key::Space}, {SDL_SCANCODE_UP, Key::Up}, {SDL_SCANCODE_DOWN, Key::Down},
        {SDL_SCANCODE_LEFT, Key::Left}, {SDL_SCANCODE_RIGHT, Key::Right}};
    // Both enums number these runs without gaps, so the offset carries over: SDL_SCANCODE_C is 2
    // after A, and 'a' + 2 is Key::C.
    auto from = [&](SDL_Scancode first, Key key) { return Key(std::to_underlying(key) + (code - first)); };
    if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return from(SDL_SCANCODE_A, Key::A);
    if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9) return from(SDL_SCANCODE_1, Key::Digit1);
    if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F6) return from(SDL_SCANCODE_F1, Key::F1);
    if (code >= SDL_SCANCODE_KP_1 && code <= SDL_SCANCODE_KP_6) return from(SDL_SCANCODE_KP_1, Key::Keypad1);
    for (auto [sdl, key] : others)
        if (sdl == code) return key;
    return std::nullopt;
}

class ShownWindow final : public Window {
public:
    ShownWindow(const std::string& title, int width, int height, const std::filesystem::path& icon) {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // touches must not also arrive as mouse events
        SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
        if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) SDL_SetError("there is no display"), Fail();
        if (SDL_Init(SDL_INIT_VIDEO) != 0) Fail();
        std::string_view shownBy = SDL_GetCurrentVideoDriver();
        if (shownBy == "offscreen" || shownBy == "dummy") SDL_SetError("there is no display"), Fail(); // these drivers show nothing
        // SDL chooses the window's format by these, so they must be set before the window is
        // created.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
            SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!_window) Fail();
        _context = SDL_GL_CreateContext(_window);
        if (!_context) Fail();
        SDL_GL_SetSwapInterval(1); // Present waits for the screen, so no picture tears. Where it can't, Pace alone limits the frame rate
        SDL_SetWindowMinimumSize(_window, std::min(width, LeastWidth), std::min(height, LeastHeight));
        if (!icon.empty()) ShowIcon(icon);
        Measure();
    }

    ~ShownWindow() override {
        SDL_GL_DeleteContext(_context);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    Vector2 WholeSize() const override { return _pixels; }

    void SetMayDim(bool may) override { may ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver(); }

    void Present() override { SDL_GL_SwapWindow(_window); }

    bool WantsToClose() const override { return _wantsToClose; }

    bool IsShown() const override { return true; }

    bool IsPutAway() const override { return (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED) != 0; }

    void ReadEvents() override {
        Vector2 before = _pixels;
        for (SDL_Event event; SDL_PollEvent(&event);) Take(event);
        // Dragging an edge can bring many sizes in one batch. Listeners hear of it once, after the
        // last one.
        if (_pixels != before) Resized.Raise();
    }

private:
    [[noreturn]] static void Fail() {
        // Copied before SDL_Quit, which may clear the error. Fail has to quit SDL itself, because
        // a constructor that throws never reaches the destructor.
        std::string why = SDL_GetError();
        SDL_Quit();
        throw InvalidOperation("No window: " + why);
    }

    void ShowIcon(const std::filesystem::path& file) const {
        png_image picture{.version = PNG_IMAGE_VERSION};
        png_image_begin_read_from_file(&picture, file.c_str());
        picture.format = PNG_FORMAT_RGBA;
        std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(picture));
        // A file that can't be opened leaves the picture's size at zero, so that failure shows
        // here as well. A bad icon is only logged, and the window stays.
        if (pixels.empty() || !png_image_finish_read(&picture, nullptr, pixels.data(), 0, nullptr))
            return LogError("No icon: " + file.string() + ": " + picture.message);
        auto width = int(picture.width), height = int(picture.height);
        // The surface borrows the pixels, so they must outlive it. At four bytes a pixel, a row of
        // an icon 32 pixels wide takes 128 bytes.
        SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
        SDL_SetWindowIcon(_window, icon);
        SDL_FreeSurface(icon);
    }

    // SDL reports fingers as shares of the window and the mouse in points. Both sizes are needed to convert them to pixels.
    void Measure() {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(_window, &width, &height);
        _pixels = {float(width), float(height)};
        SDL_GetWindowSize(_window, &width, &height);
        _points = {float(width), float(height)};
    }

    // SDL counts y from the top, so it is flipped, then the lower black bar is taken off. In a
    // window of 900 x 1000 pixels the bar is 162 high, and the share (0.5, 0.25) becomes (450, 750
    // - 162) = (450, 588). A touch in the lower bar gets a negative y.
    Vector2 FromShares(float x, float y) const { return Vector2(x, 1 - y) * _pixels - Vector2(0, BarHeight()); }

    Vector2 FromPoints(int x, int y) const { return FromShares(float(x) / _points.x, float(y) / _points.y); }

    void Take(const SDL_Event& event) {
        switch (event.type) {
        case SDL_QUIT: _wantsToClose = true; break;
        case SDL_WINDOWEVENT:
            Measure();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) EndTouches();
            break;
        case SDL_FINGERDOWN: PutFinger(event.tfinger, TouchPhase::Began); break;
        case SDL_FINGERMOTION: PutFinger(event.tfinger, TouchPhase::Moved); break;
        case SDL_FINGERUP: PutFinger(event.tfinger, TouchPhase::Ended); break;
        case SDL_MOUSEBUTTONDOWN: PutMouse(event.button.button, event.button.x, event.button.y, TouchPhase::Began); break;
        case SDL_MOUSEBUTTONUP: PutMouse(event.button.button, event.button.x, event.button.y, TouchPhase::Ended); break;
        case SDL_MOUSEMOTION:
            // Motion with no button down is not passed on, so a hovering mouse doesn't move the
            // pointer. With both held, each gets the move.
            for (int button : {SDL_BUTTON_LEFT, SDL_BUTTON_RIGHT})
                if (event.motion.state & SDL_BUTTON(button)) PutMouse(button, event.motion.x, event.motion.y, TouchPhase::Moved);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: PutKey(event.key); break;
        case SDL_TEXTINPUT: Input::PutText(event.text.text); break;
        }
    }

    void PutMouse(int button, int x, int y, TouchPhase phase) {
        if (button != SDL_BUTTON_LEFT && button != SDL_BUTTON_RIGHT) return;
        Input::Put(Touch{button == SDL_BUTTON_LEFT ? Input::LeftButton : Input::RightButton, FromPoints(x, y), phase});
    }

    void PutFinger(const SDL_TouchFingerEvent& finger, TouchPhase phase) { // a finger keeps the lowest free id until it is lifted
        size_t number = 0;
        while (number < _fingers.size() && _fingers[number] != finger.fingerId) ++number;
        // Moves and ends of a finger without an id are dropped. It has none if ten others were
        // down when it landed, or if EndTouches has let it go.
        if (number == _fingers.size() && phase != TouchPhase::Began) return;
        if (number == _fingers.size()) {
            number = 0;
            while (number < _fingers.size() && _fingers[number]) ++number;
            if (number == _fingers.size()) return;
            _fingers[number] = finger.fingerId;
        }
        Input::Put(Touch{int(number), FromShares(finger.x, finger.y), phase});
        // The id is free again at once. A new finger may take it in the same frame, and Input
        // holds its Began back until the Ended has been seen.
        if (phase == TouchPhase::Ended) _fingers[number].reset();
    }

    void EndTouches() { // a hidden window is not told when a finger or mouse button comes up
        // Ids run from -2 to 9, so the size must be cast: compared as unsigned, -2 would be huge
        // and the loop would not run. Input drops the ends of ids that aren't down.
        for (int id = Input::RightButton; id < int(_fingers.size()); ++id) Input::Put(Touch{id, Input::Pointer(), TouchPhase::Ended});
        _fingers = {};
    }

    void ToggleFullScreen() {
        bool isFull = (SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
        SDL_SetWindowFullscreen(_window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    }

    void PutKey(const SDL_KeyboardEvent& event) {
        bool isDown = event.type == SDL_KEYDOWN;
        // Only when it goes down: an Enter that was pressed before Alt must still come up.
        if (isDown && (event.keysym.sym == SDLK_F11 || (event.keysym.sym == SDLK_RETURN && event.keysym.mod & KMOD_ALT))) {
            // A held key toggles only once. The return keeps the shortcut's Enter from the game,
            // and Input later drops its release, because it knows of no press.
            if (!event.repeat) ToggleFullScreen();
            return;
        }
        // Stands before the check for repeats, so a held Backspace goes on deleting. Enter, below
        // that check, gives one newline a press.
        if (isDown && event.keysym.sym == SDLK_BACKSPACE) Input::PutText("\b");
        if (event.repeat) return;
        if (isDown && event.keysym.sym == SDLK_RETURN) Input::PutText("\n");
        if (std::optional<Key> key = KeyOf(event.keysym.scancode)) Input::Put(*key, isDown);
    }

    static constexpr int LeastWidth = 640, LeastHeight = 360; // in a smaller one, texts can't be read

    SDL_Window* _window = nullptr;
    SDL_GLContext _context = nullptr;
    Vector2 _pixels, _points;
    bool _wantsToClose = false;
    // The index is the touch id, and an empty place is a free id.
    std::array<std::optional<SDL_FingerID>, 10> _fingers;
};

} // namespace

std::unique_ptr<Window> OpenWindow(const std::string& title, int width, int height, const std::filesystem::path& icon) {
    return std::make_unique<ShownWindow>(title, width, height, icon);
}

} // namespace Vantor::Platform
