#pragma once

#include "activities/robbery_missions/RobberyMissionGenerator.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// One mission in the list.
class UIRobberyMissionsElement final : public Component {
public:
    UIButton& Button() const { return *_button; }

    void SetModel(const RobberyMissionElementModel& model);

    static void Describe(Describer<UIRobberyMissionsElement>& type) {
        using View = UIRobberyMissionsElement;
        type.Fields<&View::_button, &View::_canvasGroup, &View::_icon, &View::_scenery, &View::_background, &View::_level, &View::_title,
            &View::_powerRequired, &View::_reward, &View::_completeIcon>();
    }

private:
    Ref<UIButton> _button;
    Ref<AlphaGroup> _canvasGroup;
    Ref<Image> _icon, _scenery;
    Ref<Object> _background, _completeIcon;
    Ref<Label> _level, _title, _powerRequired, _reward;
};

// The window of the mission board: the offer, and the time until it is renewed.
class UIRobberyMissions final : public UIElement {
public:
    Event<int> ClickedMission;
    Event<> Closed;

    void SetModel(std::span<const RobberyMissionElementModel> models);
    void SetTimer(TimeSpan time);

    void OnPrepared() override;

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIRobberyMissions>& type) {
        using View = UIRobberyMissions;
        type.Fields<&View::_missionElements, &View::_closeButton, &View::_bgButton, &View::_timer>();
    }

private:
    std::vector<Ref<UIRobberyMissionsElement>> _missionElements;
    Ref<UIButton> _closeButton, _bgButton;
    Ref<Label> _timer;
    int _shownSeconds = -1;
};

// Shows and hides the list for RobberyMissionsService, which polls it for the player's choice.
class RobberyMissionPresenter final : public Owner {
public:
    explicit RobberyMissionPresenter(UIRobberyMissions& view);

    void ShowMissions(std::span<const RobberyMissionElementModel> models); // refreshes the entries if it is shown
    void HideMissions();

    void UpdateTimer(TimeSpan time) { _view->SetTimer(time); }

    void ResetCanShow() { _canShow = true; }

    bool IsShowed() const { return _isShowed; }

    bool CanShow() const { return _canShow; }

    int LoadMissionIndex() const { return _loadMissionIndex; } // -1: none was picked

private:
    Ref<UIRobberyMissions> _view;
    bool _isShowed = false, _canShow = true;
    int _loadMissionIndex = -1;
};

} // namespace Vantor
