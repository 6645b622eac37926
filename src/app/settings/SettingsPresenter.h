#pragma once

#include "app/settings/UISettingsView.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/time/Task.h"

namespace Vantor {

// Runs the settings window: sound, vibration, quality and signing in. The game is paused while the window is open.
class SettingsPresenter final : public Owner, public IService, public IStart, public IDestroy {
public:
    void SetNames(std::vector<std::string> qualityNames, std::vector<std::string> fpsNames); // the available choices
    void SetQualityModel(int qualityIndex, int fpsIndex); // the current choice

    void OnStart() override;

    void Destroy() override { _cancellation.Cancel(); }

private:
    void OnSettingButtonClicked();
    void OnCloseButtonClicked();
    void OnSoundButtonClicked();
    void OnVibrationButtonClicked();
    void OnAuthButtonClicked();
    Task<> SignInAsync(CancellationToken token);
    void SetGameBehindVisible(bool isVisible);
    void RefreshView();

    CancellationSource _cancellation; // cancels a sign-in when the level ends
    SettingsModel _model;
    Ref<UISettingsView> _view;
    Undo _hiddenOverheads, _pause;
};

} // namespace Vantor
