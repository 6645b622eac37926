#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "hud/controls/UIClickableZoneJoystick.h"
#include "hud/input/StickFinger.h"
#include "platform/content/Content.h"
#include "world/rendering/MainCameraService.h"

#include <optional>

namespace Vantor {

struct RawInputConfig {
    float StickRadius = 0.1f, StickRadiusBig = 0.15f; // how far the finger moves for a full stick, in widths of the screen
};

// Turns a touch into a virtual stick, whose deflection is the drag from where the touch began. The player and cars are steered by it.
// Viewport positions run from 0 to 1 on both axes; internally both axes are in screen widths.
class RawInput final : public Owner, public IService, public IStart, public IUpdate {
public:
    bool Big = false; // use the larger radius, for soft car controls
    bool IsCameraTouchEnabled = true;

    float CurrentStickRadius() const { return Big ? _config.StickRadiusBig : _config.StickRadius; }

    std::optional<Vector2> FindPlaceForStick() const; // pixels: a place that no widget covers

    bool CanSteer() const { return FindPlaceForStick().has_value(); } // no window covers the stick

    bool TouchingMovement() const { return (_touching && !_upperPart) || _isTouchLatched; }

    bool TouchingCamera() const { return _touching && _upperPart && IsCameraTouchEnabled; }

    Vector2 StickMovement() const { return _upperPart ? Vector2() : _stick; } // length 0 to 1

    Vector2 StickMovementSquare() const { return ToSquare(StickMovement()); } // with y in screen heights

    Vector2 TouchStartViewport() const { return ToSquare(_startPosition); }

    void OnStart() override;
    void OnUpdate() override;

    static void Describe(Describer<RawInput>& type) { type.View<&RawInput::StickMovement>().View<&RawInput::TouchingMovement>(); }

private:
    static constexpr float Height = 1; // share of the screen's height; touches that begin above it turn the camera

    void OnClickStart();
    void OnClickEnd();
    Vector2 GetViewportPosition() const;
    Vector2 ToViewport(Vector2 pixels) const;
    Vector2 ToSquare(Vector2 proportional) const;

    const RawInputConfig& _config = Content::Only<RawInputConfig>();
    Uses<MainCameraService> _mainCameraService;
    Ref<UIClickableZoneJoystick> _clickableZoneJoystick;
    StickFinger _keyboardFinger;
    Vector2 _stick, _startPosition;
    bool _touching = false, _upperPart = false;
    bool _isTouchLatched = false; // set by a developer key: the stick counts as touched for the rest of the level
};

} // namespace Vantor
