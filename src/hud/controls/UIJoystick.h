#pragma once

#include "core/services/Services.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

#include <vector>

namespace Vantor {

class RawInput;

// A colored sector of the stick's ring.
class UIJoystickZone final : public Component {
public:
    void Setup(float angleCenter, float angleWidth, Color color); // degrees, clockwise from the top

    void Disable() { SetActive(false); }

    static void Describe(Describer<UIJoystickZone>& type) { type.Fields<&UIJoystickZone::_image, &UIJoystickZone::_middle>(); }

private:
    Ref<Image> _image; // a ring with a radial fill
    Ref<Object> _middle; // turned so that its top lies in the middle of the sector
};

// The virtual stick, drawn where the finger came down: a ring, a handle that follows the finger and a glow in its direction.
class UIJoystick final : public UIElement {
public:
    Undo SetEnabled(bool isEnabled); // false hides the stick until the Undo; deliberately shadows Component::SetEnabled
    void SetVisibleImmediately(bool isVisible);
    void SetVisibleAnimated(bool isVisible); // not used in this city
    void SetBackgroundPositionLocked(bool isLocked); // the ring stays where it is

    void RefreshJoystickAsBig(); // in a car
    void RefreshJoystickAsSmall();

    void SetupZone(int index, float angleCenter, float angleWidth, Color color);
    void DisableZones();

    void OnDeath(); // called when the player dies
    void OnRevive();

    void OnStarted() override;
    void OnFrame() override;

    static void Describe(Describer<UIJoystick>& type) {
        type.Fields<&UIJoystick::_bigHeight, &UIJoystick::_background, &UIJoystick::_handle, &UIJoystick::_glow,
            &UIJoystick::_backgroundCanvas, &UIJoystick::_handleCanvas, &UIJoystick::_zones, &UIJoystick::_shouldLockBackgroundPosition>();
    }

private:
    void SetPartsActive(bool areActive);
    void SetDragState(bool isDragging);
    void PlaceBackground();
    void FadeTo(float alpha, float seconds, TimeKind kind);
    void SetSize(float scale);
    static Vector3 CanvasPoint(Vector2 viewport);

    float _bigHeight = 1.2f;
    Ref<Rectangle> _background, _handle;
    Ref<Image> _glow;
    Ref<AlphaGroup> _backgroundCanvas, _handleCanvas;
    std::vector<Ref<UIJoystickZone>> _zones;
    bool _shouldLockBackgroundPosition = false;

    Uses<RawInput> _rawInput;
    Vector3 _initialPosition;
    Holds _hiders{[this](bool isHidden) { SetPartsActive(!isHidden); }};
    bool _dragging = false;
};

} // namespace Vantor
