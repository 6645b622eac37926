#pragma once

#include "core/persistence/GameState.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

#include <array>

namespace Vantor {

struct QualityLevelConfig;

// Applies the graphics quality and the frame rate. A new game starts at the highest settings and measures the device once. After that the
// measured level applies, unless the player chooses another.
class QualityService final : public Owner, public IService, public IAwake, public IStart, public IDestroy {
public:
    static constexpr std::array Fps{30, 45, 60}; // the choices in the settings

    void SetQuality(QualityLevel level);
    void SetFps(int index);
    void TryStartQualityTest(); // measures during play, unless already done

    QualityLevel GetCurrentQuality() const;
    bool GetPropsState() const; // whether breakable props are shown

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
