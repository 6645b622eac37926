#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"

namespace Vantor {

class UIDebugButtonWidget;
class UIDebugGroup;

// Steering values that every build reads, and values for tuning by hand. They last as long as the process.
struct CarControlsDebugSettings {
    float RotationWeakening = 0.85f; // the steering's power with a released stick or at high speed
    float MinSpeedRotationWeakening = 5, MaxSpeedRotationWeakening = 15; // m/s
    float TutorMaxSpeed = 12, TutorMaxAcc = 17, TutorTurningSpeed = 120;
    float SportMaxSpeed = 12, SportMaxAcc = 19, SportTurningSpeed = 135;
};

// Fills the developer menu with cheats and tuning controls. Without the developer switch it builds nothing.
class DebugHotkeys final : public SceneServiceOf<DebugHotkeys>, public IStart {
public:
    static inline CarControlsDebugSettings CarControlsSettings;

    static void ToggleSpeedUp();
    static void RefreshSpeedUp();
    static bool IsSlowTimeScale(); // kept between launches
    static void SetSlowTimeScale(bool isSlow);
    void SetControls() const;

    void OnStart() override;

    static void Describe(Describer<DebugHotkeys>&) {}

private:
    void InitMainDebugPage(UIDebugGroup& page);
    void InitControlsDebugPage(UIDebugGroup& page);
    void RefreshTestLevelButton();
    Routine ReloadCityWinNewSkin();

    Ref<UIDebugButtonWidget> _testLevelButton;
    RoutineHandle _characterSetup;
    bool _softControls = true, _flatControls = false;
};

} // namespace Vantor
