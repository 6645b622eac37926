#pragma once

#include "core/persistence/GameState.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

#include <array>

namespace Vantor {

struct QualityLevelConfig;

// How well the game is drawn, and how often. At first as well as it can; then the machine is measured, once, and from then on it is as
// measured, or as the player chose since.
class QualityService final : public Owner, public IService, public IAwake, public IStart, public IDestroy {
public:
    static constexpr std::array Fps{30, 45, 60}; // to choose from

    void SetQuality(QualityLevel level);
    void SetFps(int index);
    void TryStartQualityTest(); // during play

    QualityLevel GetCurrentQuality() const;
    bool GetPropsState() const; // whether things that break are shown

    void OnAwake() override;
    void OnStart() override;
    void Destroy() override;

    static void Describe(Describer<QualityService>& type) {
        type.View<&QualityService::GetCurrentQuality>().View<&QualityService::GetPropsState>();
    }

private:
    static QualityState& State();
    static void ShowInSettings();
    Routine QualityTestRoutine();

    float _fogStartBefore = 0, _fogEndBefore = 0;
};

} // namespace Vantor
