/*
 * Declares how the game loads and shows ads by kind and unit. Load and Show return nothing, so
 * their outcome comes back through the Happened event.
 */
#pragma once

#include "platform/base/Event.h"
#include "platform/math/Math.h"
#include "platform/outside/Reports.h"

#include <cstdint>
#include <string_view>

namespace Vantor::Platform {

enum class AdEvent : uint8_t { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, Hidden, RewardReceived, RevenuePaid };

// The interface to an ad vendor.
class IAdNetwork : public Owner {
public:
    Event<bool> Initialized;
    // The revenue is passed by reference, so a handler that needs it after the call must copy it.
    Event<AdKind, AdEvent, const AdRevenue&> Happened;
    virtual void Initialize(std::string_view key) = 0;
    virtual void Load(AdKind kind, std::string_view unit) = 0;
    virtual bool IsReady(AdKind kind, std::string_view unit) const = 0;
    virtual void Show(AdKind kind, std::string_view unit) = 0;
    virtual void MakeBanner(std::string_view unit, Color background) = 0; // hidden, at the bottom center
    virtual void HideBanner(std::string_view unit) = 0;
    virtual void ShowDebugger() = 0;
};

} // namespace Vantor::Platform
