#pragma once

#include "hud/feedback/ExperienceBar.h"

namespace Vantor {

// Shows experience being earned: arrows fly into the small bar, and at a new level a big bar pops up over a shade.
// Levels count from 0, fills run from 0 to 1. Await the Begin routine, then the End routine. Not used in this city.
class UIExperienceGainView final : public Component {
public:
    using Bar = Ref<ExperienceBar>;

    Routine BeginExperienceAnimationRoutine(
        Vector3 experienceStartPosition, Bar bar, Bar bigBar, int oldLevelIndex, float oldBarFill, int newLevelIndex, float newBarFill);
    Routine EndExperienceAnimationRoutine(Bar bar);
    Routine PlayLevelUpAnimationIfNeeded(Bar bar, Bar bigBar, int oldLevelIndex, int newLevelIndex, float newBarFill);
    Routine AppearBigLevelIconRoutine(Bar bar, Bar bigBar, Vector3 bigBarScale, int oldLevelIndex);
    Routine DisappearBigLevelIconRoutine(Bar bar, Bar bigBar, Vector3 bigBarScale);

    // The small bar's fill after that arrow has arrived.
    static float CalculateExperienceBarFillAmount(
        int pointIndex, int pointCount, int oldLevelIndex, float oldBarFill, int newLevelIndex, float newBarFill);

    bool Animating() const { return _animating; }

    bool IsTimeToPlayerFx() const { return _isTimeToPlayerFx; } // true while the big bar fills

    static void Describe(Describer<UIExperienceGainView>& type) { type.Fields<&UIExperienceGainView::_expArrowPrefab>(); }

private:
    const Rectangle* _expArrowPrefab = nullptr;
    bool _animating = false, _isTimeToPlayerFx = false;
};

} // namespace Vantor
