#pragma once

#include "core/Core.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Controls.h"

#include <vector>

namespace Vantor {

// The game's button: it shrinks under the finger and springs back. Optionally it shakes when pressed while not interactable, or pulses
// every few seconds to draw attention. With an alpha group it looks pale while it is not interactable.
class UIButton : public Button {
public:
    enum class UpdateMode { Scaled, Unscaled }; // the clock of the pulse

    virtual void Press(); // plays the press animation without clicking
    virtual Routine AutoScaleAnimationRoutine(); // one pulse

    virtual void FakeClick() { Click(); } // not used in this city

    void Release();

    bool ButtonPressed() const { return _btnPressed; }

    void SetAutoScale(bool isOn); // turns the pulsing on or off

    void SetInteractable(bool interactable) override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;
    void OnPrepared() override;
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Describer<UIButton>& type) {
        type.Base<Button>().Optional<&UIButton::_scaleObjects, &UIButton::_paleIfDisabled>();
        type.Fields<&UIButton::_updateMode, &UIButton::_scaleIfDisabled, &UIButton::_autoScale, &UIButton::_autoScaleTime,
            &UIButton::_scaleReference>();
    }

private:
    void UpdateButton();
    Routine AutoScaleRoutine();

    TimeKind Clock() const { return _updateMode == UpdateMode::Scaled ? TimeKind::Scaled : TimeKind::Real; }

    std::vector<Ref<Rectangle>> _scaleObjects; // the parts that shrink; if empty, the button itself
    Ref<AlphaGroup> _paleIfDisabled;
    UpdateMode _updateMode = UpdateMode::Scaled;
    bool _scaleIfDisabled = false; // shakes when pressed while not interactable
    bool _autoScale = false;
    float _autoScaleTime = 2; // seconds between pulses
    float _scaleReference = 1; // the scale at rest

    bool _btnPressed = false;
    RoutineHandle _autoScaleRoutine;
};

} // namespace Vantor
