#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"

namespace Vantor {

class UIDebugButtonWidget;
class UIDebugGroup;

// Fills the developer menu with cheats and tuning controls. Without the developer switch it builds nothing.
class DebugHotkeys final : public SceneServiceOf<DebugHotkeys>, public IStart {
public:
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
