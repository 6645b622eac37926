#pragma once

#include "platform/base/Event.h"
#include "platform/math/Math.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>

namespace Vantor::Platform {

// The window that shows the game. A headless run uses a dummy of 1920 x 1080 pixels.
class Window {
public:
    virtual ~Window() = default;
    // The game needs at least 4:3. A narrower window gets black bars above and below, which pixel positions do not include.
    Vector2 PixelSize() const;
    float BarHeight() const; // pixels

    virtual Vector2 WholeSize() const = 0; // pixels
    virtual void SetMayDim(bool may) = 0;
    virtual void Present() = 0; // shows what was drawn
    virtual bool WantsToClose() const = 0;
    virtual bool IsShown() const = 0;
    virtual bool IsPutAway() const = 0; // minimized; on a phone: another app is in front
    virtual void ReadEvents() = 0; // passes touches, mouse and keys to Input, at the start of the frame

    static Window& Current();
    static void Use(std::unique_ptr<Window> window);
    static inline Event<> Resized;
};

// F11 and Alt+Enter switch it to the full screen and back. The icon is a PNG file.
std::unique_ptr<Window> OpenWindow(const std::string& title, int width, int height, const std::filesystem::path& icon = {});
std::unique_ptr<Window> NoWindow(int width = 1920, int height = 1080);

enum class Haptic : uint8_t { Warning = 2, Failure, LightImpact, MediumImpact, HeavyImpact };
void PlayHaptic(Haptic preset);
std::span<const Haptic> PlayedHaptics(); // headless runs record them, in order

} // namespace Vantor::Platform
