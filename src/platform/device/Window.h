#pragma once

#include "platform/base/Event.h"
#include "platform/math/Math.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace Vantor::Platform {

// Where the game is shown. Without a display there is none, and a screen of 1920 x 1080 pixels is assumed.
class Window {
public:
    virtual ~Window() = default;
    // The game needs at least 4:3. A narrower window gets black bars above and below, and all pixel places count from between them.
    Vector2 PixelSize() const;
    float BarHeight() const; // pixels

    virtual Vector2 WholeSize() const = 0; // pixels
    virtual void SetMayDim(bool may) = 0;
    virtual void Present() = 0; // shows what was drawn
    virtual bool WantsToClose() const = 0;
    virtual bool IsShown() const = 0;
    virtual bool IsPutAway() const = 0; // minimized; on a phone: another app is in front
    virtual void ReadEvents() = 0; // fingers, mouse and keys go to `Input`; at the head of the frame

    static Window& Current();
    static void Use(std::unique_ptr<Window> window);
    static inline Event<> Resized;
};

std::unique_ptr<Window> OpenWindow(std::string title, int width, int height);
std::unique_ptr<Window> NoWindow(int width = 1920, int height = 1080);

enum class Haptic : uint8_t { Warning = 2, Failure, LightImpact, MediumImpact, HeavyImpact };
void PlayHaptic(Haptic preset);
std::span<const Haptic> PlayedHaptics(); // without a window: all of them, in order

} // namespace Vantor::Platform
