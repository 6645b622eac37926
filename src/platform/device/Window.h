#pragma once

#include "platform/base/Event.h"
#include "platform/math/Math.h"

#include <cstdint>
#include <memory>
#include <string>

namespace Vantor::Platform {

class Window {
public:
    virtual ~Window() = default;
    virtual Vector2 PixelSize() const = 0;
    virtual void SetMayDim(bool may) = 0;
    virtual void Present() = 0;
    virtual bool WantsToClose() const = 0;
    static Window& Current();
    static void Use(std::unique_ptr<Window> window);
    static inline Event<> Resized;
};

std::unique_ptr<Window> OpenWindow(std::string title, int width, int height);
std::unique_ptr<Window> NoWindow(int width = 1920, int height = 1080);
enum class Haptic : uint8_t { Warning = 2, Failure, LightImpact, MediumImpact, HeavyImpact };
void PlayHaptic(Haptic preset);

} // namespace Vantor::Platform
