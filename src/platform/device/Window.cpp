/*
 * Keeps the one current window and works out the part of it that the game may draw on. Until Use
 * sets another, Current creates a hidden window that reads no events and shows nothing.
 */
#include "platform/device/Window.h"

#include "platform/base/Reset.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

namespace {

class HiddenWindow final : public Window {
public:
    explicit HiddenWindow(Vector2 size) : _size(size) {}

    Vector2 WholeSize() const override { return _size; }

    void SetMayDim(bool) override {}

    void Present() override {}

    bool WantsToClose() const override { return false; }

    bool IsShown() const override { return false; }

    bool IsPutAway() const override { return false; }

    void ReadEvents() override {}

private:
    Vector2 _size;
};

std::unique_ptr<Window>& TheWindow() {
    static Renewed<std::unique_ptr<Window>> window;
    return window;
}

std::vector<Haptic>& Haptics() {
    static Renewed<std::vector<Haptic>> played;
    return played;
}

} // namespace

Vector2 Window::PixelSize() const {
    Vector2 whole = WholeSize();
    // A window of 900 x 1000 gets min(1000, 675) = 675. One of 1920 x 1080 keeps its 1080, as 1440
    // would be more than it has.
    return {whole.x, std::min(whole.y, std::ceil(whole.x * 3 / 4))};
}

float Window::BarHeight() const { return std::floor((WholeSize().y - PixelSize().y) / 2); }

Window& Window::Current() {
    if (!TheWindow()) TheWindow() = NoWindow();
    return *TheWindow();
}

void Window::Use(std::unique_ptr<Window> window) {
    // Current makes the hidden window if there is none, so the first call compares with its 1920 x
    // 1080.
    Vector2 before = Current().PixelSize();
    TheWindow() = std::move(window);
    if (Current().PixelSize() != before) Resized.Raise();
}

std::unique_ptr<Window> NoWindow(int width, int height) { return std::make_unique<HiddenWindow>(Vector2(float(width), float(height))); }

void PlayHaptic(Haptic preset) {
    if (!Window::Current().IsShown()) Haptics().push_back(preset);
}

std::span<const Haptic> PlayedHaptics() { return Haptics(); }

} // namespace Vantor::Platform
