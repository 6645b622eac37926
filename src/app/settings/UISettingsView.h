/*
 * Declares the data that the settings window shows and the window itself. The presenter passes a
 * whole SettingsModel to SetModel, and the window answers with events, so neither the saved state
 * nor any service is touched from here. The widget references are listed in Describe and used from
 * OnPrepared on.
 */
#pragma once

#include "app/settings/ArrowListWidget.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/ShowHideController.h"
#include "ui/widgets/UIPopUpNotificator.h"

#include <memory>

namespace Vantor {

// What the settings window shows.
struct SettingsModel {
    bool SoundOn = true, VibrationOn = true;
    bool SignedIn = false;
    // Empty until a sign-in succeeds; the view hides the id text while it is empty.
    std::string PlayerId;
    // An empty list hides its arrow widget.
    std::vector<std::string> QualityList, FpsNames;
    // Each must be a valid position in its list unless that list is empty, because the widget
    // looks the entry up with a checked at().
    int QualityIndex = 0, FpsIndex = 0;
};

// The settings window. SettingsPresenter fills it and handles its events.
class UISettingsView final : public UIElement {
public:
    Event<> CloseButtonClicked, SoundButtonClicked, VibrationButtonClicked, AuthButtonClicked;
    Event<int> QualityChanged, FpsChanged; // the new index

    void SetModel(const SettingsModel& model);
    void SetLoadingEnabled(bool value); // while signing in, a spinner replaces the text and the button is disabled
    void ShowErrorMessage(std::string_view message);

    void Show() { _showHide.Show(false); }

    void Hide() { _showHide.Hide(false); }

    void OnPrepared() override;

    void OnCreated() override { _showHide.Initialize(); }

    static void Describe(Describer<UISettingsView>& type) {
        using View = UISettingsView;
        type.Fields<&View::_showHide, &View::_closeButton, &View::_closeBackgroundButton, &View::_soundButton, &View::_vibrationButton,
            &View::_onSprite, &View::_offSprite, &View::_onWord, &View::_offWord, &View::_qualityWidget, &View::_fpsWidget>();
        type.Fields<&View::_authButton, &View::_signInContainer, &View::_signOutContainer, &View::_playerIdText, &View::_signInText,
            &View::_loadingSpinner, &View::_notificator>();
    }

private:
    // Sets the sprite on the button's own object and the word on a label below it, so a switch
    // button needs both.
    void ShowSwitch(const UIButton& button, bool isOn) const;

    ShowHideController _showHide;
    Ref<Button> _closeButton, _closeBackgroundButton;
    Ref<UIButton> _soundButton, _vibrationButton, _authButton;
    // One pair of sprites and one pair of words serve both the sound and the vibration switch.
    std::shared_ptr<const Sprite> _onSprite, _offSprite;
    std::string _onWord, _offWord;
    Ref<ArrowListWidget> _qualityWidget, _fpsWidget;
    Ref<Object> _signInContainer, _signOutContainer, _loadingSpinner;
    Ref<Label> _playerIdText, _signInText;
    Ref<UIPopUpNotificator> _notificator;
};

} // namespace Vantor
