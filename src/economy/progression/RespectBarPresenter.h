#pragma once

#include "core/Core.h"
#include "platform/base/Ref.h"
#include "platform/math/Math.h"
#include "platform/time/Routine.h"

namespace Vantor {

class UIPlayerProgressionPanel;

// Drives the respect bar of the HUD's progression panel.
class RespectBarPresenter final : public Owner {
public:
    RespectBarPresenter();

    void PresentChange(int newRank, float newProgress); // also for the first showing
    void PresentGain(); // after PresentChange has shown a new rank: crowns fill its bar
    Routine AnimateExperienceIncrease(float newProgress); // crowns fly in and fill the bar
    Routine BeginExperienceAnimationRoutine(Vector3 experienceStartPosition, float oldBarFill, float newBarFill);
    Routine ShowLevelUpRoutine(int newLevel);

private:
    Ref<UIPlayerProgressionPanel> _panel;
    float _prevProgress = 0;
};

} // namespace Vantor
