#pragma once

#include "app/settings/ArrowListWidget.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/ShowHideController.h"

#include <memory>

namespace Vantor {

// What the settings window shows.
struct SettingsModel {
    bool SoundOn = true, VibrationOn = true;
    std::vector<std::string> QualityList, FpsNames;
    int QualityIndex = 0, FpsIndex = 0;
};

class UISettingsView final : public UIElement {
public:
    Event<> CloseButtonClicked, SoundButtonClicked, VibrationButtonClicked;
    Event<int> QualityChanged, FpsChanged; // the new index

    void SetModel(const SettingsModel& model);

    void Show() { _showHide.Show(false); }

    void Hide() { _showHide.Hide(false); }

    void OnPrepared() override;

    void OnCreated() override { _showHide.Initialize(); }

    static void Describe(Describer<UISettingsView>& type) {
        using View = UISettingsView;
        type.Fields<&View::_showHide, &View::_closeButton, &View::_closeBackgroundButton, &View::_soundButton, &View::_vibrationButton,
            &View::_onSprite, &View::_offSprite, &View::_qualityWidget, &View::_fpsWidget>();
    }

private:
    void ShowSwitch(const UIButton& button, bool isOn) const;

    ShowHideController _showHide;
    Ref<Button> _closeButton, _closeBackgroundButton;
    Ref<UIButton> _soundButton, _vibrationButton;
    std::shared_ptr<const Sprite> _onSprite, _offSprite;
    Ref<ArrowListWidget> _qualityWidget, _fpsWidget;
};

} // namespace Vantor
