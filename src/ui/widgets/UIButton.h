#pragma once

#include "core/Core.h"
#include "platform/ui/Controls.h"

#include <vector>

namespace Vantor {

// The game's button: it gives way under the finger and springs back. One that may not be pressed can shake its head, and one that wants to
// be seen beats every few seconds.
class UIButton : public Button {
public:
    enum class UpdateMode { Scaled, Unscaled }; // the clock of the beat

    virtual void Press(); // what a finger shows, without the click
    virtual Routine AutoScaleAnimationRoutine(); // one beat

    virtual void FakeClick() { Click(); }

    void Release();

    bool ButtonPressed() const { return _btnPressed; }

    void SetAutoScale(bool isOn); // the beat

    void OnPointer(PointerKind kind, PointerEvent& event) override;
    void OnPrepared() override;
    void OnEnabled() override;
    void OnStarted() override;

    static void Describe(Describer<UIButton>& type) {
        type.Base<Button>().Optional<&UIButton::_scaleObjects>();
        type.Fields<&UIButton::_updateMode, &UIButton::_scaleIfDisabled, &UIButton::_autoScale, &UIButton::_autoScaleTime,
            &UIButton::_scaleReference>();
    }

private:
    void UpdateButton();
    Routine AutoScaleRoutine();

    TimeKind Clock() const { return _updateMode == UpdateMode::Scaled ? TimeKind::Scaled : TimeKind::Real; }

    std::vector<Ref<Rectangle>> _scaleObjects; // what gives way; none: the button itself
    UpdateMode _updateMode = UpdateMode::Scaled;
    bool _scaleIfDisabled = false; // shakes its head
    bool _autoScale = false;
    float _autoScaleTime = 2; // seconds
    float _scaleReference = 1; // at rest

    std::vector<Vector2> _objectsPos; // at rest
    bool _btnPressed = false;
    RoutineHandle _autoScaleRoutine;
};

} // namespace Vantor
