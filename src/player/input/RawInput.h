#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "hud/controls/UIClickableZoneJoystick.h"
#include "platform/data/Content.h"
#include "player/input/StickFinger.h"
#include "world/rendering/MainCameraService.h"

#include <optional>

namespace Vantor {

struct RawInputConfig {
    float StickRadius = 0.1f, StickRadiusBig = 0.15f; // how far the finger moves for a full stick, in widths of the screen
};

// Turns a touch into a stick, wherever it begins: its deflection is the way from there. Everything that steers the player or a car reads
// it. Viewport places run from 0 to 1 on both axes; inside, both are measured in widths of the screen.
class RawInput final : public Owner, public IService, public IStart, public IUpdate {
public:
    bool Big = false; // while he drives a car that is steered softly
    bool IsCameraTouchEnabled = true;

    float CurrentStickRadius() const { return Big ? _config.StickRadiusBig : _config.StickRadius; }

    std::optional<Vector2> FindPlaceForStick() const; // pixels: where a finger would meet no widget

    bool CanSteer() const { return FindPlaceForStick().has_value(); } // no window covers the stick

    bool TouchingMovement() const { return (_touching && !_upperPart) || _isTouchLatched; }

    bool TouchingCamera() const { return _touching && _upperPart && IsCameraTouchEnabled; }

    Vector2 StickMovement() const { return _upperPart ? Vector2() : _stick; } // 0 to 1 long

    Vector2 StickMovementSquare() const { return ToSquare(StickMovement()); } // its height in heights of the screen

    Vector2 TouchStartViewport() const { return ToSquare(_startPosition); }

    void OnStart() override;
    void OnUpdate() override;

    static void Describe(Describer<RawInput>& type) { type.View<&RawInput::StickMovement>().View<&RawInput::TouchingMovement>(); }

private:
    static constexpr float Height = 1; // of the screen: a touch that begins above it turns the camera

    void OnClickStart();
    void OnClickEnd();
    Vector2 GetViewportPosition() const;
    Vector2 ToSquare(Vector2 proportional) const;

    const RawInputConfig& _config = Content::Only<RawInputConfig>();
    Uses<MainCameraService> _mainCameraService;
    Ref<UIClickableZoneJoystick> _clickableZoneJoystick;
    StickFinger _keyboardFinger;
    Vector2 _stick, _startPosition;
    bool _touching = false, _upperPart = false;
    bool _isTouchLatched = false; // by a key for testing: the stick counts as touched for the rest of the level
};

} // namespace Vantor
