#pragma once

#include "core/Core.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// Shows a change of the player's combat power for a moment, above the bag and the weapon panel. It moves in real time.
class UICombatPowerIncreaseView final : public UIElement {
public:
    void SetState(int combatPower); // without showing anything
    Routine TransitToNewStateRoutine(int combatPower); // replaces an animation that is still running
    Routine IncreaseRespectNumber(float currentRespect, float totalRespect); // not used in this city

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UICombatPowerIncreaseView>& type) {
        using View = UICombatPowerIncreaseView;
        type.Fields<&View::_positiveChangeColor, &View::_negativeChangeColor, &View::_combatPowerLabel, &View::_combatPowerChange,
            &View::_arrow, &View::_baseCanvas>();
    }

private:
    void ShowNumber(float number);

    Color _positiveChangeColor, _negativeChangeColor;
    Ref<Label> _combatPowerLabel, _combatPowerChange;
    Ref<Image> _arrow; // points to the right when it is not turned
    Ref<AlphaGroup> _baseCanvas;
    int _lastCombatPower = 0;
    Tween _transition;
};

} // namespace Vantor
