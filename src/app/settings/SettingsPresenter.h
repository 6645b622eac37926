#pragma once

#include "app/settings/UISettingsView.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/time/Task.h"

namespace Vantor {

// Lets the player change how the game sounds, feels and looks. While the window is open, the game stands still behind it.
class SettingsPresenter final : public Owner, public IService, public IStart, public IDestroy {
public:
    void SetNames(std::vector<std::string> qualityNames, std::vector<std::string> fpsNames); // what there is to choose from
    void SetQualityModel(int qualityIndex, int fpsIndex); // what is chosen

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

    CancellationSource _cancellation; // ends a sign-in with the level
    SettingsModel _model;
    Ref<UISettingsView> _view;
};

} // namespace Vantor
